#include "guild/GuildRows.h"

#include "engine/ui/ScrollView.h"

COMPONENT(GuildRows);

void GuildRows::OnCreate() { Bind(grid, "Grid"); }

void GuildRows::Reset() { object().Get<ScrollView>()->Reset(); }

void GuildRows::ShowFirst(size_t count) {
    const Object& rows = grid->object();
    for (int i = 0; i < rows.ChildCount(); ++i) rows.Child(i)->SetActive(size_t(i) < count);
    grid->RepositionSoon(); // after the caller has filled them: the height of some depends on their text
}
