#pragma once

#include "battle/modes/BattleMode.h"
#include "core/model/Model.h"

/// The golem dungeon: golems without end, until the stage bar says that the time is over.
class DungeonFight : public BattleMode {
public:
    DungeonFight();
    void OnCreate() override;

    void Spawn(UnitCtr& monster) override;
    void OnKilled(const Model::battle_unit& unit) override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    std::shared_ptr<Model::r_dungeon> r_dungeon;
    float bossAppear = 0; // chance of a crystal golem, in percent
};
