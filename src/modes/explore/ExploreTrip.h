#pragma once

#include "core/model/PlayerGrowth.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Sprite.h"

/// The animation of an exploration: the unit knocks one monster after the other off its way, and celebrates
/// when it is over.
class ExploreTrip : public Component {
public:
    /// Shows this unit, with the land and the monster of this duration. With -1, those two stay as they are.
    void Dress(const Model::p_unit& unit, int timeType);
    /// Repeats the fight until `Finish` is called or the picture is hidden.
    void Play();
    /// Lets the unit celebrate as soon as its present fight has ended.
    void Finish() { isComplete = true; }
    /// Lets the unit celebrate at once.
    void CompleteEffect();

    void OnCreate() override;

private:
    Routine PlayExploreEffect();
    void TakePlaces();

    WeakRef<Skeleton> saAnima;
    WeakRef<Skeleton> saMonster;
    WeakRef<Sprite> spriteBackSprite;
    WeakRef<Sprite> blackCurtain;
    WeakRef<Object> dashEffect;
    WeakRef<Object> hitEffect;
    WeakRef<Object> starEffect;
    bool isComplete = false;
};
