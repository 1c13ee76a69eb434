#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Table.h"
#include "growth/MaxFilter.h"
#include "growth/quest/QuestCtr.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/SlidePanel.h"
#include "shell/widgets/TabRow.h"

/// The tab of the gold quests, which pay whether it's open or not. What they bring per second also decides
/// how much gold a kill brings.
class QuestManagerCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;
    void Close() override;
    void SetChatBtnAnchorTarget(Widget& bar, WeakRef<Object> icon) override { slide->AddBar(bar, icon); }

    /// The gold that all quests together bring per second.
    BigInteger GetGoldPSData() const;

private:
    void UISetting();
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OptionCal();
    void OptionCal(State::OPTION option);
    void GetGoldPS();
    void ClickTabButton(int tab);
    void MaxOnoff();

    std::vector<WeakRef<QuestCtr>> questCtrList; // empty until the player's stats are known
    bool isHeroKnown = false;
    TabRow tabs;
    WeakRef<MaxFilter> filter;
    WeakRef<SlidePanel> slide;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> table;
};
