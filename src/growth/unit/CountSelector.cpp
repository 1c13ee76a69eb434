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

void CountSelector::SetMaximum(int most) {
    most_ = std::max(most, 0);
    Choose(count_);
}

void CountSelector::SelectAll(int most) {
    count_ = most;
    SetMaximum(most);
}

void CountSelector::ChangeCountChange(Object* button) {
    const std::string& name = button->name;
    Choose(name == "Minus" ? count_ - 1 : name == "MinusMax" ? 1 : name == "Plus" ? count_ + 1 : most_);
    onChange_();
}

void CountSelector::Choose(int count) {
    count_ = std::min(std::max(count, 1), most_);
    label_->SetText(std::to_string(count_));
}
