#pragma once

#include "core/model/PlayerGrowth.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Sprite.h"

/// The animation of an exploration: the unit knocks one monster after the other out of its way, and
/// celebrates when it is over.
class ExploreAnimation : public Component {
public:
    /// Shows this unit, with the background and the monster of this duration. -1 keeps those two.
    void Show(const Model::p_unit& unit, int timeType);
    /// Repeats the fight until `Finish` is called or the picture is hidden.
    void Play();
    /// Lets the unit celebrate as soon as its present fight has ended.
    void Finish() { isComplete = true; }
    /// Lets the unit celebrate at once.
    void CompleteEffect();

    void OnCreate() override;

private:
    Routine PlayExploreEffect();
    void ResetPositions();

    WeakRef<Skeleton> saAnima;
    WeakRef<Skeleton> saMonster;
    WeakRef<Sprite> spriteBackSprite;
    WeakRef<Sprite> blackCurtain;
    WeakRef<Object> dashEffect;
    WeakRef<Object> hitEffect;
    WeakRef<Object> starEffect;
    bool isComplete = false;
};
