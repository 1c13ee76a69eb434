#pragma once

#include "engine/ui/Table.h"
#include "shell/widgets/TableRows.h"

/// A list that scrolls: the style <GuildRows>. Its rows are copies of the first one, made when they are
/// first needed and used again by each filling. It begins at the top when it opens, and doesn't scroll when
/// it is filled again.
class GuildRows : public Component {
public:
    void OnCreate() override;
    void OnShow() override { Reset(); }

    /// Shows the first `count` rows, for the caller to fill.
    template <class Row> std::vector<WeakRef<Row>> Show(size_t count) {
        auto rows = MakeRows<Row>(grid->object(), count);
        ShowFirst(count);
        return rows;
    }
    void Clear() { ShowFirst(0); }
    /// Scrolls back to the top, for another list in place of this one.
    void Reset();

private:
    void ShowFirst(size_t count);

    WeakRef<Table> grid;
};
