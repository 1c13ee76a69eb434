#pragma once

#include "core/model/Model.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

/// The row of one rank, or of a range of ranks in percent.
class ArenaReward : public Component {
public:
    struct Entry {
        std::shared_ptr<Model::r_arena_reward> row;
        bool isDaily;
    };
    void init(const Entry& entry);

private:
    void ShowReward(const std::string& slot, int item, int amount);
};

/// What the ranks of a tier are paid, each day and at the end of a season.
class ArenaRewardInfoCtr : public PopupCtr {
public:
    void OnCreate() override;
    void Open() override;

private:
    void ClickRewardTap(int tab);
    void ClickTierTap(int tab);
    void SetContents();

    TabRow rewardTabs;
    TabRow tierTabs;
    WeakRef<Label> labelInfo;
    WeakRef<Table> grid;
    bool isDaily = true;
    int tier = 1;
};
