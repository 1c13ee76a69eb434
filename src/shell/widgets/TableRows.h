#pragma once

#include "engine/Object.h"

#include <vector>

/// The first rows of a table, so many. Those that it lacks are copied from its first one.
template <class Row> std::vector<Ref<Row>> TableRows(Object& table, size_t count) {
    std::vector<Ref<Row>> rows;
    for (int i = 0; i < int(count); ++i) {
        const Ref<Object> row = i < table.ChildCount() ? table.Child(i) : table.Child(0)->CopyTo(table);
        rows.push_back(row->Get<Row>());
    }
    return rows;
}
