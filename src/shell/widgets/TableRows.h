#pragma once

#include "engine/ui/Table.h"

#include <vector>

/// The first `count` rows of a table. Missing rows are copied from the first one.
template <class Row> std::vector<WeakRef<Row>> MakeRows(Object& table, size_t count) {
    std::vector<WeakRef<Row>> rows;
    for (int i = 0; i < int(count); ++i) {
        const WeakRef<Object> row = i < table.ChildCount() ? table.Child(i) : table.Child(0)->CopyTo(table);
        rows.push_back(row->Get<Row>());
    }
    return rows;
}

/// Shows only the first `count` rows of a table, and returns them. Missing ones are copied from the first.
template <class Row> std::vector<WeakRef<Row>> ShowRows(Table& table, size_t count) {
    Object& parent = table.object();
    const auto rows = MakeRows<Row>(parent, count);
    for (int i = 0; i < parent.ChildCount(); ++i) parent.Child(i)->SetActive(i < int(count));
    table.Reposition();
    return rows;
}
