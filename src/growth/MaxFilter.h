#pragma once

#include "engine/Object.h"
#include "engine/ui/Label.h"

#include <string>

/// The tick box that shows or hides a list's rows at their highest level. The choice is saved in the
/// preference `key`.
class MaxFilter : public Component {
public:
    bool ShowsMaxed() const;
    void OnChange(Callback<> callback) { onChange_ = std::move(callback); }

    void OnCreate() override;
    void Fields(FieldList& field) override;

private:
    void ChangeFilter(Object* go);
    void Show();

    std::string key_;
    WeakRef<Object> button_;
    WeakRef<Label> label_;
    WeakRef<Object> mark_;
    Callback<> onChange_;
};
