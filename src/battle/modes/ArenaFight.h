#pragma once

#include "battle/modes/ArenaUnitCtr.h"
#include "battle/modes/BattleMode.h"
#include "engine/ui/Label.h"

/// Runs a duel: shows the two duelists instead of the stage's fighters, counts down to the start, and reports
/// to the server who has won. How they fight is up to ArenaUnitCtr.
class ArenaFight : public BattleMode {
public:
    ArenaFight();
    void OnStart() override;

    WeakRef<ArenaUnitCtr> unitCtr_ArenaAttacker;
    WeakRef<ArenaUnitCtr> unitCtr_ArenaDeffender;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    Routine ArenaTimer();
    void Result();
    void OnReported(bool isWon, const std::vector<Model::reward>& rewards, int ranking);

    WeakRef<Object> goArenaUnit;
    WeakRef<Label> labelArenaTimer;
    WeakRef<Object> goArenaTimerEffect;
};
