// How the Magma Newt attacks.

#include "battle/raid/AttackSkill.h"

/// Rain of fire: three burning stones fall, and the ground burns under the party.
class Skill_281004 : public AttackSkill {
    static constexpr int sound = 922023;
    Effects fireEffectList;
    WeakRef<Object> burnRoot;

    void SetSkillEffect() override {
        // The three stones are separate objects found by name, so nothing is copied here.
        fireEffectList = {Find("Fire1"), Find("Fire2"), Find("Fire3")};
        Bind(burnRoot, "Burn");
        CreateCloneEffect(*Find("Burn/Hit"), 1);
    }

    Routine WindUp() override {
        PlaySound(sound);
        Animate("Skill_2", "Idle", 1.5f);
        co_await Seconds(1.2);
    }

    Routine Strike() override {
        // Started and not awaited: the stones appear one after the other while the strike goes on
        // to its shaking and hits.
        Start(BurnEffect());
        co_await Seconds(0.1);
        RaidShake(10, 1.5f, 0.98f);
        co_await Seconds(0.2);
        ShowHitEffects();
        // Five equal parts of the power, over 0.8 seconds.
        co_await DealHits(5, 0.2f);
        co_await Seconds(0.2);
        // The stream ends first and the objects are hidden a second later, so that particles
        // already in the air can fly on instead of vanishing.
        StopParticles(*burnRoot);
        co_await Seconds(0.5);
        // Frees the boss half a second before the effects are hidden, so another attack may begin
        // while the fire dies down.
        Release();
        co_await Seconds(0.5);
        Hide(fireEffectList);
        Hide(effectList);
    }

    Routine BurnEffect() {
        for (const WeakRef<Object>& fire : fireEffectList) {
            fire->SetActive(true);
            co_await Seconds(0.1);
        }
    }
};
COMPONENT(Skill_281004);

/// Venom breath: a cloud creeps over the ground.
class Skill_281005 : public AttackSkill {
    static constexpr int sound = 922024, attackCount = 5;
    WeakRef<Object> chargeEffect, breathEffect;

    void SetSkillEffect() override {
        Bind(chargeEffect, "Charge");
        Bind(breathEffect, "Breath");
    }

    Routine WindUp() override {
        PlaySound(sound);
        Animate("Skill_1");
        co_await Seconds(0.4);
    }

    Routine Strike() override {
        // The effect may follow the bone for 5 seconds; the strike goes on at once and hides it
        // itself at the end.
        ShowAtBone(*chargeEffect, "Effect_1", 5, {-60, -30});
        RaidShake(1.5f, 0.7f, 0.99f);
        co_await Seconds(0.7);
        breathEffect->SetActive(true);
        RaidShake(5, 2, 0.98f);
        co_await Seconds(0.3);
        co_await DealHits(attackCount, 0.3f);
        StopParticles(*breathEffect);
        // Rolled once for the whole breath, not for each of its hits.
        RollDebuff();
        co_await Seconds(1);
        // The cool-down starts over before the boss is freed for its next attack.
        RestartCoolTime();
        Release();
        co_await Seconds(1);
        // The cloud's stream stopped two seconds earlier, which leaves it time to thin out.
        Hide({chargeEffect, breathEffect});
    }
};
COMPONENT(Skill_281005);
