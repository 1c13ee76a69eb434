#pragma once

#include "core/model/Model.h"

#include <string>

// Replies replace the player's records of equipment and remodelings: look them up each time.

inline constexpr int equipEffectCount = 3;
inline constexpr int equipFirstRarity = 3; // each limit break adds one
inline constexpr int equipLastRarity = 9;

/// None for what the player doesn't own.
std::shared_ptr<Model::p_equip> OwnEquip(int equip_id);
/// The one that is selected at the start: that of the lowest number.
std::shared_ptr<Model::r_equip> FirstEquip();
/// "SR" to "SSS"; empty for another rarity.
std::string EquipRarityName(int rare);

// ---- effects

/// One of the three effects of a piece of equipment.
struct EquipEffect {
    std::shared_ptr<Model::r_equip> equip;
    int slot = 0;

    State::OPTION Option() const { return equip->equip_effect[slot]; }
    /// 0 without the equipment.
    int Level() const;
    /// What it adds to its stat at a level, in millionths,
    BigInteger Value(int level) const;
    /// and as the player reads it, without its unit.
    std::string ValueText(int level) const;
    /// What is promised before the purchase.
    std::string PreviewText() const;
    float CoolTime(int level) const;
    /// Of the level after this one.
    BigInteger Price(int level) const;

    enum Limit { Free, UntilLimitBreak, AtMaximum };
    /// What keeps the owner from raising it.
    Limit LimitOf(const Model::p_equip& own) const;
};

/// Fills DataManager's p_equip_skill_option_list anew.
void EquipSkillOptionCal();

// ---- limit breaks

/// None when all are done.
std::shared_ptr<Model::r_equip_limitbreak> NextLimitBreakOf(const Model::p_equip& own);

// ---- remodelings

/// 0 for one that isn't bought.
int RemodelingLevelOf(const Model::r_equip_remodeling& remodeling);
/// In whole points.
int RemodelingValue(const Model::r_equip_remodeling& remodeling, int level);
/// Of the level after this one.
BigInteger RemodelingPrice(const Model::r_equip_remodeling& remodeling, int level);
/// Fills DataManager's p_equip_remodeling_option_list anew.
void RemodelingOptionCal();
