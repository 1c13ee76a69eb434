#pragma once

#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

/// The settings: a tab for the account and one for what this device prefers.
class SettingCtr : public PopupCtr {
public:
    void Open() override;
    /// Ends the main scene; the game begins anew with the start scene.
    void BackToStart();

    void OnCreate() override;

private:
    enum Tab { Account, Preference };
    void ShowTab(int tab);

    TabRow tabs;
    Ref<Object> accountPanel;
    Ref<Object> preferencePanel;
};
