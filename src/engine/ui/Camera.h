#pragma once

#include "engine/Object.h"

/// Shows the objects of its own layer. Moving its object moves what it shows the other way. A scene without a
/// camera is shown whole and unmoved.
class Camera : public Component {
public:
    void SetOn(bool on);
    bool On() const { return on_; }
    bool Sees(const Object& other) const { return other.layer == object().layer; }
    /// The transform from canvas units of the scene to those of the screen.
    Transform View() const { return object().WorldTransform().Inverse(); }
    /// The place in the scene that is seen at a point of the screen.
    Vec2 ToWorld(Vec2 screen) const { return object().WorldTransform() * screen; }
    /// Cameras of higher depth draw over those of lower depth.
    int Depth() const { return depth_; }

    void Fields(FieldList& field) override;

private:
    int depth_ = 0;
    bool on_ = true;
};
