#include "battle/HeroStats.h"

#include "battle/OptionRules.h"
#include "core/Lookup.h"
#include "core/model/RaidBossIds.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"

#include <cmath>

using Common::OptionValueSum;
using State::OPTION;

Model::battle_unit::battle_unit() {
    const Model::p_orvan& orvan = *Data().p_orvan;
    attack = cri_attack = orvan.attack;
    hp = maxhp = orvan.hp;
    attackSpeed = float(orvan.attack_speed);
    battle_attackSpeed = attackSpeed * 0.001666f;
    moveSpeed = float(orvan.move_speed);
    battle_moveSpeed = moveSpeed * 0.001f;
    critical = float(orvan.critical_rate);
    criticalDamage = orvan.critical_damage;
}

/// A chance in percent, 100 at most: what the hero has by itself and what the option adds.
static float Chance(OPTION option, float own = 0) { return std::min(PercentOf(option) + own, 100.f); }

/// Shrinks the hero's hit points for the raid. The divisor is the Newt's `hp` in this round, whichever boss
/// it is; the last round of the table holds for all later ones.
static BigInteger RaidHp(const BigInteger& hp) {
    const int round = Data().p_guild_raid_boss->number;
    std::shared_ptr<Model::r_guild_raid_boss> measure;
    for (const auto& each : Data().r_guild_raid_boss_list)
        if (each->raid_boss_id == RaidBoss::Newt && each->number <= round &&
            (!measure || each->number > measure->number))
            measure = each;
    if (!measure || measure->hp < 1) return hp;
    return Num::DivideInBands(hp, int(measure->hp));
}

/// For very low attack speeds the formula gives less than 0; the hero strikes slowly then, instead of not at
/// all.
float AttackAnimationSpeed(float attackSpeed, double base) {
    const double doublings = std::log2(double(std::max(attackSpeed, 1.f) / 800));
    return std::max(float(1 + 0.66 * (doublings / std::log2(base))), 0.1f);
}

BigInteger Enhanced(BigInteger attack, const Model::p_orvan& orvan) {
    const auto raise = [&](float rate, int times) {
        attack = Num::MultiplyRound(attack, std::pow(rate, float(times)));
    };
    if (orvan.orvan_enhance >= 1) raise(Data().r_orvan_enhance->add_attack_rate, orvan.orvan_enhance);
    if (orvan.orvan_evolution >= 1) raise(Data().r_orvan_evolution->add_attack_rate, orvan.orvan_evolution);
    return attack;
}

void CalculateHeroStats(Model::battle_unit& hero, const TemporaryEffects& effects) {
    const DataManager& data = Data();
    const Model::p_orvan& orvan = *data.p_orvan;
    const int enhance = orvan.orvan_enhance;
    const int evolution = orvan.orvan_evolution;
    const bool isGuildRaid = effects.mode == Mode::GuildRaid;

    // The sum of an option, and during the anima rise also of the one that counts only then.
    const auto sum = [&](OPTION always, OPTION rising) {
        const BigInteger value = OptionValueSum(always);
        return effects.isAnimaRise ? value + OptionValueSum(rising) : value;
    };
    const auto damage = [&](const BigInteger& value) {
        return isGuildRaid ? Common::GuildRaidDmageCorrection(value, effects.paralysis) : value;
    };

    BigInteger attack = Enhanced(data.r_orvan_stat->attack, orvan);
    attack = Raised(attack, OptionValueSum(OPTION::ATTACK_UP) + OptionValueSum(OPTION::ADD_ATTACK_UP));
    attack = Raised(attack, OPTION::ADD_ATTACK_ENHANCE);
    attack = Raised(attack, OPTION::FINAL_ATTACK_UP);
    if (effects.isAnimaRise) attack = Raised(attack, OPTION::ADD_ATTACK);

    hero.critical = Chance(OPTION::CRITICAL_UP, float(orvan.critical_rate));
    hero.criticalDamage =
        orvan.critical_damage + Num::OptionValueConversionBigInt(
                                    sum(OPTION::CRITICAL_DAMAGE_UP, OPTION::ANIMARISE_CRITICAL_DAMAGE_UP));
    BigInteger critical = Raised(attack, Num::OptionValueConversionBigInt_Multiply(hero.criticalDamage));
    critical = Raised(critical, OPTION::CRITICAL_DAMAGE_ENHANCE);
    critical = Raised(critical, OPTION::FINAL_CRITICAL_DAMAGE_UP);
    if (effects.mode == Mode::Expedition)
        critical = Raised(critical, OPTION::EXPEDITION_FINAL_CRITICAL_DAMAGE_UP);
    if (isGuildRaid) critical = Raised(critical, OPTION::GUILDRADE_FAINAL_CRI_ATTACK_UP);
    hero.cri_attack = damage(critical);

    BigInteger blow = Raised(critical, sum(OPTION::BLOW_DAMAGE_UP, OPTION::ANIMARISE_BLOW_DAMAGE_UP));
    blow = Raised(blow, OPTION::BLOW_DAMAGE_ENHANCE);
    hero.fullBlow = Chance(OPTION::BLOW_UP);
    hero.fullBlowDamage = damage(blow);
    hero.fullBlowDouble = Chance(OPTION::BLOW_DAMAGE_DOUBLE);
    hero.fullBlowDamageDouble = damage(blow * 2);

    hero.attackSpeed =
        float(orvan.attack_speed +
              Num::OptionValueConversionInt(sum(OPTION::ATTACK_SPEED_UP, OPTION::ANIMARISE_ATTACK_SPEED_UP)));
    hero.battle_attackSpeed = AttackAnimationSpeed(hero.attackSpeed) * (1 - float(effects.fever) * 0.01f);
    hero.moveSpeed =
        float(orvan.move_speed +
              Num::OptionValueConversionInt(sum(OPTION::MOVE_SPEED_UP, OPTION::ANIMARISE_MOVE_SPEED_UP)));

    hero.attack = damage(attack);
    const float enhanceRate = data.r_orvan_enhance->add_attack_rate;
    const float evolutionRate = evolution < 0 ? 0 : data.r_orvan_evolution->add_attack_rate;
    if (enhance <= 99)
        hero.nextAttack = Num::MultiplyRound(attack, enhance / 10 > evolution ? evolutionRate : enhanceRate);

    const BigInteger hp = Raised(data.r_orvan_stat->hp, OPTION::HP_UP);
    hero.maxhp = isGuildRaid ? RaidHp(hp) : hp;
}

BigInteger AttackPower() {
    Model::battle_unit hero;
    CalculateHeroStats(hero, {});
    return hero.attack + hero.maxhp;
}

float SkillDuration(const Model::r_orvan_skill& skill) {
    return float(skill.maintain_time) * (1 + PercentOf(OPTION::ANIMA_RISE_DURATION_UP) * 0.01f);
}

float SkillCoolTime(const Model::r_orvan_skill& skill) {
    return Num::ReduceValue(skill.ccol_time, Num::Percent(OptionValueSum(OPTION::ANIMA_RISE_COOL_DOWN)));
}
