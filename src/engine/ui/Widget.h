#pragma once

#include "engine/draw/Quad.h"
#include "engine/ui/Drawable.h"

#include <vector>

/// A rectangle on the canvas. A plain one shows nothing: it gives a group of widgets a size, an alpha and a
/// depth.
class Widget : public Drawable {
public:
    virtual Vec2 Size() const { return size_; }
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    void SetSize(Vec2 size);
    void SetWidth(float width) { SetSize({width, Height()}); }
    void SetHeight(float height) { SetSize({Width(), height}); }
    /// Which point of the rectangle lies at the object's place: (0, 0) the lower left one, (1, 1) the upper
    /// right one.
    void SetPivot(Vec2 pivot);
    Vec2 Pivot() const { return pivot_; }

    /// The rectangle in units of its object.
    virtual Rect Area() const;
    Rect Bounds() const override;
    void Draw(Canvas& canvas, float alpha) override;
    void Fields(FieldList& field) override;

protected:
    /// Makes the quads anew, in units of the object. Called when drawn for the first time, after
    /// RequestRebuild, and when TexturePages has dropped its pages.
    virtual void Build(std::vector<Quad>&) const {}
    /// To be called when its quads are no longer right.
    virtual void RequestRebuild();
    /// Called after SetSize has changed the size by this much.
    virtual void OnResize(Vec2) {}
    Vec2 GivenSize() const { return size_; }

private:
    Vec2 size_;
    Vec2 pivot_{0.5f, 0.5f};
    std::vector<Quad> quads_;
    int revision_ = -1; // TexturePages::Revision when the quads were made; -1: make them anew
};
