/*
 * Fills the row of boss slots from a stage's foes, then switches each slot between its beaten,
 * fought and waiting panels as the fight goes on.
 */
#include "modes/expedition/BossSlots.h"

#include "battle/modes/ModeRules.h"
#include "core/state/Message.h"
#include "engine/ui/Label.h"
#include "modes/UnitFigure.h"

COMPONENT(BossSlots);

void BossSlots::Show(const Model::r_expedition& stage) {
    for (int i = 0; const int foe : ExpeditionFoes(stage)) {
        Skeleton& figure = *object().Child(i++)->Find("Boss")->Get<Skeleton>();
        SetUnitFigure(figure, foe, 0.4f);
        figure.Play("Idle", true);
    }
}

void BossSlots::SetBeaten(int count, Moment moment) {
    const auto caption = [moment](const char* inFight) {
        return Message::GetMessage(moment == InFight ? inFight : "EXPEDITION_BOSS_UNBEATEN");
    };
    for (int i = 0; i < expeditionBosses; ++i) {
        const Object& panel = *object().Child(i)->Find("Panel");
        // The three conditions exclude each other, so a slot shows one panel at a time. With a
        // count of 1, slot 0 is beaten, slot 1 is fought and slot 2 waits.
        panel.Find("Kill")->SetActive(i < count);
        panel.Find("Battle")->SetActive(i == count);
        panel.Find("Wating")->SetActive(i > count);
        panel.Find("Battle/Label")->Get<Label>()->SetText(caption("EXPEDITION_BOSS_FOUGHT"));
        panel.Find("Wating/Label")->Get<Label>()->SetText(caption("EXPEDITION_BOSS_WAITING"));
    }
}
