/*
 * Keeps a chosen number within a limit: taps and new limits alike end in Choose, which clamps the
 * number and writes the label. Taps also call onChange_, while SetMaximum and SelectAll don't.
 */
#include "growth/unit/CountSelector.h"

#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

#include <algorithm>

COMPONENT(CountSelector);

void CountSelector::OnCreate() {
    Bind(label_, "Amount/Label");
    for (const char* button : {"Minus", "MinusMax", "Plus", "PlusMax"})
        BindClickWithSound(this, button, &CountSelector::ChangeCountChange);
}

void CountSelector::SetMaximum(int maximum) {
    maximum_ = std::max(maximum, 0);
    Choose(count_);
}

void CountSelector::SelectAll(int maximum) {
    // Set first, because SetMaximum keeps the present number.
    count_ = maximum;
    SetMaximum(maximum);
}

void CountSelector::ChangeCountChange(Object* button) {
    const std::string& name = button->name;
    Choose(name == "Minus" ? count_ - 1 : name == "MinusMax" ? 1 : name == "Plus" ? count_ + 1 : maximum_);
    onChange_();
}

void CountSelector::Choose(int count) {
    // The limit is applied last, so a limit of 0 gives 0, not 1. std::clamp wouldn't do, as its
    // lower bound may not exceed the upper one.
    count_ = std::min(std::max(count, 1), maximum_);
    label_->SetText(std::to_string(count_));
}
