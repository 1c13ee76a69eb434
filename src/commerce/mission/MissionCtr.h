#pragma once

#include "commerce/mission/MissionItemCtr.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

#include <array>
#include <optional>

/// The daily missions and the achievements, a tab each.
class MissionCtr : public PopupCtr {
public:
    void Open() override;
    /// Loads them again while they show.
    void Refresh() override;
    /// Also marks the tabs in which there is something to claim.
    bool NewMarkCheck() override;

    void OnCreate() override;

private:
    struct Tab {
        Model::MISSION_TYPE type;
        Ref<Object> panel;
        Ref<Object> newMark;
        Ref<ScrollView> scrollView;
        Ref<Table> grid;
        std::vector<Ref<MissionItemCtr>> rows; // in the order of the table, wherever they stand
    };

    void BindTab(Tab& tab, Model::MISSION_TYPE type, const std::string& name);
    void Loaded();
    void ClickTabButton(int place);
    void UpdatePanel();
    void FillRows(Tab& tab);
    void Claim(std::shared_ptr<Model::p_mission> mission);
    void RewardGetFinish(int result, std::shared_ptr<Model::p_mission> mission);
    void OpenCommunity();

    std::array<Tab, 2> tabs;
    TabRow tabRow;
    std::optional<int> state; // the tab that shows; none until the missions have been loaded
    Ref<MissionItemCtr> dailyMissionComplete;
};
