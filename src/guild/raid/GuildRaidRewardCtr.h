#pragma once

#include "guild/GuildRows.h"
#include "guild/raid/RaidPopups.h"
#include "guild/raid/RaidRules.h"
#include "shell/widgets/TabRow.h"

/// A row with one band of ranks, percentages or rounds, and its reward.
class GuildRaidRewardInfoCtr : public Component {
public:
    /// The first three bands of ranks are framed.
    void init(const Model::r_guild_raid_reward& reward, size_t idx);

private:
    void ShowMedal(size_t idx, int reward_type);
    void ShowItem(const std::string& box, int item_id, int count);
};

/// What the raid pays: for the guild's rank, for the player's, and for each boss felled.
class GuildRaidRewardCtr : public RaidPopup {
public:
    void OnCreate() override;

protected:
    void OnOpened() override;

private:
    void ShowList(int tab);

    TabRow tabs;
    WeakRef<GuildRows> rows;
    WeakRef<Label> top_info_txt;
    WeakRef<Label> forward_txt;
};
