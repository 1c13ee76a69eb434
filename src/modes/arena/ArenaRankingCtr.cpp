/*
 * Lists the highest players of one tier from the ranking's own data, below the player's standing.
 * Open refreshes the standing and the list; a click on a tab changes the tier and refills the list
 * from what is already loaded, without a request.
 */
#include "modes/arena/ArenaRankingCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "modes/arena/ArenaList.h"

COMPONENT(PF_ArenaRankingCtr);
COMPONENT(ArenaRankingCtr);

void PF_ArenaRankingCtr::init(const RankedPlayer& player) {
    Show(*player.account);
    ShowRank(player.rank->ranking);
    Find<Label>("Tier/Label")->SetText(Message::GetMessage("TIER3", {std::to_string(player.rank->tier)}));
}

void ArenaRankingCtr::OnCreate() {
    constexpr TabRow::Look look{0xffffff, 0x878a93, 0x000000, 0x15161e};
    Bind(standing, "UserInfo");
    Bind(table, "ScrollView/Table");
    tabs.Bind(*this, {"Button/ButtonTier1", "Button/ButtonTier2", "Button/ButtonTier3"}, look,
              {this, &ArenaRankingCtr::TabClick}, SoundManager::Silent);
}

void ArenaRankingCtr::Open() {
    ScreenCtr::Open();
    standing->PlayerInfoUpdaet("TIER2");
    // Tiers count from 1 and tabs from 0, so tier 3 marks tab 2. The tier chosen before is kept.
    tabs.Select(tier - 1);
    RankingListUpdate();
}

void ArenaRankingCtr::TabClick(int tab) {
    tier = tab + 1;
    RankingListUpdate();
}

void ArenaRankingCtr::RankingListUpdate() {
    auto players = RankedPlayers(Data().p_arenaranking_raking_list, Data().p_arenaranking_account_list);
    // RankedPlayers has sorted the players, and erasing keeps that order.
    std::erase_if(players, [this](const RankedPlayer& each) {
        return each.rank->tier != tier || each.rank->ranking > arenaRanksListed;
    });
    FillList<PF_ArenaRankingCtr>(*table, players);
}
