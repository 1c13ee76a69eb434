/*
 * Keeps an on/off button, its stored preference and the options in Data() in step. A tap and a
 * group's reset both go through Set, but only the tap goes on to onFlip. OnShow reads the
 * preference again, so a change made elsewhere appears the next time the switch is shown.
 */
#include "boot/settings/PreferenceSwitch.h"

#include "core/state/DataManager.h"
#include "engine/Fields.h"
#include "engine/Preferences.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/SoundManager.h"

COMPONENT(PreferenceSwitch);

void PreferenceSwitch::Fields(FieldList& field) { field("key", key); }
void PreferenceSwitch::OnCreate() { BindClick(this, "", &PreferenceSwitch::Click); }
void PreferenceSwitch::OnShow() { SetOnOffBtnState(object(), IsOn()); }
bool PreferenceSwitch::IsOn() const { return Preferences::GetInt(key, 1) > 0; }

void PreferenceSwitch::Set(bool on) {
    Preferences::SetInt(key, on);
    // Needs the new value stored first, as the options are read back from the preferences.
    Data().ReadOptions();
    SetOnOffBtnState(object(), on);
}

void PreferenceSwitch::Click() {
    SoundManager::Click();
    Set(!IsOn());
    onFlip();
}

void BindSwitchReset(Component& screen, const std::string& group) {
    BindClickWithSound(&screen, group + "/ReturnButton", [switches = screen.Find(group)](Object*) {
        for (PreferenceSwitch* each : switches->GetInChildren<PreferenceSwitch>()) each->Set(true);
    });
}

void SetOnOffBtnState(const Object& button, bool on) {
    button.Find("On")->SetActive(on);
    button.Find("Off")->SetActive(!on);
}
