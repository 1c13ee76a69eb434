#include "engine/ui/Camera.h"

#include "engine/Fields.h"
#include "engine/World.h"

COMPONENT(Camera);

void Camera::SetOn(bool on) {
    if (on_ == on) return;
    on_ = on;
    World::TreeChanged();
}

void Camera::ShowLayers(std::string layers) {
    layers_ = std::move(layers);
    World::TreeChanged();
}

bool Camera::Sees(int layer) const {
    return layers_.empty() ||
           (" " + layers_ + " ").find(" " + std::to_string(layer) + " ") != std::string::npos;
}

void Camera::Fields(FieldList& field) {
    field("layers", layers_);
    field("depth", depth_);
    field("on", on_);
}
