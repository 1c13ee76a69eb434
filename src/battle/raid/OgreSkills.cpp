// How Ogruk attacks. Its blows fall on the hero alone.

#include "battle/raid/AttackSkill.h"

/// Crushing blow
class Skill_281011 : public AttackSkill {
    static constexpr int sound = 922029;
    WeakRef<Object> hitEffect;

    void SetSkillEffect() override { Bind(hitEffect, "Hit"); }

    Routine WindUp() override {
        Animate("Attack");
        // Read anew at each use, since the effect does not follow the hero by itself. It stays
        // hidden until the blow lands.
        hitEffect->SetWorldPosition(hitEffectPos.front()->WorldPosition());
        co_await Seconds(1.2);
    }

    Routine Strike() override {
        PlaySound(sound);
        hitEffect->SetActive(true);
        RaidShake(20, 0.2f, 0.9f);
        // The whole power falls in a single hit, without DealHits.
        Hit(Power());
        co_await Seconds(1.8);
        Release();
        hitEffect->SetActive(false);
    }
};
COMPONENT(Skill_281011);

/// Flurry
class Skill_281012 : public AttackSkill {
    static constexpr int sound = 922030;
    WeakRef<Object> hitEffect;

    void SetSkillEffect() override { Bind(hitEffect, "Hit"); }

    Routine WindUp() override {
        PlaySound(sound);
        Animate("Skill");
        hitEffect->SetWorldPosition(hitEffectPos.front()->WorldPosition());
        // Shown from the wind-up on, unlike the crushing blow's effect, which waits for the
        // strike.
        hitEffect->SetActive(true);
        co_await Seconds(0.4);
    }

    Routine Strike() override {
        RaidShake(10, 2, 0.99f);
        co_await Seconds(0.1);
        // Sixteen hits, each a sixteenth of the power, with 15 pauses between them: 1.5 seconds.
        co_await DealHits(16, 0.1f);
        // One roll after the last hit, so the number of hits does not raise the chance of the
        // debuff.
        RollDebuff();
        co_await Seconds(1);
        RestartCoolTime();
        Release();
        hitEffect->SetActive(false);
    }
};
COMPONENT(Skill_281012);
