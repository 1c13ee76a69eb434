#pragma once

#include "engine/ui/Table.h"
#include "shell/widgets/TableRows.h"

/// A list that scrolls: the style <GuildRows>. Its rows are copies of the first one, made when they are first
/// needed and used again by each filling.
class GuildRows : public Component {
public:
    void OnCreate() override;

    /// Shows so many rows from the top, for the caller to fill.
    template <class Row> std::vector<Ref<Row>> Show(size_t count) {
        auto rows = TableRows<Row>(grid->object(), count);
        ShowFirst(count);
        return rows;
    }
    void Clear() { ShowFirst(0); }

private:
    void ShowFirst(size_t count);

    Ref<Table> grid;
};
