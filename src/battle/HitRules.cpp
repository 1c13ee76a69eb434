#include "battle/HitRules.h"

using namespace Model;

int RollHit(const battle_unit& attacker, int steelSkin, int blowRoll, int criticalRoll) {
    const auto hits = [&](int roll, float chance) {
        return float(roll) * 0.01f <= chance - float(steelSkin);
    };
    if (attacker.fullBlow > 0 && hits(blowRoll, attacker.fullBlow)) return FULL_BLOW;
    return hits(criticalRoll, attacker.critical) ? CRITICAL_HIT : NORMAL_HIT;
}

const BigInteger& SwingDamage(const battle_unit& attacker, int doubleRoll) {
    if (attacker.isCritical == CRITICAL_HIT) return attacker.cri_attack;
    if (attacker.isCritical != FULL_BLOW) return attacker.attack;
    const bool isDouble = attacker.fullBlowDouble >= float(doubleRoll);
    return isDouble ? attacker.fullBlowDamageDouble : attacker.fullBlowDamage;
}
