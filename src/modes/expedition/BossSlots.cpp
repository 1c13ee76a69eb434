#include "modes/expedition/BossSlots.h"

#include "battle/modes/ModeRules.h"
#include "engine/motion/Skeleton.h"
#include "shell/services/LoadAssetBundle.h"

COMPONENT(BossSlots);

void BossSlots::Show(const Model::r_expedition& stage) {
    for (int i = 0; const int foe : ExpeditionFoes(stage)) {
        Skeleton& figure = *object().Child(i++)->Find("Boss")->Get<Skeleton>();
        figure.data = LoadAssetBundle::Ins().GetSpine("Unit", std::to_string(foe));
        figure.data.scale = 0.4f;
        figure.skin = "Char_1";
        figure.flip = true;
        figure.Restart();
        figure.Play("Idle", true);
    }
}

void BossSlots::SetBeaten(int count) {
    for (int i = 0; i < expeditionBosses; ++i) {
        const Object& slot = *object().Child(i);
        slot.Find("Panel/Kill")->SetActive(i < count);
        slot.Find("Panel/Battle")->SetActive(i == count);
        slot.Find("Panel/Wating")->SetActive(i > count);
    }
}
