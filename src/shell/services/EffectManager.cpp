/*
 * Shapes, layers and moves particle effects. Both enhancement versions end in the one that takes a
 * point, which aims the effect and then derives its drawing order from the panel above it.
 * Tracking starts a routine that repositions the effect once a frame until its time is up.
 */
#include "shell/services/EffectManager.h"

#include "engine/Clock.h"
#include "engine/World.h"
#include "engine/ui/Panel.h"

#include <cmath>
#include <numbers>

EffectManager& EffectManager::Ins() { return Single<EffectManager>(); }
void EffectManager::OnCreate() { World::MakePersistent(object()); }

void EffectManager::SettingEnhanceEffect(Particles& effect, Vec2 start, int upOrder) {
    const Vec2 way = start - effect.object().Position();
    const float distance = std::hypot(way.x, way.y);
    // With `way` (0, -300) the distance is 300, the angle 90, the turn -90 and the speed 800. acos
    // loses the sign of `way.y`, so the turn fits only a start below. Distance 0 is kept out of
    // the division.
    const float angle = distance > 0 ? std::acos(way.x / distance) * 180 / std::numbers::pi_v<float> : 0;
    effect.SetShape({distance, distance}, -angle); // negative, because the button is below what grows
    effect.SetRadialSpeed(distance * 8 / 3);       // so that the sparks arrive just as their life ends
    EffectLayerSettingInPanel(effect.object(), upOrder);
}

void EffectManager::SettingEnhanceEffect(Object& effect, const Object& start, int upOrder) {
    const Vec2 from = effect.Parent()->WorldTransform().Inverse() * start.WorldPosition();
    SettingEnhanceEffect(*effect.Get<Particles>(), from, upOrder);
}

void EffectManager::EffectLayerSettingInPanel(const Object& object, int up) {
    if (const WeakRef<Panel> panel = object.GetInParents<Panel>())
        EffectLayerSetting(object, panel->Order() + up);
}

void EffectManager::EffectLayerSetting(const Object& object, int orderNum) {
    for (Particles* particles : object.GetInChildren<Particles>()) particles->SetSortingOrder(orderNum);
}

void EffectManager::Tracking(Object& effect, const Skeleton& figure, const std::string& bone, float seconds,
                             bool off, Vec2 offset, bool ignoreTimeScale) {
    Start(Follow(&effect, &figure, bone, seconds, off, offset, ignoreTimeScale));
}

// The references are weak and the name is a copy, because the routine outlives the call and either
// object may vanish between frames.
Routine EffectManager::Follow(WeakRef<Object> effect, WeakRef<const Skeleton> figure, std::string bone,
                              float seconds, bool off, Vec2 offset, bool ignoreTimeScale) {
    for (; seconds > 0; seconds -= float(ignoreTimeScale ? Clock::RealDelta() : Clock::Delta())) {
        if (!effect || !figure) co_return;
        const std::optional<Vec2> place = figure->BonePosition(bone);
        effect->SetPosition(place.value_or(Vec2()) + offset);
        if (!place) co_return;
        co_await NextFrame();
    }
    // Reached only when the time has run out: a missing bone or figure returns earlier and leaves
    // the effect as it is.
    if (off && effect) effect->SetActive(false);
}
