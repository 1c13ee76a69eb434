#include "guild/members/GuildSortPopupCtr.h"

#include "engine/Preferences.h"
#include "guild/GuildCtr.h"
#include "guild/members/GuildMemberPopupCtr.h"

#include <algorithm>

COMPONENT(GuildSortPopupCtr);

static int StoredSort() { return Preferences::GetInt("GUILD_SORT", GuildSortPopupCtr::ROLE); }
static int StoredOrder() { return Preferences::GetInt("GUILD_ORDER", GuildSortPopupCtr::ASCENDING); }

static int SortKey(const Model::p_guild_member& member, int sort) {
    if (sort == GuildSortPopupCtr::RANK) return member.memberAccount ? member.memberAccount->player_level : 0;
    return sort == GuildSortPopupCtr::FLAG ? member.get_flag_count : int(member.tier);
}

Model::List<Model::p_guild_member> SortGuildMemeberList() {
    const int sort = StoredSort(), sign = StoredOrder() == GuildSortPopupCtr::ASCENDING ? 1 : -1;
    auto members = Data().p_guild_member_list;
    std::ranges::stable_sort(members, {}, [=](const auto& member) { return sign * SortKey(*member, sort); });
    return members;
}

void GuildSortPopupCtr::OnCreate() {
    GuildPopup::OnCreate();
    const std::string sort = "Panel/Main/SortBy/Buttons/", order = "Panel/Main/OrderBy/Buttons/";
    sortButtons.Bind(*this, {sort + "RoleButton", sort + "RankButton", sort + "FlagButton"}, TabRow::listLook,
                     {this, &GuildSortPopupCtr::ClickSortByButton}, SoundManager::Silent);
    orderButtons.Bind(*this, {order + "AscendingButton", order + "DecendingButton"}, TabRow::listLook,
                      {this, &GuildSortPopupCtr::ClickOrderByButton}, SoundManager::Silent);
    BindClick(this, "Panel/Main/ConfirmButton", &GuildSortPopupCtr::ClickConfirmButton);
}

void GuildSortPopupCtr::Open() {
    sortState = StoredSort();
    orderState = StoredOrder();
    sortButtons.Select(sortState - ROLE);
    orderButtons.Select(orderState - ASCENDING);
    GuildPopup::Open();
}

/// Plays the click only if the choice changes.
void GuildSortPopupCtr::Choose(int& state, int tapped) {
    if (std::exchange(state, tapped) != tapped) SoundManager::Click();
}

void GuildSortPopupCtr::ClickConfirmButton(Object* button) {
    Preferences::SetInt("GUILD_SORT", sortState);
    Preferences::SetInt("GUILD_ORDER", orderState);
    ClickClose(button);
    GuildUi().guildMemberPopupCtr->Open(false);
}
