#pragma once

#include "core/model/PlayerGrowth.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Sprite.h"

/// The picture of an exploration: the unit knocks one monster after the other off its way, and celebrates
/// when it is over.
class ExploreTrip : public Component {
public:
    /// The duration chooses land and monster; without one (-1) they stay.
    void Dress(const Model::p_unit& unit, int timeType);
    /// Goes on for as long as it shows.
    void Play();
    /// The unit celebrates once the fight that it is in has ended.
    void Finish() { isComplete = true; }
    /// It celebrates at once.
    void CompleteEffect();

    void OnCreate() override;

private:
    Routine PlayExploreEffect();
    void TakePlaces();

    Ref<Skeleton> saAnima;
    Ref<Skeleton> saMonster;
    Ref<Sprite> spriteBackSprite;
    Ref<Sprite> blackCurtain;
    Ref<Object> dashEffect;
    Ref<Object> hitEffect;
    Ref<Object> starEffect;
    bool isComplete = false;
};
