#pragma once

#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

/// The settings: a tab for the account and one for the preferences of this device.
class SettingCtr : public PopupCtr {
public:
    void Open() override;
    /// Saves everything, makes a change, and ends the main scene. Until then nothing can be tapped.
    void Leave(std::function<void()> change);
    /// Ends the main scene; the game begins anew with the start scene.
    void BackToStart();

    void OnCreate() override;

private:
    enum Tab { Account, Preference };
    void ShowTab(int tab);

    TabRow tabs;
    WeakRef<Object> accountPanel;
    WeakRef<Object> preferencePanel;
};
