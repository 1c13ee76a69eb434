/*
 * Turns a skill's table row and the player's level into effects, texts and prices. Effects grow in
 * proportion to the level and stay big integers until they are written as text. SkillOptionCal
 * gathers those of the learned skills for the player's stats. SkillPrices keeps state: Set has to
 * run before Best, which answers from the prices stored there.
 */
#include "growth/skill/SkillRules.h"

#include "core/state/DataManager.h"
#include "core/state/OptionSums.h"
#include "core/state/OptionText.h"

int SkillLevel(const Model::r_orvan_skill& skill) {
    const auto learned = Data().p_orvan_skill_list.Find(skill.skill_id);
    return learned ? learned->skill_level : 0;
}

bool IsSkillOpen(const Model::r_orvan_skill& skill, const Model::p_orvan& orvan) {
    return skill.need_level > 0 ? orvan.orvan_level >= skill.need_level
                                : orvan.orvan_enhance >= skill.need_enhance;
}

// ---- what a skill brings

BigInteger SkillEffect(const Model::r_orvan_skill& skill, int levels) {
    // Scaling comes before multiplying, so fractions aren't lost: 1.5 at 10 levels is 1,500,000 *
    // 10 = 15,000,000, which stands for 15.
    return Num::OptionValueConversionBigInt_Multiply(skill.skill_effect_value) * levels;
}

std::string SkillEffectText(const Model::r_orvan_skill& skill, int level) {
    const std::string suffix = OptionSuffix(skill.skill_effect);
    const BigInteger effect = SkillEffect(skill, level);
    if (const BigInteger whole = Num::OptionValueConversionBigInt(effect); whole >= 1)
        return Num::MarkNum(whole) + suffix;
    // Reached by effects below 1, which need decimals, and by level 0, where the effect is 0 and
    // the table's value for one level stands in.
    const float value = level > 0 ? Num::OptionValueConversionFloat(effect) : skill.skill_effect_value;
    return (Common::isOptionFloatMark(skill.skill_effect) ? Num::Fixed(value, 2) : Num::Text(value)) + suffix;
}

std::string SkillGainText(const Model::r_orvan_skill& skill, int level, int levels) {
    const bool leavesOutFirst = level == 0 && levels > 1; // the row shows its effect already
    // Buying 10 levels from level 0 shows the gain of 9, yet still ends in "(+10)". Buying just
    // the first level shows its full effect.
    const BigInteger gain = SkillEffect(skill, levels - leavesOutFirst);
    return OptionNumber(gain) + OptionSuffix(skill.skill_effect) + "(+" + std::to_string(levels) + ")";
}

// Must run again after a level has changed. The list is built aside and replaced whole; two skills
// with the same stat leave two entries, and unlearned ones leave none.
void SkillOptionCal() {
    Model::List<Model::p_option> all;
    for (const auto& skill : Data().r_orvan_skill_list) {
        const int level = SkillLevel(*skill);
        if (level > 0) all.push_back(Common::Contribution(skill->skill_effect, SkillEffect(*skill, level)));
    }
    Data().p_orvan_skill_option_list = std::move(all);
}

// ---- what it costs

void SkillPrices::Set(const Model::r_orvan_skill& skill, int level, const Num::Percent& discount) {
    // The skill itself isn't compared, so one SkillPrices must stay with one skill. The initial
    // level of -1 makes the first call compute.
    if (level == level_ && discount.raise == discount_.raise) return;
    level_ = level;
    discount_ = discount;
    const BigInteger first = Num::FromDigits(skill.cost, skill.cost_mark);
    // The price that the next levels grow from: at level 3 the cost has grown twice, and later_
    // starts one step further, with level 4.
    const BigInteger present = Num::ReduceValue(Grown(first, skill.cost_glowth, level - 1), discount);
    learning_ = level == 0 ? present : 0;
    // For an unlearned skill these prices start at level 2, since learning brings level 1.
    later_.Set(Num::MultiplyRound(present, skill.cost_glowth), skill.cost_glowth, discount);
}

SkillPrices::Offer SkillPrices::Best(const BigInteger& balance, int max) {
    if (level_ > 0) {
        const int levels = std::max(later_.PayableLevels(balance, max), 1);
        return {levels, later_.Total(levels)};
    }
    // Learning is paid first and uses up one of the levels. With a maximum of 10, up to 9 more
    // come from the rest; if that pays for 4, the offer is 5.
    const int afterLearning = later_.PayableLevels(balance - learning_, max - 1);
    return {1 + afterLearning, learning_ + later_.Total(afterLearning)};
}
