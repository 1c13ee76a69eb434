#pragma once

#include "guild/GuildRows.h"
#include "guild/raid/RaidPopups.h"
#include "shell/widgets/StageRankingItemCtr.h"
#include "shell/widgets/TabRow.h"

#include <optional>

/// Where guilds, members and players stood when the lobby was loaded, and who won the last season.
class GuildRaidRankPopupCtr : public RaidPopup {
public:
    void OnCreate() override;

protected:
    void Shown() override;

private:
    enum Tab { GuildTab, MemberTab, LastSeasonTab, PlayerTab };

    void ShowList(int tab);
    void ShowGuilds();
    void ShowMembers();
    void ShowLastSeason();
    void ShowPlayers();
    std::vector<Ref<StageRankingItemCtr>> ShowRows(size_t count, std::string_view infoKey);
    /// Shows the place of the player or the player's guild. `percent`: how many of all are ranked above it,
    /// for guilds with itself included; none without a place.
    void ShowOwnPlace(std::string_view titleKey, std::optional<float> percent);

    TabRow tabs;
    Ref<Label> labelInfo;
    Ref<Object> rankObj;
    Ref<GuildRows> rankObjList;
    Ref<Object> rank_none_obj;
    Ref<StageRankingItemCtr> my_info_ctr;
    Ref<Object> my_info_none_obj;
    Ref<Label> my_title_txt;
    Ref<Label> my_percentage_txt;
    Ref<Object> beforeObj;
    Ref<Object> beforeTitleObj;
    Ref<Object> beforeUnitObj; // its children are the places, the first one first
    Ref<Object> beforeNoneObj;
};
