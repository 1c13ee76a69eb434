#pragma once

#include "engine/Object.h"

#include <string>

/// Shows the objects of some layers. Moving its object moves what it shows the other way. A scene without a
/// camera is shown whole and unmoved.
class Camera : public Component {
public:
    void SetOn(bool on);
    bool On() const { return on_; }
    /// Their numbers with blanks between; none: all.
    void ShowLayers(std::string layers);
    bool Sees(int layer) const;
    /// From canvas units of the scene to those of the screen.
    Transform View() const { return object().World().Inverse(); }
    /// The place in the scene that is seen at a point of the screen.
    Vec2 ToWorld(Vec2 screen) const { return object().World() * screen; }
    /// Cameras of higher depth draw over those of lower depth.
    int Depth() const { return depth_; }

    void Fields(FieldList& field) override;

private:
    std::string layers_;
    int depth_ = 0;
    bool on_ = true;
};
