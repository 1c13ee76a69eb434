#pragma once

#include "battle/modes/BattleMode.h"
#include "core/model/Model.h"

/// An expedition: three bosses one after the other, against the stage bar's clock.
class ExpeditionFight : public BattleMode {
public:
    ExpeditionFight();
    void OnCreate() override;

    void Spawn(UnitCtr& monster) override;
    void OnKilled(const Model::battle_unit& unit) override;
    bool EndAfterLastOpponent() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void Finish();

    std::shared_ptr<Model::r_expedition> r_expedition;
    int expeditionKillCount = 0;
};
