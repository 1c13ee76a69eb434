#pragma once

#include "engine/Callback.h"
#include "engine/ui/Label.h"

#include <climits>
#include <functional>

/// Chooses a number from 1 up to a limit, or 0 if the limit is 0. The style <CountSelector> shows which
/// children the row needs, and in which order; only the name of its "Label" matters.
class CountSelector : public Component {
public:
    int Count() const { return count_; }
    /// Chooses `count`, or the nearest number that is allowed.
    void Choose(int count);
    /// `limit` is called at each choice. The button for the most chooses no more than `batch`.
    void SetLimit(std::function<int()> limit, int batch = INT_MAX);
    /// Sets what is called after each tap.
    void OnChange(Callback<> callback) { onChange_ = std::move(callback); }

    void OnCreate() override;

private:
    int count_ = 0;
    std::function<int()> limit_;
    int batch_ = INT_MAX;
    WeakRef<Label> label_;
    Callback<> onChange_;
};
