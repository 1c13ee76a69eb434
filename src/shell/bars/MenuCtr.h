#pragma once

#include "shell/UIManager.h"
#include "shell/popups/PopupCtr.h"

/// The main menu, with buttons for screens such as the mailbox and the settings. It stays open behind them.
class MenuCtr : public PopupCtr {
public:
    void OnCreate() override;

private:
    using Entry = WeakRef<ScreenCtr> UIManager::*;
    enum Sound { Clicks, ScreenSounds };
    void BindEntry(std::string_view path, Entry screen, Sound sound);
    void ClickSavingBtn(Object* go);
};
