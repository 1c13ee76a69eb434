#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "growth/Prices.h"

/// 0 before the player has learned it.
int SkillLevel(const Model::r_orvan_skill& skill);
/// Of two conditions, that of the level alone decides.
bool IsSkillOpen(const Model::r_orvan_skill& skill, const Model::p_orvan& orvan);

/// What so many levels add to the skill's stat, in millionths.
BigInteger SkillEffect(const Model::r_orvan_skill& skill, int levels);
/// With its suffix. At level 0, what the first level will bring.
std::string SkillEffectText(const Model::r_orvan_skill& skill, int level);
/// What buying so many levels brings: "15%(+10)".
std::string SkillGainText(const Model::r_orvan_skill& skill, int level, int levels);

/// Fills DataManager's p_orvan_skill_option_list anew, by all skills as they are now.
void SkillOptionCal();

/// What the levels ahead of one skill cost. The discount lowers the price that they grow from, and then each
/// of them once more. Rows ask at every kill, so what has been reckoned is kept.
class SkillPrices {
public:
    struct Offer {
        int levels;
        BigInteger price;
    };

    /// Begins anew when level or discount differ from before.
    void Set(const Model::r_orvan_skill& skill, int level, const Num::Percent& discount);
    /// As many levels as the balance pays for, `most` at most, and one even if it pays for none.
    Offer Best(const BigInteger& balance, int most);

private:
    const BigInteger& Total(int levels);

    int level_ = -1;
    Num::Percent discount_{0};
    LevelValues prices_;             // from that of the present level on, or of learning; lowered once
    std::vector<BigInteger> totals_; // of no level, of one, of two...
};
