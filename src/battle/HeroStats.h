#pragma once

#include "battle/BattleUnit.h"
#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "shell/MainSceneState.h"

/// What bears on the hero's numbers for a while, on top of all that the player has.
struct PassingEffects {
    bool isAnimaRise = false;
    Mode mode = Mode::Stage;
    int paralysis = 0; // percent off the damages
    int fever = 0;     // percent off the speed of the attacks
};

/// Works out all of the hero's numbers but its hit points left.
void CalculateHeroStats(Model::battle_unit& hero, const PassingEffects& effects);

// In seconds, with what the player's stats do to them.
float SkillDuration(const Model::r_orvan_skill& skill);
float SkillCoolTime(const Model::r_orvan_skill& skill);

// ---- what any player's hero goes by

/// An attack after the hero's enhancements and evolutions.
BigInteger Enhanced(BigInteger attack, const Model::p_orvan& orvan);
/// How fast the swing is played. It gains the same each time that the attack speed grows by the factor
/// `base`.
float AttackAnimationSpeed(float attackSpeed, double base = 2);
