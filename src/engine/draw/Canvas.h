#pragma once

#include "engine/draw/Quad.h"
#include "engine/draw/Surface.h"

#include <SDL_render.h>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// The window, or a picture in memory where there is none, and all drawing on it. Places are canvas units:
/// 1080 x 1920 are always visible, with the origin in the middle and y upwards.
class Canvas {
public:
    enum class Kind { Window, Offscreen };

    static constexpr Vec2 Size{1080, 1920};

    /// Logs one line and draws nothing when there is no way to draw.
    Canvas(Kind kind, int width, int height, const char* title = "");
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    bool Works() const { return renderer_; }
    SDL_Window* Window() const { return window_; }

    /// All that can be seen, in canvas units: more than `Size` where the window has another shape.
    Rect Visible() const { return visible_; }
    /// A point of the window, as the mouse and the finger report it, in canvas units.
    Vec2 FromWindow(float x, float y) const;
    /// A rectangle in canvas units as window points, for the input method's list of candidates.
    SDL_Rect ToWindow(const Rect& area) const;

    /// Begins a frame; takes up a changed window size.
    void Begin(Color ground = Color::Hex(0x0c1126));
    /// Draws quads moved, turned and scaled by `place`, with colours multiplied by `tint`. What keeps moving
    /// looks smoother when its corners aren't put on whole pixels.
    void Draw(std::span<const Quad> quads, const Transform& place = {}, Color tint = {}, bool crisp = true);
    /// What follows is moved by this, as a camera sees it. Clipping isn't.
    void SetView(const Transform& view) { view_ = view; }
    /// What follows shows inside this area only.
    void Clip(const std::optional<Rect>& area);
    /// Ends the frame and shows it.
    void Present();

    /// Saves what was drawn since `Begin` as a PNG. Called before `Present`.
    bool SaveShot(const std::string& path);

private:
    using Corners = std::array<SDL_Vertex, 4>;

    void Measure();
    void Add(const Corners& corners);
    void Flush();

    SDL_Window* window_ = nullptr;
    Surface memory_;
    SDL_Renderer* renderer_ = nullptr;
    bool software_ = false;
    int width_ = 0;
    int height_ = 0;
    float scale_ = 1;
    Rect visible_;
    Transform view_;
    int page_ = -1;
    std::vector<SDL_Vertex> corners_;
    std::vector<int> order_; // the two triangles of each quad; only ever grows
};
