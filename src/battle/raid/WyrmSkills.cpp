// How the Ash Wyrm attacks.

#include "battle/raid/AttackSkill.h"

/// Shockwave: five waves roll over the party.
class Skill_281001 : public AttackSkill {
    static constexpr int sound = 922020, attackCount = 5;
    WeakRef<Object> chargeEffect, waveEffect;

    void SetSkillEffect() override {
        Bind(chargeEffect, "Charge");
        Bind(waveEffect, "Wave");
        CreateCloneEffect(*Find("Hit"), attackCount);
        for (size_t hero = 0; hero < effectList.size(); hero += hitEffectPos.size())
            effectList[hero]->SetScale(1.5f);
    }

    Routine WindUp() override {
        PlaySound(sound);
        Animate("Ready", "Ready_Idle");
        ShowAtBone(*chargeEffect, "Effect_1", 5, {0, -15});
        co_await Seconds(1.8);
    }

    Routine Strike() override {
        Animate("Skill_2", "Skill_2_Idle");
        waveEffect->SetActive(true);
        RaidShake(5, 1.25f, 0.99f);
        for (int wave = 0; wave < attackCount; ++wave) {
            ShowHitEffects(wave);
            Hit(Power() / attackCount);
            co_await Seconds(0.25);
        }
        Animate("Skill_2_Back");
        Release();
        Hide({chargeEffect, waveEffect});
        Hide(effectList);
        SceneManager::Ins().CameraReset();
    }
};
COMPONENT(Skill_281001);

/// Fire breath: a jet of fire sweeps over the party and back.
class Skill_281002 : public AttackSkill {
    static constexpr int sound = 922021;
    WeakRef<Object> chargeEffect, fireEffect;

    void SetSkillEffect() override {
        Bind(chargeEffect, "Charge");
        Bind(fireEffect, "Fire");
        CreateCloneEffect(*Find("Hit"), 1);
    }

    Routine WindUp() override {
        PlaySound(sound);
        Animate("Ready", "Ready_Idle");
        co_await Seconds(0.6);
    }

    Routine Strike() override {
        ShowAtBone(*chargeEffect, "Effect_1", 5, {0, -15});
        co_await Seconds(0.8);
        Animate("Skill_1");
        co_await Seconds(0.1);

        RaidShake(5, 2.5f, 0.99f);
        fireEffect->SetRotation(220);
        ShowAtBone(*fireEffect, "Effect_F", 5, {0, 45});
        RotateBy(*fireEffect, -80, 1.5f);
        Start(FireBurnDamage());
        co_await DealHits(4, 0.2f);
        co_await Seconds(0.2);
        RollDebuff(0);
        co_await Seconds(0.7);

        RotateBy(*fireEffect, 80, 0.9f);
        co_await Seconds(0.5);
        StopParticles(*fireEffect);
        co_await Seconds(0.5);
        RestartCoolTime();
        Release();
        Hide({chargeEffect, fireEffect});
        Hide(effectList);
        SceneManager::Ins().CameraReset();
    }

    Routine FireBurnDamage() {
        ShowHitEffects();
        co_await Seconds(0.8);
        for (const WeakRef<Object>& burn : effectList) StopParticles(*burn);
    }
};
COMPONENT(Skill_281002);
