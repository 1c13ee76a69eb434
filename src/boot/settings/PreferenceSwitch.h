#pragma once

#include "engine/Object.h"

#include <string>

/// Switches the preference `key` on and off; one that was never set is on. The style <OnOffSwitch>.
class PreferenceSwitch : public Component {
public:
    void Set(bool on);
    /// `callback` runs when the player taps the switch, not when code calls Set.
    void OnFlip(Callback<> callback) { onFlip = std::move(callback); }

    void OnCreate() override;
    void OnShow() override;
    void Fields(FieldList& field) override;

private:
    bool IsOn() const;
    void Click();

    std::string key;
    Callback<> onFlip;
};

/// Makes the "ReturnButton" of a group set all switches of the group to on.
void BindSwitchReset(Component& screen, const std::string& group);

/// Shows the child "On" or the child "Off".
void SetOnOffBtnState(const Object& button, bool on);
