/*
 * Makes a row's sparks when `effect` is empty and replays the same object afterwards, so `scale`
 * and the position of `grown` count only on the call that makes it.
 */
#include "growth/LevelUpEffect.h"

#include "engine/motion/Particles.h"
#include "shell/services/EffectManager.h"
#include "shell/services/PrefabManager.h"

void PlayLevelUpEffect(Component& row, WeakRef<Object>& effect, const Object& grown, float scale) {
    if (!effect) {
        effect = PrefabManager::Ins().PF_EnhanceEffect2->CopyTo(row.object());
        effect->SetScale(scale);
        effect->SetWorldPosition(grown.WorldPosition());
        EffectManager::Ins().EffectLayerSettingInPanel(*effect, 1);
    }
    effect->Get<Particles>()->Play();
}
