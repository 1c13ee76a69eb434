/*
 * Fills the arena's opponents tab with the player's standing, a countdown to the season's end and
 * the players ranked nearby. Opening the tab leads to init, which draws all of it from Data(); the
 * end of the countdown loads the arena's data first and then does the same. A row's button posts
 * an event with its account, and the battle popup opens on that.
 */
#include "modes/arena/ArenaBattleCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "modes/arena/ArenaList.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(PF_ArenaCtr);
COMPONENT(ArenaBattleCtr);

void PF_ArenaCtr::OnCreate() {
    ArenaPlayer::OnCreate();
    BindClickWithSound(this, "ButtonBattle", &PF_ArenaCtr::BattleInfoOpen);
}

void PF_ArenaCtr::init(const RankedPlayer& opponent) {
    // Kept for the button, whose event has to carry the account.
    p_account = opponent.account;
    Show(*p_account);
    ShowRank(opponent.rank->ranking);
}

void PF_ArenaCtr::BattleInfoOpen() { Post(ARENA_BATTLE_POPUP_OPEN, this, {p_account}); }

void ArenaBattleCtr::OnCreate() {
    Bind(standing, "UserInfo");
    Bind(seasonEnd, "ArenaSeasonEndBG/LabelSeasonEnd");
    Bind(table, "ArenaList/ScrollView/Table");
    BindClick(this, "ArenaList/SpriteInfo", &ArenaBattleCtr::ClickInfo);
}

void ArenaBattleCtr::Open() {
    ScreenCtr::Open();
    init();
}

void ArenaBattleCtr::init() {
    standing->PlayerInfoUpdaet("TIER");
    SeasonInfoUpdateTime();
    PlayerListUpdate();
}

void ArenaBattleCtr::SeasonInfoUpdateTime() {
    const auto season = Data().b_arena_season;
    // Without a season there is no time to count down to, but the rest of the tab still fills.
    if (!season) return;
    const auto text = [season](TimeSpan left) {
        return Message::GetMessage("ARENA_SEASON_EXPLAIN", {std::to_string(season->season), HoursText(left)});
    };
    seasonEnd->RunBeyond(season->close_time, {this, &ArenaBattleCtr::OnSeasonOver}, text);
}

void ArenaBattleCtr::OnSeasonOver() { DataUpdateManager::Ins().GetArenaData({this, &ArenaBattleCtr::init}); }

void ArenaBattleCtr::PlayerListUpdate() {
    const DataManager& data = Data();
    const auto own = RowOfPlayer(data.p_arena_ranking_list, data.p_account->player_uid);
    auto opponents = RankedPlayers(data.p_arena_ranking_list, data.p_arena_account_list);
    // Both limits are included: with own rank 10, three above and two below, ranks 7 to 12 stay,
    // less the player's own. A player without a rank gets no opponents, and that test comes first
    // because the others read the own rank.
    std::erase_if(opponents, [&](const RankedPlayer& each) {
        const int ranking = each.rank->ranking;
        return !own || each.rank == own || ranking < own->ranking - opponentsAbove ||
               ranking > own->ranking + opponentsBelow;
    });
    FillList<PF_ArenaCtr>(*table, opponents);
}

void ArenaBattleCtr::ClickInfo() { Post(ARENA_REWARD_INFO, this); }
