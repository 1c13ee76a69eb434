#include "guild/raid/GuildRaidRankPopupCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"

COMPONENT(GuildRaidRankPopupCtr);

static bool IsOwnTotal(const Model::p_guild_raid_attack_all& member) {
    return member.player_uid == Data().p_account->player_uid;
}

void GuildRaidRankPopupCtr::OnCreate() {
    RaidPopup::OnCreate();
    Bind(labelInfo, "Popup/Info");
    Bind(rankObj, "Popup/Rank");
    Bind(rankObjList, "Popup/Rank/ScrollView");
    Bind(rank_none_obj, "Popup/Rank/None");
    Bind(my_info_ctr, "Popup/Rank/Own/Row");
    Bind(my_info_none_obj, "Popup/Rank/Own/None");
    Bind(my_title_txt, "Popup/Rank/Own/Title");
    Bind(my_percentage_txt, "Popup/Rank/Own/Percentage");
    Bind(beforeObj, "Popup/Before");
    Bind(beforeTitleObj, "Popup/Before/Title");
    Bind(beforeUnitObj, "Popup/Before/Podium/Places");
    Bind(beforeNoneObj, "Popup/Before/None");
    tabs.Bind(*this,
              {"Popup/MenuTap/Guild", "Popup/MenuTap/Inner", "Popup/MenuTap/Before", "Popup/MenuTap/User"},
              TabRow::raidLook, {this, &GuildRaidRankPopupCtr::ShowList});
}

void GuildRaidRankPopupCtr::OnOpened() {
    tabs.Select(GuildTab);
    ShowList(GuildTab);
}

void GuildRaidRankPopupCtr::ShowList(int tab) {
    rankObj->SetActive(tab != LastSeasonTab);
    beforeObj->SetActive(tab == LastSeasonTab);
    switch (Tab(tab)) {
    case GuildTab:
        return ShowGuilds();
    case MemberTab:
        return ShowMembers();
    case LastSeasonTab:
        return ShowLastSeason();
    case PlayerTab:
        return ShowPlayers();
    }
}

void GuildRaidRankPopupCtr::ShowGuilds() {
    const auto& guilds = Data().guild_ranking_list;
    const auto rows = ShowRows(guilds.size(), "GUILD_RAID_RANKING_INFO");
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->Init(*guilds[i]);

    const auto own = FindFirst(guilds, [](const Model::b_guild_raid_ranking& each) {
        return Data().Guild && each.guild_uid == Data().Guild->guild_uid;
    });
    if (!own) return ShowOwnRank("MY_GUILD", {});
    my_info_ctr->Init(*own);
    ShowOwnRank("MY_GUILD", Num::PercentOf(own->rank, Data().guild_total_count));
}

void GuildRaidRankPopupCtr::ShowMembers() {
    auto members = Data().p_guild_raid_attack_all_list;
    Model::SortByDamage(members);
    const auto rows = ShowRows(members.size(), "GUILD_RAID_RANKIG_INFO_MESSAGE");
    std::optional<float> percent;
    for (size_t i = 0; i < rows.size(); ++i) {
        rows[i]->Init(int(i) + 1, *members[i]);
        if (!IsOwnTotal(*members[i])) continue;
        my_info_ctr->Init(int(i) + 1, *members[i]);
        percent = Num::PercentOf(int(i), int(members.size()));
    }
    ShowOwnRank("FROGSHOP_MY_RANKING", percent);
}

void GuildRaidRankPopupCtr::ShowLastSeason() {
    const auto& guilds = Data().before_guild_ranking_list;
    labelInfo->SetText("");
    beforeTitleObj->SetActive(!guilds.empty());
    beforeUnitObj->Parent()->SetActive(!guilds.empty());
    beforeNoneObj->SetActive(guilds.empty());
    for (size_t i = 0; i < size_t(beforeUnitObj->ChildCount()); ++i) {
        Object& winner = *beforeUnitObj->Child(int(i));
        winner.SetActive(i < guilds.size());
        if (!winner.Active()) continue;
        winner.Find("Icon")->Get<Portrait>()->Show(guilds[i]->char_icon, guilds[i]->gender);
        winner.Find("Name")->Get<Label>()->SetText(guilds[i]->guild_name);
    }
}

void GuildRaidRankPopupCtr::ShowPlayers() {
    const auto& players = Data().guild_raid_ranking_user_list;
    const auto rows = ShowRows(players.size(), "GUILD_RAID_RANKING_INFO_USER");
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->Init(players[i]);

    const auto own = Data().guild_raid_ranking_user;
    const bool hasFought = bool(FindFirst(Data().p_guild_raid_attack_all_list, IsOwnTotal));
    if (!own || !hasFought) return ShowOwnRank("FROGSHOP_MY_RANKING", {});
    my_info_ctr->Init(own);
    ShowOwnRank("FROGSHOP_MY_RANKING", Num::PercentOf(own->rank - 1, Data().guild_raid_user_total_count));
}

std::vector<WeakRef<StageRankingItemCtr>> GuildRaidRankPopupCtr::ShowRows(size_t count,
                                                                          std::string_view infoKey) {
    labelInfo->SetText(Message::GetMessage(infoKey));
    rank_none_obj->SetActive(count == 0);
    rankObjList->Reset();
    return rankObjList->Show<StageRankingItemCtr>(count);
}

void GuildRaidRankPopupCtr::ShowOwnRank(std::string_view titleKey, std::optional<float> percent) {
    my_info_ctr->object().SetActive(percent.has_value());
    my_info_none_obj->SetActive(!percent);
    my_title_txt->SetText(Message::GetMessage(titleKey));
    my_percentage_txt->SetText(
        Message::GetMessage("ARENA_RANKING_RATE", {percent ? Num::Text(*percent) : "-"}));
}
