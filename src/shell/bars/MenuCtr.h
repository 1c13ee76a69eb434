#pragma once

#include "shell/UIManager.h"
#include "shell/popups/PopupCtr.h"
#include "shell/services/SoundManager.h"

/// The main menu, with buttons for screens such as the mailbox and the settings. It stays open behind them.
class MenuCtr : public PopupCtr {
public:
    void OnCreate() override;

private:
    using Entry = WeakRef<ScreenCtr> UIManager::*;
    void BindEntry(std::string_view path, Entry screen, SoundManager::TapSound sound = SoundManager::Clicks);
    void ClickSavingBtn(Object* go);
};
