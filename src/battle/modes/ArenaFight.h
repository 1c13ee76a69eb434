#pragma once

#include "battle/modes/ArenaUnitCtr.h"
#include "battle/modes/BattleMode.h"
#include "engine/ui/Label.h"

/// A duel. It puts the two duelists in the place of the stage's fighters, counts them in, and reports to the
/// server who has won. The blows in between are their own business.
class ArenaFight : public BattleMode {
public:
    ArenaFight();
    void OnStart() override;

    Ref<ArenaUnitCtr> unitCtr_ArenaAttacker;
    Ref<ArenaUnitCtr> unitCtr_ArenaDeffender;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    Routine ArenaTimer();
    void Result();
    void Reported(bool isWon, const std::vector<Model::reward>& rewards, int ranking);

    Ref<Object> goArenaUnit;
    Ref<Label> labelArenaTimer;
    Ref<Object> goArenaTimerEffect;
};
