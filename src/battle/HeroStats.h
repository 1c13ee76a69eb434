#pragma once

#include "battle/BattleUnit.h"

/// What bears on the hero's numbers for a while, on top of all that the player has.
struct PassingEffects {
    bool isAnimaRise = false;
    bool isExpedition = false;
    bool isGuildRaid = false;
    int paralysis = 0; // percent off the damages
    int fever = 0;     // percent off the speed of the attacks
};

/// Works out all of the hero's numbers but its hit points left.
void CalculateHeroStats(Model::battle_unit& hero, const PassingEffects& effects);

/// The hero's level with those that options add, for which the server is asked.
int LevelWithOptions();
