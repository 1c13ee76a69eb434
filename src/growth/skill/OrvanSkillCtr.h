#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "growth/MaxFilter.h"
#include "growth/skill/OrvanSkillInfoCtr.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/TabRow.h"

/// The tab of the hero's skills. From the start of the main scene on, it also adds up what they bring to the
/// player's stats.
class OrvanSkillCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;
    void Refresh() override;

private:
    void UISetting();
    void OnBalance();
    void OnLevelUp(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void ClickTabButton(int tab);
    void MaxOnoff();

    std::vector<WeakRef<OrvanSkillInfoCtr>> orvanSkillInfoListCtr;
    TabRow tabs;
    WeakRef<MaxFilter> filter; // none until the tab is opened for the first time
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> grid;
};
