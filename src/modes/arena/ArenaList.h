#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "shell/widgets/TableRows.h"

/// Fills the table in a scroll view with a row for each entry, by the row's `init`, and scrolls back to its
/// start. Rows left from a longer list are hidden; an "Empty" beside the view shows when there are none.
template <class Row, class Entry> void FillList(Table& table, const std::vector<Entry>& entries) {
    Object& list = table.object();
    const auto rows = ShowRows<Row>(table, entries.size());
    for (size_t i = 0; i < entries.size(); ++i) rows[i]->init(entries[i]);
    list.Parent()->Get<ScrollView>()->Reset();
    if (const WeakRef<Object> empty = list.Parent()->Parent()->Find("Empty"))
        empty->SetActive(entries.empty());
}
