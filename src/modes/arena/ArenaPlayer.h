#pragma once

#include "core/Lookup.h"
#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "shell/widgets/Portrait.h"

/// The row of a player in one of the arena's lists; none when the reply lacks it.
template <class Record> std::shared_ptr<Record> RowOfPlayer(const Model::List<Record>& rows, int player_uid) {
    return FindFirst(rows, &Record::player_uid, player_uid);
}

/// A player's row in the ranking, and the account.
struct RankedPlayer {
    std::shared_ptr<Model::p_arena_ranking> rank;
    std::shared_ptr<Model::p_account_arena> account;
};
/// The ranks with their players, the best first. Ranks without an account are left out.
std::vector<RankedPlayer> RankedPlayers(const Model::List<Model::p_arena_ranking>& ranks,
                                        const Model::List<Model::p_account_arena>& accounts);

/// A rank as a percentage of all, or as the number itself within the best 0.1 percent.
std::string RankText(int ranking, int allRanking);
/// The medal for one of the first three ranks, the plain badge for any other.
std::string MedalSprite(int ranking);

/// Shows a player of the arena. Of "Profile", "LabelName", "Level/Label", "LabelGuild", "AttackPower/Label"
/// and "Rank", this fills those that the object has.
class ArenaPlayer : public Component {
public:
    void OnCreate() override;
    void Show(const Model::p_account_arena& account);
    void ShowRank(int ranking);

protected:
    WeakRef<Portrait> profile;
    WeakRef<Label> labelName;
    WeakRef<Label> labelLevel;
    WeakRef<Label> labelGuild;
    WeakRef<Label> labelAttackPower;
    WeakRef<Sprite> spriteRank;
    WeakRef<Label> labelRank;
    float badgeOffsetY = 25; // from a medal's position to that of the plain badge
};

/// The player's own standing, above the opponents and above the ranking.
class ArenaStanding : public ArenaPlayer {
public:
    ArenaStanding() { badgeOffsetY = 30; }
    void PlayerInfoUpdaet(std::string_view tierKey);
};
