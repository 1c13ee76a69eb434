/*
 * Switching a camera counts as a change of the tree, so DrawList collects its cameras anew.
 */
#include "engine/ui/Camera.h"

#include "engine/Fields.h"
#include "engine/World.h"

COMPONENT(Camera);

void Camera::SetOn(bool on) {
    if (on_ == on) return;
    on_ = on;
    World::TreeChanged();
}

void Camera::Fields(FieldList& field) {
    field("depth", depth_);
    field("on", on_);
}
