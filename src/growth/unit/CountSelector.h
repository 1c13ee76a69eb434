#pragma once

#include "engine/Callback.h"
#include "engine/ui/Label.h"

/// The class of the style <CountSelector>: buttons that choose a number from 1 up to a limit. It is 0 if the
/// limit is 0.
class CountSelector : public Component {
public:
    int Count() const { return count_; }
    /// Sets the limit. The chosen number stays, unless it is above the limit.
    void SetMaximum(int maximum);
    /// Sets the limit and chooses it.
    void SelectAll(int maximum);
    /// Sets what is called after each tap.
    void OnChange(Callback<> callback) { onChange_ = std::move(callback); }

    void OnCreate() override;

private:
    void ChangeCountChange(Object* button);
    void Choose(int count);

    int count_ = 0;
    int maximum_ = 0;
    WeakRef<Label> label_;
    Callback<> onChange_;
};
