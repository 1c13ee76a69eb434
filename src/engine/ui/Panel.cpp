#include "engine/ui/Panel.h"

#include "engine/Fields.h"
#include "engine/World.h"

COMPONENT(Panel);

void Panel::SetClips(bool clips) {
    if (clips_ == clips) return;
    clips_ = clips;
    World::TreeChanged();
}

int Panel::Order() const {
    if (const auto own = SortingOrder()) return *own;
    const WeakRef<Object> parent = object().Parent();
    const WeakRef<Panel> above = parent ? parent->GetInParents<Panel>() : nullptr;
    return above ? above->Order() : 0;
}

void Panel::Fields(FieldList& field) {
    Widget::Fields(field);
    field("clips", clips_);
}
