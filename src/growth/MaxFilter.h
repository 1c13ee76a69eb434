#pragma once

#include "engine/Object.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"

#include <string>

/// The tick box that shows or hides a list's rows at their highest level. The choice is saved in the
/// preference `key`.
class MaxFilter : public Component {
public:
    /// Shows the list's rows, or hides those at their highest level. The list stays where it is scrolled to.
    template <class Row> void Apply(const std::vector<WeakRef<Row>>& rows, Table& table) const {
        for (const auto& row : rows) row->MaxOnOff(ShowsMaxed());
        table.Reposition();
    }
    void OnChange(Callback<> callback) { onChange_ = std::move(callback); }

    void OnCreate() override;
    void Fields(FieldList& field) override;

private:
    bool ShowsMaxed() const;
    void ChangeFilter(Object* go);
    void Show();

    std::string key_;
    WeakRef<Object> button_;
    WeakRef<Label> label_;
    WeakRef<Object> mark_;
    Callback<> onChange_;
};
