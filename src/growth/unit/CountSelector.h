#pragma once

#include "engine/Call.h"
#include "engine/ui/Label.h"

/// The class of the style <CountSelector>: buttons that choose a number from 1 up to a limit. It is 0 if the
/// limit is 0.
class CountSelector : public Component {
public:
    int Count() const { return count_; }
    /// Sets the limit. The chosen number stays, unless it is above the limit.
    void SetMost(int most);
    /// Sets the limit and chooses it.
    void Reset(int most);
    /// Sets what is called after each tap.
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
