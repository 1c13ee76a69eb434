#pragma once

#include "core/model/Model.h"
#include "engine/ui/Label.h"
#include "shell/widgets/Portrait.h"

/// The row of a player in one of the arena's lists; none when the reply lacks it.
template <class Record> std::shared_ptr<Record> RowOfPlayer(const Model::List<Record>& rows, int player_uid) {
    const auto found = std::ranges::find(rows, player_uid, &Record::player_uid);
    return found == rows.end() ? nullptr : *found;
}

/// A place in the ranking with the player who holds it.
struct RankedPlayer {
    std::shared_ptr<Model::p_arena_ranking> place;
    std::shared_ptr<Model::p_account_arena> account;
};
/// The places with their players, the best first. Places without an account are left out.
std::vector<RankedPlayer> RankedPlayers(const Model::List<Model::p_arena_ranking>& places,
                                        const Model::List<Model::p_account_arena>& accounts);

/// How high a place is among all: as a percentage, or as the place itself within the best 0.1 percent.
std::string ShareText(int ranking, int allRanking);
/// The medal for one of the first three places, the plain badge for any other.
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
    float badgeRise = 25; // how much higher the plain badge stands than a medal
};

/// The player's own standing, above the opponents and above the ranking.
class ArenaStanding : public ArenaPlayer {
public:
    ArenaStanding() { badgeRise = 30; }
    void PlayerInfoUpdaet(std::string_view tierKey);
};
