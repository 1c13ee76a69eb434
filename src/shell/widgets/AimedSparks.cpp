/*
 * Copies one of two particle prefabs when first needed, then aims that copy anew and replays it on
 * later calls.
 */
#include "shell/widgets/AimedSparks.h"

#include "shell/services/EffectManager.h"
#include "shell/services/PrefabManager.h"

void AimedSparks::Fly(Object& parent, const Object& button, Vec2 target, int count) {
    const PrefabManager& prefabs = PrefabManager::Ins();
    const Object* prefab = look_ == First ? prefabs.PF_EnhanceEffect : prefabs.PF_EnhanceEffect2;
    // The parent matters only when a copy is made; a living effect stays where it was attached.
    if (!effect_) effect_ = prefab->CopyTo(parent)->Get<Particles>();
    effect_->object().SetWorldPosition(target);
    EffectManager::Ins().SettingEnhanceEffect(effect_->object(), button, 4);
    effect_->SetBurst(count);
    effect_->Play();
}
