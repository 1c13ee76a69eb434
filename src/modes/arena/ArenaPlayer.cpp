/*
 * Joins the arena's ranks with their accounts, and shows a player in a row, a card or the own
 * standing. RankedPlayers gives the sorted list that the tabs then cut down to what they need.
 * ArenaPlayer looks up its parts once in OnCreate; Show fills in the person and ShowRank the
 * badge, apart from each other because a card can do without a rank. ArenaStanding passes the
 * player's current data through the same two methods.
 */
#include "modes/arena/ArenaPlayer.h"

#include "battle/HeroStats.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"

COMPONENT(ArenaPlayer);
COMPONENT(ArenaStanding);

static constexpr int medals = 3;

std::vector<RankedPlayer> RankedPlayers(const Model::List<Model::p_arena_ranking>& ranks,
                                        const Model::List<Model::p_account_arena>& accounts) {
    std::vector<RankedPlayer> players;
    for (const auto& rank : ranks)
        if (const auto account = RowOfPlayer(accounts, rank->player_uid)) players.push_back({rank, account});
    // Stable, so that players of equal rank keep their order from the reply.
    std::ranges::stable_sort(players, {}, [](const RankedPlayer& each) { return each.rank->ranking; });
    return players;
}

std::string RankText(int ranking, int allRanking) {
    // Of 10000 players, rank 5 is 0.05 percent and shows as the number 5, rank 50 shows 0.5
    // percent with two decimals, and rank 300 shows 3 percent with none. An unknown total gives 0
    // and so the number itself.
    const float share = allRanking > 0 ? Num::PercentOf(ranking, allRanking) : 0;
    if (double(share) < 0.1) return Message::GetMessage("ARENA_RANKING", {std::to_string(ranking)});
    return Message::GetMessage("ARENA_RANKING_RATE", {Num::Fixed(share, share > 1 ? 0 : 2)});
}

std::string MedalSprite(int ranking) {
    return ranking >= 1 && ranking <= medals ? "rank" + std::to_string(ranking) + "_icon" : "rank_basic";
}

void ArenaPlayer::OnCreate() {
    // Parts found this way may be missing and are checked before Show uses them; the name and the
    // level are used unchecked.
    profile = Find<Portrait>("Profile");
    Bind(labelName, "LabelName");
    Bind(labelLevel, "Level/Label");
    labelGuild = Find<Label>("LabelGuild");
    labelAttackPower = Find<Label>("AttackPower/Label");
    spriteRank = Find<Sprite>("Rank/Sprite");
    labelRank = Find<Label>("Rank/Label");
}

void ArenaPlayer::Show(const Model::p_account_arena& account) {
    if (profile) profile->Show(account.char_icon, account.gender);
    labelName->SetText(account.nickname);
    labelLevel->SetText("LV." + std::to_string(account.player_level));
    if (labelGuild)
        labelGuild->SetText(account.guild_name.empty() ? Message::GetMessage("INDEPENDENT")
                                                       : account.guild_name);
    // The power arrives as text, and text that is no number shows as 0.
    if (labelAttackPower)
        labelAttackPower->SetText(Num::MarkNum(BigInteger::Parse(account.attack_power).value_or(0)));
}

void ArenaPlayer::ShowRank(int ranking) {
    constexpr float medalHeight = 5;
    const bool hasMedal = ranking <= medals;
    spriteRank->SetSprite(MedalSprite(ranking));
    // The plain badge sits higher than a medal: at 5 + 25 = 30 in a row, and at 5 + 30 = 35 in the
    // own standing.
    spriteRank->object().SetPosition({0, hasMedal ? medalHeight : medalHeight + badgeOffsetY});
    labelRank->SetText(std::to_string(ranking));
    // A medal already tells its rank, so only the plain badge needs the number.
    labelRank->object().SetActive(!hasMedal);
}

void ArenaStanding::PlayerInfoUpdaet(std::string_view tierKey) {
    const DataManager& data = Data();
    // Built from the player's live data, so the standing shows even when the arena's lists lack
    // the player. Without a guild the name stays empty, which Show turns into the text for
    // independent players.
    Model::p_account_arena own;
    own.nickname = data.p_account->nickname;
    own.player_level = data.p_account->player_level;
    own.guild_name = data.Guild ? data.Guild->guild_name : "";
    own.attack_power = AttackPower().Text();
    Show(own);
    // Show has just set a portrait from a record without an icon, so the own one must follow it.
    profile->ShowOwn();

    const auto rank = RowOfPlayer(data.p_arena_ranking_list, data.p_account->player_uid);
    // Both parts are switched either way, so a rank from an earlier opening doesn't linger.
    for (const char* part : {"Rank", "ArenaRank"}) Find(part)->SetActive(bool(rank));
    if (!rank) return;
    ShowRank(rank->ranking);
    Find<Label>("ArenaRank/LabelPointRank")->SetText(RankText(rank->ranking, data.arenaAllRanking));
    Find<Label>("ArenaRank/Tier/Label")->SetText(Message::GetMessage(tierKey, {std::to_string(rank->tier)}));
}
