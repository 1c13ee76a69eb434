#include "modes/expedition/BossSlots.h"

#include "battle/modes/ModeRules.h"
#include "core/state/Message.h"
#include "engine/ui/Label.h"
#include "modes/ModeLooks.h"

COMPONENT(BossSlots);

void BossSlots::Show(const Model::r_expedition& stage) {
    for (int i = 0; const int foe : ExpeditionFoes(stage)) {
        Skeleton& figure = *object().Child(i++)->Find("Boss")->Get<Skeleton>();
        DressAsUnit(figure, foe, 0.4f);
        figure.Play("Idle", true);
    }
}

void BossSlots::SetBeaten(int count, Moment moment) {
    const std::string next =
        Message::GetMessage(moment == InFight ? "EXPEDITION_BOSS_FOUGHT" : "EXPEDITION_BOSS_UNBEATEN");
    for (int i = 0; i < expeditionBosses; ++i) {
        const Object& slot = *object().Child(i);
        slot.Find("Panel/Kill")->SetActive(i < count);
        slot.Find("Panel/Battle")->SetActive(i == count);
        slot.Find("Panel/Battle/Label")->Get<Label>()->SetText(next);
        slot.Find("Panel/Wating")->SetActive(i > count);
    }
}
