#pragma once

#include "battle/BattleUnit.h"

/// The HitKind of a swing. A steel skin lowers both chances by `steelSkin` percentage points. The rolls go
/// from 1 to 10,000.
int RollHit(const Model::battle_unit& attacker, int steelSkin, int blowRoll, int criticalRoll);

/// The damage of the attacker's current swing; the roll, from 1 to 100, decides whether a full blow strikes
/// twice as hard.
const BigInteger& SwingDamage(const Model::battle_unit& attacker, int doubleRoll);
