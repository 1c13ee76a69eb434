#pragma once

#include "core/model/Model.h"

#include <string>

// Replies replace the player's records of equipment and remodelings: look them up each time.

inline constexpr int equipEffectCount = 3;
inline constexpr int equipFirstRarity = 3; // each limit break adds one
inline constexpr int equipLastRarity = 9;

/// The player's record of a piece of equipment; none if it isn't owned.
std::shared_ptr<Model::p_equip> OwnedEquip(int equip_id);
/// The equipment that is selected at the start: the one with the lowest id.
std::shared_ptr<Model::r_equip> FirstEquip();
/// The name of a rarity, from "SR" to "SSS"; empty for an unknown one.
std::string EquipRarityName(int rare);

// ---- effects

/// One of the three effects of a piece of equipment.
struct EquipEffect {
    std::shared_ptr<Model::r_equip> equip;
    int slot = 0;

    State::OPTION Option() const { return equip->equip_effect[slot]; }
    /// The effect's level; 0 without the equipment.
    int Level() const;
    /// What the effect adds to its stat at a level, in millionths.
    BigInteger Value(int level) const;
    /// What the effect adds to its stat at a level, as shown to the player but without its unit.
    std::string ValueText(int level) const;
    /// The value that the player sees before buying the equipment.
    std::string PreviewText() const;
    float CoolTime(int level) const;
    /// The price of raising the effect from this level to the next.
    BigInteger Price(int level) const;

    enum Limit { NoLimit, UntilLimitBreak, AtMaximum };
    /// What keeps the owner from raising the effect.
    Limit LimitOf(const Model::p_equip& own) const;
};

/// Fills DataManager's p_equip_skill_option_list anew.
void EquipSkillOptionCal();

// ---- limit breaks

/// The next limit break; none when all are done.
std::shared_ptr<Model::r_equip_limitbreak> NextLimitBreakOf(const Model::p_equip& own);

// ---- remodelings

/// The level of a remodeling; 0 for one that isn't bought.
int RemodelingLevelOf(const Model::r_equip_remodeling& remodeling);
/// What a remodeling adds to its stat at a level, in whole points, not in millionths.
int RemodelingValue(const Model::r_equip_remodeling& remodeling, int level);
/// The price of raising a remodeling from this level to the next.
BigInteger RemodelingPrice(const Model::r_equip_remodeling& remodeling, int level);
/// Fills DataManager's p_equip_remodeling_option_list anew.
void RemodelingOptionCal();
