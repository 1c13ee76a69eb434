#pragma once

#include "shell/ScreenCtr.h"
#include "shell/widgets/SlidePanel.h"
#include "shell/widgets/TabRow.h"

/// The tab of the relics, which can be drawn up: jewels, artifacts and ancient equipment.
class RelicsCtr : public ScreenCtr {
public:
    /// From here on the player's stats hold what the relics add.
    void Init() override;
    void Open() override;
    void Close() override;
    void SetChatBtnAnchorTarget(Widget& bar, Ref<Object> icon) override { slide->AddBar(bar, icon); }

    void OnCreate() override;

private:
    enum Tab { Jewel, Artifact, Ancient, TabCount };
    static bool IsInService(int tab);
    void ClickTabButton(int tab);

    TabRow tabs;
    Ref<ScreenCtr> screens[TabCount];
    Ref<SlidePanel> slide;
    Ref<Object> goLockContentsObj;
};
