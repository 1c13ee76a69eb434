#pragma once

#include "battle/BattleUnit.h"

/// How a swing strikes. `steelSkin` are the points that such a buff takes off both chances. The rolls go from
/// 1 to 10,000.
int RollHit(const Model::battle_unit& attacker, int steelSkin, int blowRoll, int criticalRoll);

/// What the attacker's current swing does; the roll, from 1 to 100, decides whether a full blow strikes twice
/// as hard.
const BigInteger& SwingDamage(const Model::battle_unit& attacker, int doubleRoll);

/// How full a bar of hit points is, in whole percent.
float HpFill(const BigInteger& hp, const BigInteger& maxHp);
