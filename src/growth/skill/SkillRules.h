#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "growth/Prices.h"

/// The player's level of a skill; 0 before it is learned.
int SkillLevel(const Model::r_orvan_skill& skill);
/// Whether the hero may learn the skill. If it needs both a level and an enhancement, only the level counts.
bool IsSkillOpen(const Model::r_orvan_skill& skill, const Model::p_orvan& orvan);

/// What this many levels add to the skill's stat, in millionths.
BigInteger SkillEffect(const Model::r_orvan_skill& skill, int levels);
/// The skill's effect at a level, such as "15%". At level 0, what the first level will bring.
std::string SkillEffectText(const Model::r_orvan_skill& skill, int level);
/// What buying `levels` more levels brings: "15%(+10)".
std::string SkillGainText(const Model::r_orvan_skill& skill, int level, int levels);

/// Computes DataManager's p_orvan_skill_option_list again, from the present skill levels.
void SkillOptionCal();

/// The prices of a skill's next levels; level 1 comes with learning it. The discount lowers the price that
/// they grow from, and then each of them once more, except that of learning.
class SkillPrices {
public:
    struct Offer {
        int levels;
        BigInteger price;
    };

    /// `level` is the player's; 0 before the skill is learned. Costs nothing if neither has changed.
    void Set(const Model::r_orvan_skill& skill, int level, const Num::Percent& discount);
    /// As many levels as the balance pays for, `max` at most, and one even if it pays for none.
    Offer Best(const BigInteger& balance, int max);

private:
    int level_ = -1;
    Num::Percent discount_{0};
    BigInteger learning_; // 0 once the skill is learned
    LevelPrices later_;   // of the levels after that
};
