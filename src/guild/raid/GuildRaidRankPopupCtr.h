#pragma once

#include "guild/GuildRows.h"
#include "guild/raid/RaidPopups.h"
#include "shell/widgets/StageRankingItemCtr.h"
#include "shell/widgets/TabRow.h"

#include <optional>

/// The rankings of guilds, members and players as last loaded, and the winners of the last season.
class GuildRaidRankPopupCtr : public RaidPopup {
public:
    void OnCreate() override;

protected:
    void OnOpened() override;

private:
    enum Tab { GuildTab, MemberTab, LastSeasonTab, PlayerTab };

    void ShowList(int tab);
    void ShowGuilds();
    void ShowMembers();
    void ShowLastSeason();
    void ShowPlayers();
    std::vector<WeakRef<StageRankingItemCtr>> ShowRows(size_t count, std::string_view infoKey);
    /// Shows the rank of the player or the player's guild. `percent`: how many of all are ranked above it,
    /// for guilds with itself included; none without a rank.
    void ShowOwnRank(std::string_view titleKey, std::optional<float> percent);

    TabRow tabs;
    WeakRef<Label> labelInfo;
    WeakRef<Object> rankObj;
    WeakRef<GuildRows> rankObjList;
    WeakRef<Object> rank_none_obj;
    WeakRef<StageRankingItemCtr> my_info_ctr;
    WeakRef<Object> my_info_none_obj;
    WeakRef<Label> my_title_txt;
    WeakRef<Label> my_percentage_txt;
    WeakRef<Object> beforeObj;
    WeakRef<Object> beforeTitleObj;
    WeakRef<Object> beforeUnitObj; // its children are the winners, the first rank first
    WeakRef<Object> beforeNoneObj;
};
