#include "engine/draw/Canvas.h"

#include "engine/Log.h"
#include "engine/draw/PaintQuad.h"
#include "engine/draw/TexturePages.h"

#include <SDL_hints.h>
#include <cmath>
#include <cstring>
#include <png.h>
#include <utility>

namespace {

/// Rounds to whole pixels, which keep text crisp and neighbours without a gap. Halves are common (a text of
/// odd width around its middle) and must all go up, even if a rounding error has made them a bit less.
float Snap(float pixel) { return std::floor(pixel + 0.5f + 1.f / 64); }

SDL_Color Multiply(SDL_Color a, SDL_Color b) {
    const auto part = [](int x, int y) { return Uint8((x * y + 127) / 255); };
    return {part(a.r, b.r), part(a.g, b.g), part(a.b, b.b), part(a.a, b.a)};
}

/// A hidden window of this shape in the middle of the desktop's free area, made smaller if it doesn't fit. A
/// large one takes three quarters of the desktop's height if that is more.
SDL_Window* OpenWindow(const char* title, int width, int height, bool large) {
    // Room for the window frame's title bar and edges, on both sides: SDL 2 puts the frame's corner at the
    // given point, but SDL 3, which may replace it, the window's own.
    constexpr int room = 2 * 35;
    SDL_Rect desktop{};
    SDL_GetDisplayUsableBounds(0, &desktop);
    const int wanted = large ? std::max(height, desktop.h * 3 / 4) : height;
    const int h = std::min(wanted, desktop.h - room);
    const int w = (width * h + height - 1) / height; // rounded up: never narrower
    SDL_Window* window =
        SDL_CreateWindow(title, desktop.x + (desktop.w - w) / 2, desktop.y + (desktop.h - h) / 2, w, h,
                         SDL_WINDOW_HIDDEN | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (window) SDL_SetWindowMinimumSize(window, 270, 480); // below that no text can be read
    return window;
}

/// Whether the processor draws, perhaps by emulating OpenGL, which is much slower than `PaintQuad`. An OpenGL
/// driver that SDL_RENDER_DRIVER names is left alone.
bool DrawsInSoftware(SDL_Renderer* renderer) {
    SDL_RendererInfo info;
    if (SDL_GetRendererInfo(renderer, &info) != 0) return false;
    if (info.flags & SDL_RENDERER_SOFTWARE) return true;
    if (SDL_GetHint(SDL_HINT_RENDER_DRIVER) || !std::string_view(info.name).starts_with("opengl"))
        return false;
    constexpr unsigned nameOfRenderer = 0x1f01; // GL_RENDERER
    const auto getString = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetProcAddress("glGetString"));
    const char* name = getString ? getString(nameOfRenderer) : nullptr;
    return name && std::ranges::any_of(std::array{"llvmpipe", "softpipe", "Software Rasterizer"},
                                       [&](const char* emulator) { return std::strstr(name, emulator); });
}

int Pixel(float place) { return int(std::fmin(std::fmax(place, -1e6f), 1e6f)); }

/// The pixels that a quad may touch.
SDL_Rect Around(const std::array<SDL_Vertex, 4>& c) {
    const auto [left, right] =
        std::minmax({c[0].position.x, c[1].position.x, c[2].position.x, c[3].position.x});
    const auto [top, bottom] =
        std::minmax({c[0].position.y, c[1].position.y, c[2].position.y, c[3].position.y});
    return {Pixel(left) - 1, Pixel(top) - 1, Pixel(right) - Pixel(left) + 3, Pixel(bottom) - Pixel(top) + 3};
}

/// Upright, unflipped and of one colour.
bool IsRectangle(const SDL_Vertex* c) {
    return c[0].position.x == c[1].position.x && c[0].position.y == c[3].position.y &&
           c[1].position.y < c[0].position.y && c[3].position.x > c[0].position.x &&
           std::memcmp(&c[0].color, &c[1].color, sizeof c[0].color) == 0;
}

bool IsInside(const SDL_Rect& part, const SDL_Rect& whole) {
    return part.x >= whole.x && part.y >= whole.y && part.x + part.w <= whole.x + whole.w &&
           part.y + part.h <= whole.y + whole.h;
}

/// The pixels of a quad that hide what lies behind. None unless it's a rectangle from the middle of a large
/// picture: a panel without its edges.
SDL_Rect OpaquePart(const SDL_Vertex* c, int page) {
    const SDL_Vertex &from = c[1], &to = c[3];
    const Rect opaque = TexturePages::OpaquePart(page);
    const bool isInside = from.tex_coord.x >= opaque.left && to.tex_coord.x <= opaque.right;
    if (!isInside || !IsRectangle(c) || from.color.a < 255) return {};
    const float height = (to.position.y - from.position.y) / (to.tex_coord.y - from.tex_coord.y);
    const float softTop = std::max(opaque.top - from.tex_coord.y, 0.f) * height;
    const float softBottom = std::max(to.tex_coord.y - opaque.bottom, 0.f) * height;
    const int left = Pixel(std::ceil(from.position.x)), right = Pixel(std::floor(to.position.x));
    const int top = Pixel(std::ceil(from.position.y + softTop));
    const int bottom = Pixel(std::floor(to.position.y - softBottom));
    return {left, top, right - left, bottom - top};
}

template <class T> uint64_t HashOfBytes(const T& value) {
    return std::hash<std::string_view>()({reinterpret_cast<const char*>(&value), sizeof value});
}

} // namespace

Canvas::Canvas(Kind kind, int width, int height, const char* title) {
    if (kind == Kind::Window) {
        OpenRenderer(title, width, height);
        if (!renderer_ && !(window_ && SDL_GetWindowSurface(window_)))
            LogError(std::string("Nothing can be shown: ") + SDL_GetError());
    }
    UpdateSize(width, height);
}

void Canvas::OpenRenderer(const char* title, int width, int height) {
    window_ = OpenWindow(title, width, height, true);
    if (!window_) return;
    renderer_ = SDL_CreateRenderer(window_, -1, SDL_RENDERER_PRESENTVSYNC);
    if (!renderer_ || DrawsInSoftware(renderer_)) {
        if (renderer_) SDL_DestroyRenderer(std::exchange(renderer_, nullptr));
        SDL_DestroyWindow(window_); // it was made for OpenGL; the next one isn't
        // Without this hint the pixels reach the window through OpenGL, as they must on Wayland.
        if (SDL_GetCurrentVideoDriver() == std::string_view("x11"))
            SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        window_ = OpenWindow(title, width, height, false);
    }
    if (window_) SDL_ShowWindow(window_);
}

Canvas::~Canvas() {
    TexturePages::DestroyTextures();
    if (renderer_) SDL_DestroyRenderer(renderer_);
    if (window_) SDL_DestroyWindow(window_);
}

void Canvas::UpdateSize(int width, int height) {
    if (renderer_)
        SDL_GetRendererOutputSize(renderer_, &width, &height);
    else if (window_)
        SDL_GetWindowSizeInPixels(window_, &width, &height);
    if ((width == width_ && height == height_) || width <= 0 || height <= 0) return; // 0: minimised
    width_ = width;
    height_ = height;
    if (!renderer_) {
        memory_ = MakeSurface(width, height);
        SDL_SetSurfaceBlendMode(memory_.get(), SDL_BLENDMODE_NONE); // it's only copied to the window
    }
    scale_ = std::min(float(width_) / Size.x, float(height_) / Size.y);
    visible_ = Rect::Around({}, {float(width_) / scale_, float(height_) / scale_});
    TexturePages::SetPixelsPerUnit(scale_);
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

void Canvas::Begin(Color background) {
    UpdateSize(width_, height_);
    TexturePages::DropIfTooLarge();
    background_ = ToBytes(background);
    clip_ = Whole();
    pieces_.clear();
    covered_.clear();
}

void Canvas::Draw(std::span<const Quad> quads, const Transform& transform, Color tint, bool crisp) {
    if (tint.a <= 0) return;
    const Transform toPixels{scale_, 0, 0, -scale_, float(width_) / 2, float(height_) / 2};
    const Transform t = toPixels * view_ * transform;
    const bool straight = crisp && t.b == 0 && t.c == 0;
    const SDL_Color tone = ToBytes(tint);
    const bool tinted = tint != Color{};
    for (const Quad& quad : quads) {
        Corners corners;
        for (size_t i = 0; i < corners.size(); ++i) {
            const Vertex& corner = quad.corners[i];
            const Vec2 at = t * corner.at;
            const SDL_FPoint pixel = straight ? SDL_FPoint{Snap(at.x), Snap(at.y)} : SDL_FPoint{at.x, at.y};
            const SDL_Color color = tinted ? Multiply(corner.color, tone) : corner.color;
            const SDL_Color premultiplied = Multiply(color, {color.a, color.a, color.a, 255});
            corners[i] = {pixel, premultiplied, {corner.uv.x, corner.uv.y}};
        }
        Add(corners, quad.page);
    }
}

void Canvas::Add(const Corners& corners, int page) {
    SDL_Rect covered = Around(corners);
    if (!SDL_IntersectRect(&covered, &clip_, &covered)) return;
    CullBehind(OpaquePart(corners.data(), page));
    pieces_.push_back({corners, page, clip_});
    covered_.push_back(covered);
}

void Canvas::CullBehind(const SDL_Rect& opaque) {
    SDL_Rect seen;
    if (!SDL_IntersectRect(&opaque, &clip_, &seen)) return;
    for (SDL_Rect& covered : covered_)
        if (IsInside(covered, seen)) covered = {};
}

void Canvas::Clip(const std::optional<Rect>& area) {
    clip_ = Whole();
    if (!area) return;
    const int left = int(Snap((area->left - visible_.left) * scale_));
    const int top = int(Snap((visible_.top - area->top) * scale_));
    const int right = int(Snap((area->right - visible_.left) * scale_));
    const int bottom = int(Snap((visible_.top - area->bottom) * scale_));
    clip_ = {left, top, std::max(right - left, 0), std::max(bottom - top, 0)};
}

// ---- painting

std::vector<SDL_Rect> Canvas::Changes() {
    changes_.Begin(width_, height_, HashOfBytes(background_) + uint64_t(TexturePages::Revision()));
    for (size_t i = 0; i < pieces_.size(); ++i) changes_.Add(covered_[i], HashOfBytes(pieces_[i]));
    return changes_.End();
}

/// Paints a part of the frame without a graphics card.
void Canvas::Paint(const SDL_Rect& part) {
    SDL_FillRect(memory_.get(), &part,
                 SDL_MapRGB(memory_->format, background_.r, background_.g, background_.b));
    for (size_t i = 0; i < pieces_.size(); ++i) {
        SDL_Rect seen;
        if (!SDL_IntersectRect(&covered_[i], &part, &seen)) continue;
        if (const Surface* page = TexturePages::Pixels(pieces_[i].page))
            PaintQuad(memory_, seen, *page, pieces_[i].corners);
    }
}

/// Draws the whole frame on the graphics card.
void Canvas::Render() {
    SDL_RenderSetClipRect(renderer_, nullptr);
    SDL_SetRenderDrawColor(renderer_, background_.r, background_.g, background_.b, 255);
    SDL_RenderClear(renderer_);
    const Piece* last = nullptr;
    for (size_t i = 0; i < pieces_.size(); ++i) {
        if (SDL_RectEmpty(&covered_[i])) continue;
        const Piece& piece = pieces_[i];
        if (last && (last->page != piece.page || !SDL_RectEquals(&last->clip, &piece.clip))) Flush(*last);
        corners_.insert(corners_.end(), piece.corners.begin(), piece.corners.end());
        last = &piece;
    }
    if (last) Flush(*last);
}

/// Draws the gathered corners, which all have the page and the clip of the last piece.
void Canvas::Flush(const Piece& last) {
    const size_t quads = corners_.size() / 4;
    for (int first = int(order_.size()) / 6 * 4; order_.size() < quads * 6; first += 4)
        order_.insert(order_.end(), {first, first + 1, first + 3, first + 1, first + 2, first + 3});
    SDL_RenderSetClipRect(renderer_, &last.clip);
    if (SDL_Texture* texture = TexturePages::Texture(last.page, renderer_))
        SDL_RenderGeometry(renderer_, texture, corners_.data(), int(corners_.size()), order_.data(),
                           int(quads * 6));
    corners_.clear();
}

int Canvas::Present() {
    const std::vector<SDL_Rect> parts = Changes();
    if (parts.empty()) return 0;
    if (renderer_) { // doesn't keep the last picture
        Render();
        SDL_RenderPresent(renderer_);
        return width_ * height_;
    }
    int pixels = 0;
    for (const SDL_Rect& part : parts) {
        Paint(part);
        pixels += part.w * part.h;
    }
    if (window_) Show(parts);
    return pixels;
}

/// Copies parts of the picture in memory to the window.
void Canvas::Show(const std::vector<SDL_Rect>& parts) {
    for (SDL_Rect place : parts) {
        const SDL_Rect part = place;
        SDL_BlitSurface(memory_.get(), &part, SDL_GetWindowSurface(window_), &place);
    }
    SDL_UpdateWindowSurfaceRects(window_, parts.data(), int(parts.size()));
}

bool Canvas::SaveScreenshot(const std::string& path) {
    bool isRead = true;
    if (renderer_) {
        Render();
        memory_ = MakeSurface(width_, height_);
        isRead = SDL_RenderReadPixels(renderer_, nullptr, memory_->format->format, memory_->pixels,
                                      memory_->pitch) == 0;
    } else {
        Present();
    }
    png_image png{.version = PNG_IMAGE_VERSION,
                  .width = png_uint_32(width_),
                  .height = png_uint_32(height_),
                  .format = PNG_FORMAT_BGRA};
    const bool isSaved =
        isRead && png_image_write_to_file(&png, path.c_str(), 0, memory_->pixels, memory_->pitch, nullptr);
    if (!isSaved)
        LogError("Can't save a picture to " + path + ": " + (isRead ? png.message : SDL_GetError()));
    return isSaved;
}
