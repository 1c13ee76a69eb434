#pragma once

#include "battle/BattleUnit.h"
#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "shell/MainSceneState.h"

/// What changes the hero's numbers for a while, on top of all that the player has.
struct TemporaryEffects {
    bool isAnimaRise = false;
    Mode mode = Mode::Stage;
    int paralysis = 0; // percent off the damages
    int fever = 0;     // percent off the speed of the attacks
};

/// Works out all of the hero's numbers except the hit points that it has left, and except
/// battle_moveSpeed, which nobody reads.
void CalculateHeroStats(Model::battle_unit& hero, const TemporaryEffects& effects);
/// The number by which players compare their heroes: attack plus hit points, without any temporary effect.
BigInteger AttackPower();

/// Seconds that the skill's effect lasts, with the player's options that lengthen it.
float SkillDuration(const Model::r_orvan_skill& skill);
/// Seconds until the skill is ready again, with the player's options that shorten them.
float SkillCoolTime(const Model::r_orvan_skill& skill);

// ---- for duelists too

/// The attack raised by a hero's enhancements and evolutions.
BigInteger Enhanced(BigInteger attack, const Model::p_orvan& orvan);
/// The playing speed of a swing: 1 at an attack speed of 800, and 0.66 more each time that the attack speed
/// grows by the factor `base`.
float AttackAnimationSpeed(float attackSpeed, double base = 2);
