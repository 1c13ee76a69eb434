#pragma once

#include "shell/ScreenCtr.h"
#include "shell/widgets/SlidePanel.h"
#include "shell/widgets/TabRow.h"

/// The tab of the relics: jewels, artifacts and ancient equipment. It can be pulled up over the battle.
class RelicsCtr : public ScreenCtr {
public:
    /// Adds the relics' effects to the player's stats and keeps them up to date.
    void Init() override;
    void Open() override;
    void Close() override;
    void SetChatBtnAnchorTarget(Widget& bar, WeakRef<Object> icon) override { slide->AddBar(bar, icon); }

    void OnCreate() override;

private:
    enum Tab { Jewel, Artifact, Ancient, TabCount };
    static bool IsInService(int tab);
    void ClickTabButton(int tab);

    TabRow tabs;
    WeakRef<ScreenCtr> screens[TabCount];
    WeakRef<SlidePanel> slide;
    WeakRef<Object> goLockContentsObj;
};
