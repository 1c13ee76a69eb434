#pragma once

#include "engine/Object.h"

#include <array>

/// Ties edges of its widget to another widget, or to the screen. Tied at opposite edges the widget changes
/// its size, else it moves. This happens when it becomes visible, when the screen changes its size, and
/// when Apply is called.
class Anchor : public Component {
public:
    enum Edge { Left, Right, Bottom, Top };

    /// Sets what the edges are tied to; none: the screen.
    void SetTarget(WeakRef<Object> target) { target_ = std::move(target); }
    /// Ties an edge to a part of the target: 0 is its left or lower edge, 1 its right or upper one.
    void Tie(Edge edge, float part, float offset) { edges_[edge] = {part, offset}; }
    void SetOffset(Edge edge, float offset) { edges_[edge].y = offset; }
    void Apply();

    void OnShow() override;
    void Fields(FieldList& field) override;

    /// Applies the anchors that became visible in this frame. ApplyAll applies all of them, after the screen
    /// has changed its size. The frame loop calls both through Screen.
    static void ApplyShown();
    static void ApplyAll();

private:
    static constexpr Vec2 loose{-1, 0};

    float EdgePosition(Edge edge, const Rect& target) const;

    WeakRef<Object> target_;
    std::array<Vec2, 4> edges_{loose, loose, loose, loose}; // part and offset
};
