/*
 * Shows what the arena pays, by period and by tier. The two rows of tabs set isDaily and tier, and
 * after each change SetContents picks the matching rows of the reward table and fills the list.
 * Each row then chooses its own heading, a single rank or a range of percentages, and the two
 * rewards of its period. The popup opens on an event from the opponents tab.
 */
#include "modes/arena/ArenaRewardInfoCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "modes/arena/ArenaList.h"
#include "modes/arena/ArenaPlayer.h"
#include "shell/services/SoundManager.h"

COMPONENT(ArenaReward);
COMPONENT(ArenaRewardInfoCtr);

void ArenaReward::init(const Entry& entry) {
    const Model::r_arena_reward& row = *entry.row;
    // A positive arena_rank makes this a row for that rank alone; otherwise it covers the
    // percentages from min_value to max_value.
    const bool isSingleRank = row.arena_rank > 0;
    Find("InRank")->SetActive(isSingleRank);
    Find("OutRank")->SetActive(!isSingleRank);
    if (isSingleRank) {
        // Ranks 1 to 3 have backgrounds of their own and all later ones share the fourth: rank 7
        // gives min(7, 4) = 4, so "arena_rank_4".
        constexpr int plainBackground = 4;
        Find<Sprite>("InRank/RankIcon")->SetSprite(MedalSprite(row.arena_rank));
        Find<Sprite>("InRank/RankBG")
            ->SetSprite("arena_rank_" + std::to_string(std::min(row.arena_rank, plainBackground)));
        Find<Label>("InRank/Label")
            ->SetText(Message::GetMessage("ARENA_RANKING", {std::to_string(row.arena_rank)}));
    } else {
        Find<Label>("OutRank/Label")
            ->SetText(Message::GetMessage("FROGSHOP_RANK_PERCENT",
                                          {std::to_string(row.min_value), std::to_string(row.max_value)}));
    }
    // One table row holds the rewards of both periods, so the entry has to say which of them to
    // show.
    if (entry.isDaily) {
        ShowReward("Reward1", row.day_reward1_id, row.day_reward1_value);
        ShowReward("Reward2", row.day_reward2_id, row.day_reward2_value);
    } else {
        ShowReward("Reward1", row.season_reward1_id, row.season_reward1_value);
        ShowReward("Reward2", row.season_reward2_id, row.season_reward2_value);
    }
}

void ArenaReward::ShowReward(const std::string& slot, int item, int amount) {
    // Item sprites are named by the item's id.
    Find<Sprite>(slot + "/Sprite")->SetSprite(std::to_string(item));
    Find<Label>(slot + "/Label")->SetText(Num::MarkNum(amount));
}

void ArenaRewardInfoCtr::OnCreate() {
    constexpr TabRow::Look rewardLook{0xffffff, 0xdee0dc, 0xdc4108, 0x292a3e};
    constexpr TabRow::Look tierLook{0xffffff, 0x808590, 0x000000, 0x15161e};
    rewardTabs.Bind(*this, {"TapButton/DailyButton", "TapButton/WeeklyButton"}, rewardLook,
                    {this, &ArenaRewardInfoCtr::ClickRewardTap});
    tierTabs.Bind(*this, {"Contents/TierTab/One", "Contents/TierTab/Two", "Contents/TierTab/Three"}, tierLook,
                  {this, &ArenaRewardInfoCtr::ClickTierTap});
    Bind(labelInfo, "Contents/Label");
    Bind(grid, "Contents/ScrollView/Grid");
    BindClick(this, "CloseButton", &ArenaRewardInfoCtr::ClickClose);
    BindClick(this, "BlackBG", &ArenaRewardInfoCtr::ClickClose);
    // Registered at creation, since the popup has to hear the event while it is still closed.
    EventManager::Ins().AddListener(ARENA_REWARD_INFO, {this, &ArenaRewardInfoCtr::Open});
}

void ArenaRewardInfoCtr::Open() {
    SoundManager::Click();
    // Each opening starts with the daily rewards of tier 1, whatever was chosen last. The fields
    // are set along with the tabs because SetContents reads only the fields.
    isDaily = true;
    tier = 1;
    rewardTabs.Select(0);
    tierTabs.Select(0);
    SetContents();
    PopupCtr::Open();
}

void ArenaRewardInfoCtr::ClickRewardTap(int tab) {
    // The other tab, weekly by name, shows the season's rewards.
    isDaily = tab == 0;
    SetContents();
}

void ArenaRewardInfoCtr::ClickTierTap(int tab) {
    // Tab 0 is tier 1, as the reward table counts its tiers from 1.
    tier = tab + 1;
    SetContents();
}

void ArenaRewardInfoCtr::SetContents() {
    labelInfo->SetText(Message::GetMessage(isDaily ? "ARENA_DAILY_INFO" : "ARENA_WEEKLY_INFO"));
    std::vector<ArenaReward::Entry> entries;
    // Rows keep the table's order. The period goes into each entry because FillList hands a row
    // nothing else.
    for (const auto& row : Data().r_arena_reward_list)
        if (row->tier == tier) entries.push_back({row, isDaily});
    FillList<ArenaReward>(*grid, entries);
}
