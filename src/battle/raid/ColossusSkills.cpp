// How the Iron Colossus attacks: with three lasers, one at each of its bones Effect_1 to Effect_3.

#include "battle/raid/AttackSkill.h"
#include "engine/ui/Fades.h"

#include <cmath>
#include <numbers>

static constexpr int laserCount = 3;

// Indices count from 0 and bones from 1: index 0 gives Effect_1.
static std::string LaserBone(int index) { return "Effect_" + std::to_string(index + 1); }

/// Turns and stretches a beam, which begins at its laser, so that it ends at this position on the canvas.
static void AimBeam(Widget& beam, Vec2 target) {
    // The target is brought into the space of the beam's parent, since width and rotation are
    // measured there. A way of (30, 40) gives a width of 50 and a turn of about 53 degrees.
    const Vec2 way = beam.object().Parent()->WorldTransform().Inverse() * target;
    beam.SetWidth(std::hypot(way.x, way.y));
    beam.object().SetRotation(std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>);
}

/// Triple beam: one for the hero and one for each partner.
class Skill_281007 : public AttackSkill {
    static constexpr int sound = 922026;
    static constexpr Vec2 aboveTheFeet{0, 75};
    Effects chargeEffectList;

    void SetSkillEffect() override {
        // These are one per bone, whereas the hit effects below are one per fighter, so the two
        // lists can differ in length.
        chargeEffectList = MakeCopies(*Find("Laser"), laserCount);
        CreateCloneEffect(*Find("Hit"), 1);
    }

    Routine WindUp() override {
        PlaySound(sound);
        Animate("Ready", "Ready_Idle");
        co_await Seconds(0.6);
    }

    Routine Strike() override {
        RaidShake(2, 1, 0.99f);
        for (int i = 0; i < laserCount; ++i) {
            ShowAtBone(*chargeEffectList[i], LaserBone(i), 9);
            // The modulo hands out the targets in turn: with the hero and one partner, the lasers
            // aim at positions 0, 1 and 0. Each beam runs as a routine of its own beside the
            // strike.
            Start(LaserBeamAttack(chargeEffectList[i], hitEffectPos[i % hitEffectPos.size()]));
        }
        // As long as the wait in LaserBeamAttack, so that the beams light up just as the shaking,
        // the animation and the hits begin.
        co_await Seconds(0.8);
        RaidShake(10, 1.5f, 0.99f);
        Animate("Skill_2", "Idle", 1.5f);
        ShowHitEffects(0, aboveTheFeet);
        co_await DealHits(8, 0.15f);
        co_await Seconds(0.15);
        Hide(effectList);
        // The fade takes 0.3 seconds and the wait after it 0.5, so the beams are gone from sight
        // before their lasers are hidden.
        for (const WeakRef<Object>& laser : chargeEffectList)
            FadeTo(*laser->Find("beam")->Get<Widget>(), 0, 0.3f);
        co_await Seconds(0.5);
        Release();
        // Also ends the LaserBeamAttack routines, which run for as long as their laser is active.
        Hide(chargeEffectList);
    }

    Routine LaserBeamAttack(WeakRef<Object> laser, WeakRef<Object> victim) {
        const WeakRef<Widget> beam = laser->Find("beam")->Get<Widget>();
        beam->object().SetActive(false);
        co_await Seconds(0.8);
        // The last use faded this beam to 0, so it has to be made opaque again.
        beam->SetAlpha(1);
        beam->object().SetActive(true);
        while (laser->Active()) {
            // Aimed anew each frame, because the laser follows a bone and the victim may move too.
            AimBeam(*beam, victim->WorldPosition() + aboveTheFeet);
            co_await NextFrame();
        }
    }
};
COMPONENT(Skill_281007);

/// Charged beam: the lasers charge for long, and then sweep over the party one after the other.
class Skill_281008 : public AttackSkill {
    static constexpr int sound = 922027;
    Effects attackEffectList;

    void SetSkillEffect() override { attackEffectList = MakeCopies(*Find("Laser"), laserCount); }

    Routine WindUp() override {
        PlaySound(sound);
        Animate("Ready", "Ready_Idle");
        co_await Seconds(0.5);
        RaidShake(2, 1.6f, 0.99f);
        for (int i = 0; i < laserCount; ++i) {
            ShowAtBone(*attackEffectList[i], LaserBone(i), 7);
            // The lasers start 0.2 seconds apart and each charges for 1.6. The first therefore
            // fires as the wind-up ends (three waits of 0.2 and one of 1), the others 0.2 and 0.4
            // seconds into the strike.
            Start(LaserAttack(attackEffectList[i]));
            co_await Seconds(0.2);
        }
        co_await Seconds(1);
    }

    Routine Strike() override {
        RaidShake(10, 1.2f, 0.99f);
        Animate("Skill");
        co_await Seconds(0.5);
        // OnSkill checked before the strike, but half a second has passed since, so it is asked
        // once more before any damage is dealt.
        if (IsFightOver()) co_return;
        co_await DealHits(5, 0.1f);
        co_await Seconds(0.1);
        RollDebuff();
        // Leaves the last beam time to finish its fade of one second before the lasers are hidden.
        co_await Seconds(1.5);
        RestartCoolTime();
        Release();
        Hide(attackEffectList);
    }

    Routine LaserAttack(WeakRef<Object> laser) {
        const WeakRef<Widget> beam = laser->Find("beam")->Get<Widget>();
        const WeakRef<Object> burn = laser->Find("burn"); // where the beam ends
        Hide({&beam->object(), burn});
        // The sweep below moves by offsets, so every use has to begin from the same place.
        burn->SetPosition({0, -200});
        co_await Seconds(1.6);

        beam->SetAlpha(1);
        beam->object().SetActive(true);
        burn->SetActive(true);
        // The two moves overlap from 0.4 to 0.5 seconds, which rounds the corner of the path.
        // Together they lead from (0, -200) to (-1200, 400) in one second, the time the beam takes
        // to fade.
        MoveBy(*burn, {-1200, 0}, 0.5f).Easing(Ease::InQuad);
        MoveBy(*burn, {0, 600}, 0.6f).Delay(0.4f).Easing(Ease::InOutSine);
        const Tween fade = FadeTo(*beam, 0, 1).Easing(Ease::InExpo);
        // The fade serves as the clock: when it ends, the beam is invisible and needs no more
        // aiming.
        while (fade.Running()) {
            AimBeam(*beam, burn->WorldPosition());
            co_await NextFrame();
        }
    }
};
COMPONENT(Skill_281008);
