/*
 * Fills the list of raid rewards for one of three tabs: guild ranks, player ranks or rounds.
 * Choosing a tab leads to ShowList, which sets the two headings, takes the bands of that kind from
 * Raid::RewardBands, clears the rows and lets each new row draw its own band. The row's position
 * in the list, not the range in its record, decides whether it gets a medal frame.
 */
#include "guild/raid/GuildRaidRewardCtr.h"

#include "core/state/Message.h"

COMPONENT(GuildRaidRewardInfoCtr);
COMPONENT(GuildRaidRewardCtr);

// Indexed by the row's position. These ranges are fixed texts, not read from min_value and
// max_value, so they have to agree with the first three rank bands in the table.
static constexpr struct {
    const char *playerRanks, *guildRanks;
    Color top, bottom, outline;
} medals[] = {{"1~3", "1~3", Color::Hex(0xfdf42a), Color::Hex(0xffb13a), Color::Hex(0x431a06)},
              {"4~10", "4~10", Color::Hex(0xffffff), Color::Hex(0xd190ff), Color::Hex(0x282455)},
              {"11~30", "11~20", Color::Hex(0xffffff), Color::Hex(0xafadb1), Color::Hex(0x161616)}};

void GuildRaidRewardInfoCtr::init(const Model::r_guild_raid_reward& reward, size_t idx) {
    // Percentage bands share the players' list but have a type of their own, so they keep the
    // plain label at any position. So does a rank band from idx 3 on.
    const bool isRank = reward.reward_type == Raid::ForPlayerRank || reward.reward_type == Raid::ForGuildRank;
    const bool isFramed = isRank && idx < std::size(medals);
    Find("RankBGTop")->SetActive(isFramed);
    Find("LabelPercent")->SetActive(!isFramed);
    if (isFramed)
        ShowMedal(idx, reward.reward_type);
    else
        Find<Label>("LabelPercent")->SetText(Raid::BandText(reward));
    ShowItem("ItemBox_01", reward.reward1_id, reward.reward1_count);
    ShowItem("ItemBox_02", reward.reward2_id, reward.reward2_count);
}

void GuildRaidRewardInfoCtr::ShowMedal(size_t idx, int reward_type) {
    const auto& medal = medals[idx];
    // The sprite names count from 1: idx 0 takes arena_rank_1 and raid_rank1.
    Find<Sprite>("RankBGTop")->SetSprite("arena_rank_" + std::to_string(idx + 1));
    Find<Sprite>("RankBGTop/RankIcon")->SetSprite("raid_rank" + std::to_string(idx + 1));
    Label& ranks = *Find<Label>("RankBGTop/RankIcon/Label");
    ranks.SetText(reward_type == Raid::ForGuildRank ? medal.guildRanks : medal.playerRanks);
    ranks.SetColor(medal.top);
    ranks.SetGradient(medal.bottom);
    ranks.SetOutline(medal.outline);
}

void GuildRaidRewardInfoCtr::ShowItem(const std::string& box, int item_id, int count) {
    Find<Sprite>(box + "/NumBG")->SetSprite(std::to_string(item_id));
    Find<Label>(box + "/LabelAmount")->SetText(std::to_string(count));
}

void GuildRaidRewardCtr::OnCreate() {
    RaidPopup::OnCreate();
    Bind(rows, "Popup/ScrollView");
    Bind(top_info_txt, "Popup/Info");
    Bind(forward_txt, "Popup/Forward");
    tabs.Bind(*this, {"Popup/MenuTap/GuildAll", "Popup/MenuTap/GuildIn", "Popup/MenuTap/Reward"},
              TabRow::raidLook, {this, &GuildRaidRewardCtr::ShowList});
}

void GuildRaidRewardCtr::OnOpened() {
    tabs.Select(0);
    ShowList(0);
}

void GuildRaidRewardCtr::ShowList(int tab) {
    // Indexed by tab, so the order must match the button paths bound in OnCreate.
    constexpr Raid::RewardKind kinds[] = {Raid::ForGuildRank, Raid::ForPlayerRank, Raid::ForRounds};
    const bool isRounds = kinds[tab] == Raid::ForRounds;
    top_info_txt->SetText(Message::GetMessage(isRounds ? "GUILD_RAID_RANKING_REWARD_INFO_2"
                                                       : "GUILD_RAID_RANKING_REWARD_INFO"));
    forward_txt->SetText(Message::GetMessage(isRounds ? "KILL_ROUND" : "RANKING"));
    const auto bands = Raid::RewardBands(kinds[tab]);
    rows->Reset();
    const auto shown = rows->Show<GuildRaidRewardInfoCtr>(bands.size());
    for (size_t i = 0; i < bands.size(); ++i) shown[i]->init(*bands[i], i);
}
