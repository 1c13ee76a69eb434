/*
 * Keeps a yes-or-no choice in the preferences and draws it as a mark and a label color. No field
 * mirrors the choice: a tap saves it first, then redraws, and calls `onChange_` last, when
 * ShowsMaxed already gives the new answer.
 */
#include "growth/MaxFilter.h"

#include "engine/Fields.h"
#include "engine/Preferences.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

COMPONENT(MaxFilter);

static constexpr Color colorOn = Color::Hex(0xffd54f), colorOff = Color::Hex(0x858492);

void MaxFilter::Fields(FieldList& field) {
    field("key", key_);
    field("button", button_);
    field("label", label_);
    field("mark", mark_);
}

void MaxFilter::OnCreate() {
    SetClick(*button_, {this, &MaxFilter::ChangeFilter});
    Show();
}

// 1 is the default, so maxed rows are shown until the player decides otherwise.
bool MaxFilter::ShowsMaxed() const { return Preferences::GetInt(key_, 1) == 1; }

void MaxFilter::ChangeFilter(Object*) {
    SoundManager::Click();
    Preferences::SetInt(key_, ShowsMaxed() ? 0 : 1);
    Show();
    onChange_();
}

void MaxFilter::Show() {
    mark_->SetActive(ShowsMaxed());
    label_->SetColor(ShowsMaxed() ? colorOn : colorOff);
}
