#include "engine/ui/Camera.h"

#include "engine/Fields.h"
#include "engine/World.h"

#include <charconv>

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
    const char* end = layers_.data() + layers_.size();
    for (const char* at = layers_.data(); at < end; ++at) { // past a blank
        int seen = -1;
        at = std::from_chars(at, end, seen).ptr;
        if (seen == layer) return true;
        if (at == end) break;
    }
    return layers_.empty();
}

void Camera::Fields(FieldList& field) {
    field("layers", layers_);
    field("depth", depth_);
    field("on", on_);
}
