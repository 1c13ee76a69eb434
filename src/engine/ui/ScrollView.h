#pragma once

#include "engine/ui/Panel.h"

/// A panel whose content can be scrolled: by finger, with inertia, and by wheel. Content that fits stays in
/// place.
class ScrollView : public Panel {
public:
    ScrollView() { clips_ = true; }

    /// Stops the content and moves it back to the start.
    void Reset();
    /// How far the content has been moved: upwards, or to the left of a horizontal one.
    float Offset() const { return offset_; }
    void SetOffset(float offset);
    /// Moves the content until this part of it stands in the middle, or as near to that as it goes.
    void ScrollTo(const Object& part);
    /// How far it can be moved; 0: everything fits.
    float Range() const;
    bool IsHorizontal() const { return horizontal_; }
    /// How far a movement of the finger scrolls the content.
    float Along(Vec2 delta) const { return horizontal_ ? -delta.x : delta.y; }
    /// Whether it glides or snaps back too fast for anybody to aim at what is in it.
    bool IsFast() const;

    // Called by the input.
    void BeginDrag(); // stops it under the finger
    void DragBy(Vec2 delta);
    void Wheel(float steps);
    void EndDrag();

    Rect ClipRect() const override;
    void OnFrame() override;
    void OnHide() override;
    void Fields(FieldList& field) override;

protected:
    /// Lets its tables grow with it.
    void OnResize(Vec2 growth) override;

private:
    bool horizontal_ = false;
    float offset_ = 0;
    float speed_ = 0; // units a second
    float moved_ = 0; // by the finger, since the last frame
    bool isDragged_ = false;
};
