/*
 * Turns a player's saved records into the numbers and the figure of a duelist. Strength starts
 * from the hero's level and the arena rate, then passes through the options in a fixed order:
 * attack first, then the critical hit built on it, then the full blow built on that. BasicStatCal
 * writes the normal numbers, and AnimaRiseOptionCal raises them in place, so it has to run on
 * numbers fresh from BasicStatCal.
 */
#include "battle/modes/Duelist.h"

#include "battle/HeroStats.h"
#include "battle/OptionRules.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/HeroGrowth.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "shell/widgets/HeroFigure.h"

#include <cmath>

using State::OPTION;

// ---- numbers

/// All that the duelist has of these options together.
template <class... Options> static BigInteger Sum(const DuelistRecords& records, Options... options) {
    // The options are added up before they are applied, so those named in one call don't compound
    // with each other.
    return (Common::OptionValueSum(options, records.p_option_list) + ...);
}

static float Chance(const DuelistRecords& records, OPTION option, int more = 0) {
    // Capped at 100 percent: 70 from options and 40 from the hero make 100, not 110.
    return std::min(Num::OptionValueConversionFloat(Sum(records, option)) + float(more), 100.f);
}

struct Strength {
    BigInteger attack, hp;
};

/// The strength at the hero's level, scaled for the arena by the player's level.
static Strength LevelStrength(const DuelistRecords& records) {
    const Model::p_orvan& orvan = *records.p_orvan;
    const int level = LevelWithOptions(orvan, records.p_option_list);
    const auto growth = [](int section) {
        return FindOne(Data().r_orvan_growth_rate_list, &Model::r_orvan_growth_rate::lv_section, section);
    };
    const auto one = growth(1), ten = growth(10);
    const Strength grown{StatAtLevel(orvan.attack, one->attack_growth, ten->attack_growth, level),
                         StatAtLevel(orvan.hp, one->hp_growth, ten->hp_growth, level)};

    // Picks the row with the highest player_level that isn't above the player's, whatever the
    // order of the list. With rows for 1, 10 and 20, a player of level 15 gets the one for 10.
    std::shared_ptr<Model::r_arena_stat_rate> rate;
    for (const auto& each : Data().r_arena_stat_rate_list)
        if (each->player_level <= records.player_level && (!rate || each->player_level > rate->player_level))
            rate = each;
    // A player below the lowest row fights with unscaled strength.
    if (!rate) return grown;
    return {Num::MultiplyRound(grown.attack, rate->attack), Num::MultiplyRound(grown.hp, rate->hp)};
}

/// The damage of a critical hit, less the opponent's defence. `enhance` is an option's sum that raises it.
static BigInteger CriticalAttack(const Model::battle_unit& duelist, const DuelistRecords& records,
                                 const BigInteger& enhance) {
    // Each raise works on the result of the one before, so the bonuses compound: two raises of 10
    // percent make 121 out of 100, where their sum would make 120. The opponent's defence is taken
    // off last, from the finished hit.
    BigInteger hit =
        Raised(duelist.attack, Num::OptionValueConversionBigInt_Multiply(duelist.criticalDamage));
    hit = Raised(hit, enhance);
    hit = Raised(hit, Sum(records, OPTION::FINAL_CRITICAL_DAMAGE_UP));
    hit = Raised(hit, Sum(records, OPTION::ARENA_FINISH_CRITICAL_DAMAGE_UP));
    const BigInteger defence =
        Common::OptionValueSum(OPTION::CRITICAL_DAMAGE_DEFFENCE, records.opponent_option_list);
    return Num::ReduceValue(hit, Num::Percent(defence));
}

void BasicStatCal(Model::battle_unit& duelist, const DuelistRecords& records) {
    const Model::p_orvan& orvan = *records.p_orvan;
    const auto sum = [&](auto... options) { return Sum(records, options...); };
    const Strength strength = LevelStrength(records);

    BigInteger attack = Enhanced(strength.attack, orvan);
    // These two options share one raise, while the enhancement and the final bonus below are
    // raises of their own. Moving an option from one group to another changes the result.
    attack = Raised(attack, sum(OPTION::ATTACK_UP, OPTION::ADD_ATTACK_UP));
    attack = Raised(attack, sum(OPTION::ADD_ATTACK_ENHANCE));
    duelist.attack = Raised(attack, sum(OPTION::FINAL_ATTACK_UP));
    duelist.maxhp = Raised(strength.hp, sum(OPTION::HP_UP));

    duelist.critical = Chance(records, OPTION::CRITICAL_UP, orvan.critical_rate);
    duelist.criticalDamage =
        orvan.critical_damage + Num::OptionValueConversionBigInt(sum(OPTION::CRITICAL_DAMAGE_UP));
    // CriticalAttack reads attack and criticalDamage from the duelist, so both must be set by now.
    duelist.cri_attack = CriticalAttack(duelist, records, sum(OPTION::CRITICAL_DAMAGE_ENHANCE));

    duelist.fullBlow = Chance(records, OPTION::BLOW_UP);
    duelist.fullBlowDouble = Chance(records, OPTION::BLOW_DAMAGE_DOUBLE);
    // Builds on cri_attack, so the opponent's critical defence already lowers the full blow too.
    duelist.fullBlowDamage =
        Raised(Raised(duelist.cri_attack, sum(OPTION::BLOW_DAMAGE_UP)), sum(OPTION::BLOW_DAMAGE_ENHANCE));
    duelist.fullBlowDamageDouble = duelist.fullBlowDamage * 2;

    duelist.attackSpeed =
        float(orvan.attack_speed + Num::OptionValueConversionInt(sum(OPTION::ATTACK_SPEED_UP)));
    duelist.battle_attackSpeed = AttackAnimationSpeed(duelist.attackSpeed);
    duelist.moveSpeed = float(orvan.move_speed + Num::OptionValueConversionInt(sum(OPTION::MOVE_SPEED_UP)));
    // A greater moveSpeed gives a smaller value: 1200 gives 2 - log10(1) = 2, and 3000 gives 2 -
    // log10(10) = 1. The logarithm needs a moveSpeed above 1000.
    duelist.battle_moveSpeed = 2 - std::log10((duelist.moveSpeed - 1000) * 0.005f);
}

bool KnowsAnimaRise(int player_uid) {
    return bool(FindFirst(Data().p_arena_orvan_skill_list, [=](const Model::p_orvan_skill& each) {
        return each.player_uid == player_uid && each.skill_id == Model::animaRiseSkill;
    }));
}

/// The options that enhance critical hits and full blows don't count meanwhile, and the speed of the swing
/// rises more steeply.
void AnimaRiseOptionCal(Model::battle_unit& duelist, const DuelistRecords& records) {
    constexpr double speedBase = 1.7;
    const Model::p_orvan& orvan = *records.p_orvan;
    const auto sum = [&](auto... options) { return Sum(records, options...); };

    // Raises the attack as it stands, so a second call without BasicStatCal in between would
    // compound the bonus.
    duelist.attack = Raised(duelist.attack, sum(OPTION::ADD_ATTACK));
    // Starts again from the hero's saved value, so CRITICAL_DAMAGE_UP has to be summed once more
    // beside the anima rise's own option.
    duelist.criticalDamage =
        orvan.critical_damage + Num::OptionValueConversionBigInt(
                                    sum(OPTION::CRITICAL_DAMAGE_UP, OPTION::ANIMARISE_CRITICAL_DAMAGE_UP));
    duelist.cri_attack = CriticalAttack(duelist, records, 0);
    duelist.fullBlowDamage =
        Raised(duelist.cri_attack, sum(OPTION::BLOW_DAMAGE_UP, OPTION::ANIMARISE_BLOW_DAMAGE_UP));
    duelist.fullBlowDamageDouble = duelist.fullBlowDamage * 2;
    // The sum is converted to a float here, while BasicStatCal converts it to an int.
    duelist.attackSpeed =
        float(orvan.attack_speed) +
        Num::OptionValueConversionFloat(sum(OPTION::ATTACK_SPEED_UP, OPTION::ANIMARISE_ATTACK_SPEED_UP));
    duelist.battle_attackSpeed = AttackAnimationSpeed(duelist.attackSpeed, speedBase);
}

float AnimaRiseSeconds(const DuelistRecords& records) {
    const auto skill =
        FindFirst(Data().r_orvan_skill_list, &Model::r_orvan_skill::skill_id, Model::animaRiseSkill);
    const float longer = Num::OptionValueConversionFloat(Sum(records, OPTION::ANIMA_RISE_DURATION_UP));
    // With a maintain_time of 20 and 50 percent longer, it lasts 20 * 1.5 = 30 seconds. If the
    // skill isn't in the list the time is 0.
    return skill ? float(skill->maintain_time) * (1 + 0.01f * longer) : 0;
}

// ---- looks

SkeletonData DuelistFigure(const Model::p_account_arena& account) {
    SkeletonData figure = CostumeFigure(Data().p_arena_costume_list, account.player_uid, account.gender);
    figure.scale = 0.53f;
    return figure;
}
