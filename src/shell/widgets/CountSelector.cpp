/*
 * Turns taps on a row of buttons into a number within a limit that may change. A tap works out a
 * candidate, Choose corrects and shows it, and then onChange_ is called. SetLimit has to come
 * before the first choice, since calling an empty limit_ throws.
 */
#include "shell/widgets/CountSelector.h"

#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

#include <algorithm>

COMPONENT(CountSelector);

void CountSelector::OnCreate() {
    // The order must match that of the row's children, which are found by index.
    enum Child { Least, Less, Number, More, Most };
    label_ = object().Child(Number)->Find("Label")->Get<Label>();
    const auto bind = [this](Child button, auto count) {
        const auto tapped = [this, count](Object*) {
            SoundManager::Click();
            Choose(count());
            onChange_();
        };
        SetClick(*object().Child(button), {this, tapped});
    };
    bind(Least, [] { return 1; });
    // At 1 this asks for 0, which Choose raises to 1 again.
    bind(Less, [this] { return count_ - 1; });
    // Choose limits the number, too, but the limit may be the highest int there is.
    bind(More, [this] { return count_ < limit_() ? count_ + 1 : count_; });
    bind(Most, [this] { return batch_; });
}

void CountSelector::SetLimit(std::function<int()> limit, int batch) {
    limit_ = std::move(limit);
    batch_ = batch;
}

void CountSelector::Choose(int count) {
    // The limit is applied last and so wins over the minimum: with a limit of 0, Choose(5) gives
    // 0.
    count_ = std::min(std::max(count, 1), limit_());
    label_->SetText(std::to_string(count_));
}
