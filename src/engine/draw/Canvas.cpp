#include "engine/draw/Canvas.h"

#include "engine/Log.h"
#include "engine/draw/Pages.h"

#include <SDL_image.h>
#include <cmath>
#include <cstring>

namespace {

/// Whole pixels keep text crisp and neighbours without a gap. Halves are common (a text of odd width around
/// its middle) and must all go the same way, whatever the rounding before them did.
float Snap(float pixel) { return std::floor(pixel + 0.5f + 1.f / 64); }

SDL_Color Multiply(SDL_Color a, SDL_Color b) {
    const auto part = [](int x, int y) { return Uint8((x * y + 127) / 255); };
    return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}

SDL_Vertex Between(const SDL_Vertex& a, const SDL_Vertex& b) {
    const auto part = [](int x, int y) { return Uint8((x + y) / 2); };
    return {{(a.position.x + b.position.x) / 2, (a.position.y + b.position.y) / 2},
            {part(a.color.r, b.color.r), part(a.color.g, b.color.g), part(a.color.b, b.color.b),
             part(a.color.a, b.color.a)},
            {(a.tex_coord.x + b.tex_coord.x) / 2, (a.tex_coord.y + b.tex_coord.y) / 2}};
}

/// A window of this size, or a smaller one of the same shape where the desktop is too low for it.
SDL_Window* OpenWindow(const char* title, int width, int height) {
    constexpr int titleBar = 40;
    SDL_Rect desktop;
    if (SDL_GetDisplayUsableBounds(0, &desktop) == 0 && desktop.h - titleBar < height) {
        width = (width * (desktop.h - titleBar) + height - 1) / height; // rounded up: never narrower
        height = desktop.h - titleBar;
    }
    return SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                            SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
}

} // namespace

Canvas::Canvas(Kind kind, int width, int height, const char* title) {
    if (kind == Kind::Window) {
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) window_ = OpenWindow(title, width, height);
        if (window_) renderer_ = SDL_CreateRenderer(window_, -1, SDL_RENDERER_PRESENTVSYNC);
        if (window_ && !renderer_) renderer_ = SDL_CreateRenderer(window_, -1, SDL_RENDERER_SOFTWARE);
    } else {
        memory_ = MakeSurface(width, height);
        renderer_ = SDL_CreateSoftwareRenderer(memory_.get());
    }
    if (!renderer_) LogError(std::string("Nothing can be drawn: ") + SDL_GetError());
    SDL_RendererInfo info;
    software_ = renderer_ && SDL_GetRendererInfo(renderer_, &info) == 0 && info.flags & SDL_RENDERER_SOFTWARE;
    Measure();
}

Canvas::~Canvas() {
    Pages::ForgetTextures();
    if (renderer_) SDL_DestroyRenderer(renderer_);
    if (window_) SDL_DestroyWindow(window_);
}

void Canvas::Measure() {
    int width = int(Size.x), height = int(Size.y);
    if (renderer_) SDL_GetRendererOutputSize(renderer_, &width, &height);
    if ((width == width_ && height == height_) || width <= 0 || height <= 0) return; // none: minimised
    width_ = width;
    height_ = height;
    scale_ = std::min(float(width_) / Size.x, float(height_) / Size.y);
    visible_ = Rect::Around({}, {float(width_) / scale_, float(height_) / scale_});
    Pages::SetPixelsPerUnit(scale_);
}

Vec2 Canvas::FromWindow(float x, float y) const {
    int width = width_, height = height_;
    if (window_) SDL_GetWindowSize(window_, &width, &height);
    return {(x / float(width) - 0.5f) * visible_.Width(), (0.5f - y / float(height)) * visible_.Height()};
}

SDL_Rect Canvas::ToWindow(const Rect& area) const {
    int width = width_, height = height_;
    if (window_) SDL_GetWindowSize(window_, &width, &height);
    const float unit = float(width) / visible_.Width();
    return {int((area.left - visible_.left) * unit), int((visible_.top - area.top) * unit),
            int(area.Width() * unit), int(area.Height() * unit)};
}

void Canvas::Begin(Color ground) {
    Measure();
    Pages::Tidy();
    if (!renderer_) return;
    const SDL_Color c = ToBytes(ground);
    SDL_RenderSetClipRect(renderer_, nullptr);
    SDL_SetRenderDrawColor(renderer_, c.r, c.g, c.b, 255);
    SDL_RenderClear(renderer_);
}

void Canvas::Draw(std::span<const Quad> quads, const Transform& place, Color tint, bool crisp) {
    if (!renderer_ || tint.a <= 0) return;
    const Transform toPixels{scale_, 0, 0, -scale_, float(width_) / 2, float(height_) / 2};
    const Transform t = toPixels * view_ * place;
    const bool straight = crisp && t.b == 0 && t.c == 0;
    const SDL_Color tone = ToBytes(tint);
    const bool tinted = tint != Color{};
    for (const Quad& quad : quads) {
        if (quad.page != page_) {
            Flush();
            page_ = quad.page;
        }
        Corners corners;
        for (size_t i = 0; i < corners.size(); ++i) {
            const Corner& corner = quad.corners[i];
            const Vec2 at = t * corner.at;
            const SDL_FPoint pixel = straight ? SDL_FPoint{Snap(at.x), Snap(at.y)} : SDL_FPoint{at.x, at.y};
            corners[i] = {
                pixel, tinted ? Multiply(corner.color, tone) : corner.color, {corner.uv.x, corner.uv.y}};
        }
        Add(corners);
    }
}

/// SDL's software renderer works out places in a texture in 32 bits. In a large triangle they overflow and it
/// reads outside of the texture, so large quads are drawn in quarters. What it draws as a plain rectangle is
/// safe.
void Canvas::Add(const Corners& c) {
    const float ax = c[1].position.x - c[0].position.x, ay = c[1].position.y - c[0].position.y;
    const float bx = c[3].position.x - c[0].position.x, by = c[3].position.y - c[0].position.y;
    const bool rectangle = ax == 0 && by == 0 && ay < 0 && bx > 0 &&
                           std::memcmp(&c[0].color, &c[1].color, sizeof c[0].color) == 0;
    if (!software_ || rectangle || std::abs(ax * by - ay * bx) < 400 * 400) {
        corners_.insert(corners_.end(), c.begin(), c.end());
        return;
    }
    const Corners edge{Between(c[0], c[1]), Between(c[1], c[2]), Between(c[2], c[3]), Between(c[3], c[0])};
    const SDL_Vertex middle = Between(c[0], c[2]);
    Add({c[0], edge[0], middle, edge[3]});
    Add({edge[0], c[1], edge[1], middle});
    Add({middle, edge[1], c[2], edge[2]});
    Add({edge[3], middle, edge[2], c[3]});
}

void Canvas::Flush() {
    if (corners_.empty()) return;
    const size_t quads = corners_.size() / 4;
    for (int first = int(order_.size()) / 6 * 4; order_.size() < quads * 6; first += 4)
        order_.insert(order_.end(), {first, first + 1, first + 3, first + 1, first + 2, first + 3});
    if (SDL_Texture* texture = Pages::Texture(page_, renderer_))
        SDL_RenderGeometry(renderer_, texture, corners_.data(), int(corners_.size()), order_.data(),
                           int(quads * 6));
    corners_.clear();
}

void Canvas::Clip(const std::optional<Rect>& area) {
    if (!renderer_) return;
    Flush();
    if (!area) {
        SDL_RenderSetClipRect(renderer_, nullptr);
        return;
    }
    const int left = int(Snap((area->left - visible_.left) * scale_));
    const int top = int(Snap((visible_.top - area->top) * scale_));
    const int right = int(Snap((area->right - visible_.left) * scale_));
    const int bottom = int(Snap((visible_.top - area->bottom) * scale_));
    const SDL_Rect clip{left, top, std::max(right - left, 0), std::max(bottom - top, 0)};
    SDL_RenderSetClipRect(renderer_, &clip);
}

void Canvas::Present() {
    if (!renderer_) return;
    Flush();
    SDL_RenderPresent(renderer_);
}

bool Canvas::SaveShot(const std::string& path) {
    Flush();
    const Surface shot = MakeSurface(width_, height_);
    const bool saved =
        renderer_ &&
        SDL_RenderReadPixels(renderer_, nullptr, shot->format->format, shot->pixels, shot->pitch) == 0 &&
        IMG_SavePNG(shot.get(), path.c_str()) == 0;
    if (!saved) LogError("Can't save a picture to " + path + ": " + SDL_GetError());
    return saved;
}
