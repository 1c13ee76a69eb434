#pragma once

#include "engine/draw/DirtyRects.h"
#include "engine/draw/Quad.h"
#include "engine/draw/Surface.h"

#include <SDL_render.h>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// The window, or a picture in memory where there is none, and all drawing on it. Positions are in canvas
/// units: 1080 x 1920 are always visible, with the origin in the middle and y upwards.
///
/// A frame is recorded first and painted at its end, and not at all when it equals the one before. What an
/// opaque panel hides is left out. Without a graphics card only the parts that differ are painted.
class Canvas {
public:
    enum class Kind { Window, Offscreen };

    static constexpr Vec2 Size{1080, 1920};

    /// Logs one line when there is no way to show anything.
    Canvas(Kind kind, int width, int height, const char* title = "");
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    SDL_Window* Window() const { return window_; }

    /// All that can be seen, in canvas units: more than `Size` where the window has another shape.
    Rect VisibleArea() const { return visible_; }
    /// A point of the window, as the mouse and the finger report it, in canvas units.
    Vec2 FromWindow(float x, float y) const;
    /// A rectangle in canvas units as window points, for the input method's list of candidates.
    SDL_Rect ToWindow(const Rect& area) const;

    /// Begins a frame, in the window's present size.
    void Begin(Color background = Color::Hex(0x0c1126));
    /// Draws quads moved, rotated and scaled by `transform`, with colours multiplied by `tint`. `crisp` puts
    /// their corners on whole pixels; what keeps moving looks smoother without.
    void Draw(std::span<const Quad> quads, const Transform& transform = {}, Color tint = {},
              bool crisp = true);
    /// Moves all that is drawn from now on, as a camera does. Clipping areas stay where they are.
    void SetView(const Transform& view) { view_ = view; }
    /// Shows what is drawn from now on only inside this area; none: everywhere.
    void Clip(const std::optional<Rect>& area);
    /// Ends the frame and shows it. Gives the number of pixels that were painted for it.
    int Present();
    /// Makes the next frame be painted whole: the window has lost what it showed.
    void RequestFullRepaint() { changes_.MarkAllChanged(); }

    /// Saves what was drawn since `Begin` as a PNG.
    bool SaveScreenshot(const std::string& path);

private:
    using Corners = std::array<SDL_Vertex, 4>;

    /// A quad in pixels. Its bytes are hashed.
    struct Piece {
        Corners corners;
        int page;
        SDL_Rect clip;
    };

    void OpenRenderer(const char* title, int width, int height);
    void UpdateSize(int width, int height);
    void Add(const Corners& corners, int page);
    void CullBehind(const SDL_Rect& opaque);
    SDL_Rect Whole() const { return {0, 0, width_, height_}; }
    std::vector<SDL_Rect> Changes();
    void Paint(const SDL_Rect& part);
    void Render();
    void Flush(const Piece& last);
    void Show(const std::vector<SDL_Rect>& parts);

    SDL_Window* window_ = nullptr;
    SDL_Renderer* renderer_ = nullptr; // none without a graphics card
    Surface memory_;                   // the picture without one; else the last screenshot
    int width_ = 0;
    int height_ = 0;
    float scale_ = 1;
    Rect visible_;
    Transform view_;
    SDL_Color background_{};
    SDL_Rect clip_{};
    std::vector<Piece> pieces_;     // of this frame
    std::vector<SDL_Rect> covered_; // by each of them; empty when it's hidden
    DirtyRects changes_;
    std::vector<SDL_Vertex> corners_; // that go to the renderer in one call
    std::vector<int> order_;          // the two triangles of each quad; only ever grows
};
