#pragma once

#include "shell/UIManager.h"

/// The main menu: a button for each screen that has no place of its own. It stays open behind them.
class MenuCtr : public ScreenCtr {
public:
    void OnCreate() override;
    void Open() override;
    void Close() override;

private:
    using Entry = Ref<ScreenCtr> UIManager::*;
    enum Sound { Clicks, ScreenSounds };
    void BindEntry(std::string_view path, Entry screen, Sound sound);
    void ClickClose(Object* go);
    void ClickSavingBtn(Object* go);
};
