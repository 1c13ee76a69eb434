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
    const WeakRef<Panel> outer = parent ? parent->GetInParents<Panel>() : nullptr;
    return outer ? outer->Order() : 0;
}

void Panel::Fields(FieldList& field) {
    Widget::Fields(field);
    field("clips", clips_);
}
