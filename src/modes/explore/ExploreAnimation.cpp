/*
 * Plays an exploration as a fight that repeats until it is told to end. Show comes first, as it
 * stops the previous routine and sets up the figures; Play then starts the routine, which loops
 * until Finish sets isComplete and ends in CompleteEffect. For an exploration that is already
 * over, CompleteEffect can follow Show directly.
 */
#include "modes/explore/ExploreAnimation.h"

#include "engine/ui/Fades.h"
#include "modes/UnitFigure.h"

COMPONENT(ExploreAnimation);

static constexpr Vec2 animaPos{-280, -105}, monsterPos{200, -105}, monsterFlyPos{380, 120};

void ExploreAnimation::OnCreate() {
    Bind(saAnima, "Anima");
    Bind(saMonster, "Monster");
    Bind(spriteBackSprite, "BackSprite");
    Bind(blackCurtain, "Black");
    Bind(dashEffect, "Anima/dash");
    Bind(hitEffect, "hit");
    Bind(starEffect, "star");
}

void ExploreAnimation::Show(const Model::p_unit& unit, int timeType) {
    constexpr float scale = 0.35f;
    constexpr struct {
        const char* background;
        int monster;
    } scenery[] = {{"310111", 191150}, {"310112", 191197}, {"310113", 191191}};

    StopRoutines();
    isComplete = false;
    // Fades from an earlier showing have to end before the alpha is set, or they would go on
    // changing it. CompleteEffect leaves the monster at 0, so it is made visible again here.
    Tweens::KillAllOf(*blackCurtain);
    Tweens::KillAllOf(*saMonster);
    saMonster->SetAlpha(1);
    SetUnitFigure(*saAnima, unit.unit_id, scale, unit.link == 1);
    // The return also keeps -1 from being used as an index: scenery has entries for 0 to 2 only.
    if (timeType < 0) return;
    spriteBackSprite->SetSprite(scenery[timeType].background);
    SetUnitFigure(*saMonster, scenery[timeType].monster, scale);
}

void ExploreAnimation::Play() {
    saAnima->Play("Attack", true);
    Start(PlayExploreEffect());
}

void ExploreAnimation::ResetPositions() {
    // Running movements are ended first, since they would pull the figures away from the positions
    // set below.
    Tweens::KillAllOf(saAnima->object());
    Tweens::KillAllOf(saMonster->object());
    saAnima->object().SetPosition(animaPos);
    saMonster->object().SetPosition(monsterPos);
    saMonster->object().SetScale(1);
    for (const WeakRef<Object>& effect : {dashEffect, hitEffect, starEffect}) effect->SetActive(false);
}

Routine ExploreAnimation::PlayExploreEffect() {
    constexpr float strikeX = 150;
    blackCurtain->SetAlpha(1);
    // The flag is checked only between rounds, so Finish may take up to 0.6 + 0.25 + 1 + 0.6 =
    // 2.45 seconds to show. Each round ends behind the black curtain, which hides the jump back to
    // the starting positions.
    while (!isComplete) {
        ResetPositions();
        FadeTo(*blackCurtain, 0, 0.8f);
        saMonster->Play("Idle", true);
        co_await Seconds(0.6);

        saAnima->Play("Run", true);
        dashEffect->SetActive(true);
        const Callback<> halt{this, [this] { saAnima->Play("Idle", true); }};
        MoveXTo(saAnima->object(), strikeX, 0.3f).Easing(Ease::OutCubic).OnEnd(halt);
        // This wait is shorter than the run of 0.3 seconds, so the monster is hit just before the
        // unit comes to a halt.
        co_await Seconds(0.25);

        saMonster->Play("Damage", false);
        MoveTo(saMonster->object(), monsterFlyPos, 0.6f).Easing(Ease::OutCubic);
        ScaleTo(saMonster->object(), {0, 0}, 0.6f).Easing(Ease::OutCubic);
        hitEffect->SetActive(true);
        starEffect->SetActive(true);
        co_await Seconds(1);

        FadeTo(*blackCurtain, 1, 0.6f);
        co_await Seconds(0.6);
    }
    CompleteEffect();
}

void ExploreAnimation::CompleteEffect() {
    ResetPositions();
    FadeTo(*blackCurtain, 0, 0.5f);
    // A figure without "2_Music_Idle" loops "2_Music" itself. The others play it once and then
    // loop the idle version.
    const bool hasIdle = saAnima->data.Find("2_Music_Idle") != nullptr;
    saAnima->Play("2_Music", !hasIdle);
    if (hasIdle) saAnima->Queue("2_Music_Idle", true);
    saMonster->Play("Die", false);
    FadeTo(*saMonster, 0, 0.4f).Delay(0.8f);
}
