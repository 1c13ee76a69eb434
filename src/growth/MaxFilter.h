#pragma once

#include "engine/Object.h"
#include "engine/ui/Label.h"

#include <string>

/// The tick box that shows or hides a list's rows at their highest level. The choice is saved in the
/// preference `key`.
class MaxFilter : public Component {
public:
    bool ShowsMaxed() const;
    void OnChange(Call<> call) { onChange_ = std::move(call); }

    void OnCreate() override;
    void Fields(FieldList& field) override;

private:
    void ChangeFilter(Object* go);
    void Show();

    std::string key_;
    Ref<Object> button_;
    Ref<Label> label_;
    Ref<Object> mark_;
    Call<> onChange_;
};
