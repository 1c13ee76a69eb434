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
    /// Loads the missions again if the screen is open.
    void Refresh() override;
    /// Returns whether there is a reward to claim, and marks the tabs that have one.
    bool NewMarkCheck() override;

    void OnCreate() override;

private:
    struct Tab {
        Model::MISSION_TYPE type;
        WeakRef<Object> panel;
        WeakRef<Object> newMark;
        WeakRef<ScrollView> scrollView;
        WeakRef<Table> grid;
        std::vector<WeakRef<MissionItemCtr>> rows; // in the order of r_mission_list, not of the screen
    };

    void BindTab(Tab& tab, Model::MISSION_TYPE type, const std::string& name);
    void OnLoaded();
    void ClickTabButton(int tab);
    void UpdatePanel();
    void FillRows(Tab& tab);
    void Claim(std::shared_ptr<Model::p_mission> mission);
    void RewardGetFinish(int result, std::shared_ptr<Model::p_mission> mission);
    void OpenCommunity();

    std::array<Tab, 2> tabs;
    TabRow tabRow;
    std::optional<int> state; // the tab that shows; none until the missions have been loaded
    WeakRef<MissionItemCtr> dailyMissionComplete;
};
