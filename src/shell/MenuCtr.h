#pragma once

#include "shell/UIManager.h"

/// The main menu: a button for each screen that has no place of its own. It stays open behind them.
class MenuCtr : public ScreenCtr {
public:
    void OnCreate() override;
    void Open() override;
    void Close() override;

private:
    void ClickClose(Object* go);
    void ClickSavingBtn(Object* go);
};
