#pragma once

#include "core/state/State.h"
#include "engine/BigInteger.h"
#include "engine/Object.h"

#include <vector>

namespace Model {

/// The kinds of hits. Damage numbers look different for each.
enum HitKind { NORMAL_HIT, CRITICAL_HIT, FULL_BLOW, PARTNER_STRIKE, POISON_TICK = 10 };

/// The numbers of one fighter. Screens that show them share this record, and so always have the current ones.
struct battle_unit {
    BigInteger hp;
    BigInteger maxhp;
    BigInteger attack;
    BigInteger nextAttack; // the hero's attack after its next enhancement or evolution
    BigInteger cri_attack;
    float attackSpeed = 0;        // in the server's unit
    float moveSpeed = 0;          // in the server's unit
    float critical = 0;           // chances are in percent, 100 at most
    BigInteger criticalDamage;    // percent on top of the attack
    float battle_attackSpeed = 0; // playing speed of the attack animation
    float battle_moveSpeed = 0;
    float fullBlow = 0;
    float fullBlowDouble = 0; // chance that a full blow strikes twice as hard
    BigInteger fullBlowDamage;
    BigInteger fullBlowDamageDouble;
    State::PlAYER_TYPE playerType = State::PlAYER_TYPE::PLAYER;
    int isCritical = NORMAL_HIT; // HitKind of the swing under way
    bool isSkill = false;        // a raid boss is using a skill
    BigInteger defense = 1;

    /// The hero before the first calculation of its numbers.
    battle_unit();
    explicit battle_unit(State::PlAYER_TYPE type)
        : playerType(type) {}
    /// An opponent that is still unhurt.
    battle_unit(State::PlAYER_TYPE type, const BigInteger& _hp)
        : hp(_hp)
        , maxhp(_hp)
        , playerType(type) {}
    /// The guild raid's boss, which strikes back and may be hurt already.
    battle_unit(const BigInteger& _attack, const BigInteger& _defense, const BigInteger& _hp,
                const BigInteger& _maxHp)
        : hp(_hp)
        , maxhp(_maxHp)
        , attack(_attack)
        , battle_attackSpeed(1)
        , playerType(State::PlAYER_TYPE::MONSTER)
        , defense(_defense) {}
};

/// An effect that a fighter carries for a while. What the values mean depends on the buff.
struct battle_buff {
    State::BUFF buff_id;
    int overlap = 0;    // 0: one at a time
    float duration = 0; // seconds
    int unlimit = 0;    // other than 0: until the battle ends
    int value1 = 0;
    int value2 = 0;
    int value3 = 0;
    int value4 = 0;
    WeakRef<Object> goEffect = {}; // shown on the fighter
};

} // namespace Model
