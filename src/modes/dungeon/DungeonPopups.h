#pragma once

#include "modes/dungeon/DungeonRules.h"
#include "modes/shared/RewardRow.h"
#include "shell/widgets/PayButton.h"

// A level's row opens the first two popups by events. After an advert they act at once, without showing, and
// spend no ticket.

/// Pays for a run and starts it.
class GolemDungeonJoinPopupCtr : public PopupCtr {
public:
    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void ClickJoin();
    void Join(int tickets);
    void JoinResult(int dungeon_battle_uid);

    std::shared_ptr<Model::r_dungeon> r_dungeon;
    int battleTime = 0;
    float bossAppear = 0;
    WeakRef<Label> labelMessage;
};

/// Pays the rewards of the player's best run again, without a fight.
class GolemDungeonSweepPopupCtr : public PopupCtr {
public:
    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void InfoUpdate();
    void ClickSweep() { Sweep(Count); }
    void Sweep(int tickets);
    void OnSwept(int code);

    std::shared_ptr<Model::r_dungeon> r_dungeon;
    GolemKills best;
    int Count = 0; // runs
    Rewards rewards;
    WeakRef<Label> labelMessage;
    WeakRef<RewardRow> tableReward;
    WeakRef<PayButton> buttonSweep;
};

class GolemDungeonSweepResultPopupCtr : public SweepResultPopup {
public:
    GolemDungeonSweepResultPopupCtr()
        : SweepResultPopup(GOLEMDUNGEON_SWEEP_RESULT_POPUP_OPEN) {}
};
