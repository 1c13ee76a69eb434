#pragma once

#include "engine/Call.h"
#include "engine/ui/Label.h"

/// The style <CountSelector>: a number from 1 up to a limit, or 0 where that is the limit.
class CountSelector : public Component {
public:
    int Count() const { return count_; }
    /// The choice stays as far as it can.
    void SetMost(int most);
    /// Chooses all that there is.
    void Reset(int most);
    /// Called after each tap.
    void OnChange(Call<> call) { onChange_ = std::move(call); }

    void OnCreate() override;

private:
    void ChangeCountChange(Object* button);
    void Choose(int count);

    int count_ = 0;
    int most_ = 0;
    Ref<Label> label_;
    Call<> onChange_;
};
