#pragma once

#include "core/model/PlayerGear.h"
#include "core/model/ReferenceGear.h"
#include "core/model/ReferenceGrowth.h"
#include "gear/LevelOffers.h"

#include <array>

// ---- pieces and their sets

/// The player's record of a piece; none if it isn't owned.
/// Summons replace these records: look it up each time.
std::shared_ptr<Model::p_ancient_equip> OwnedPiece(int ancient_equip_id);
/// Throws for a number that names no set.
std::shared_ptr<Model::r_ancient_equip_set> AncientSet(int set_id);
/// The pieces of a set in the order of their numbers.
Model::List<Model::r_ancient_equip> PiecesOfSet(int set_id);
/// The levels of the owned pieces of a set, the highest first.
std::vector<int> LevelsOfSet(int set_id);
/// The mean of the first `count` levels, rounded down.
int MeanLevel(const std::vector<int>& levels, int count);

/// One of the three effects of a set, for players who own at least `pieces` pieces of it. Its value is
/// `glowth` times the mean level of their best `pieces` pieces.
struct AncientSetEffect {
    State::OPTION option;
    int pieces;
    float glowth;
};
std::array<AncientSetEffect, 3> AncientSetEffects(const Model::r_ancient_equip_set& set);
std::string AncientSetEffectText(const AncientSetEffect& effect, int meanLevel);

// ---- the ancient power, to which every level of every piece adds

struct AncientPower {
    int exp = 0;
    int level = 0;
    int base = 0; // the exp at which this level began
    int goal = 0; // the exp at which the next level begins
    bool isMax = false;

    float Progress() const { return isMax ? 1 : float(exp - base) / float(goal - base); }
};
AncientPower CurrentAncientPower();

struct PowerEffect {
    State::OPTION option;
    int need_level;
    int basic_value;
    float glowth;

    /// The value at a level of the ancient power. Valid only from `need_level` on.
    float ValueAt(int level) const { return float(level - need_level) * glowth + float(basic_value); }
};
std::array<PowerEffect, 5> PowerEffects();
std::string PowerEffectText(const PowerEffect& effect, int level);

/// Fills DataManager's p_ancient_equip_set_option_list and p_ancient_power_option_list anew.
void AncientOptionCal();

// ---- level-up

/// As many levels of the batch as the copies, the balance and the highest level allow, one at least.
LevelOffer AncientOffer(const Model::r_ancient_equip& piece, const Model::p_ancient_equip& own,
                        LevelUpType type, int batch, const BigInteger& balance);
