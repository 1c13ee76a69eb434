#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "growth/MaxFilter.h"
#include "growth/skill/OrvanSkillInfoCtr.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/TabRow.h"

/// The tab of the hero's skills. It also keeps what they add to the player's stats, from the start of the
/// main scene on.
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
    /// Leaves the list where it's scrolled to.
    void HideMaxed();

    std::vector<Ref<OrvanSkillInfoCtr>> orvanSkillInfoListCtr;
    TabRow tabs;
    Ref<MaxFilter> filter; // none until the tab is opened for the first time
    Ref<ScrollView> scrollView;
    Ref<Table> grid;
};
