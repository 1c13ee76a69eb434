#pragma once

#include "modes/dungeon/GolemTally.h"
#include "modes/shared/FightOverlay.h"
#include "modes/shared/RewardRow.h"

class GolemDungeonResultCtr : public ResultPopup {
public:
    GolemDungeonResultCtr()
        : ResultPopup(GOLEMDUNGEON_END) {}
    void Show(const Model::r_dungeon& level, GolemKills kills, const Rewards& rewards);
};

/// The display below a run: counts the kills, shows what they have earned, and reports them when the time is
/// over.
class GolemDungeonBattleCtr : public FightOverlay {
public:
    void Init() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void InfoUpdate();
    void GolemDungeonResult();
    void OnReported(int code);

    std::shared_ptr<Model::r_dungeon> r_dungeon;
    int dungeon_battle_uid = 0;
    GolemKills kills;
    Rewards rewards;

    WeakRef<GolemTally> tally;
    WeakRef<RewardRow> tableReward;
    WeakRef<GolemDungeonResultCtr> golemDungronResultCtr;
};
