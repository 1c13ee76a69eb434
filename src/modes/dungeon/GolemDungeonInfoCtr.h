#pragma once

#include "modes/dungeon/GolemTally.h"
#include "modes/shared/RewardRow.h"
#include "shell/widgets/PayButton.h"

/// The row of one level: what it pays, the player's best result, and the ways into it.
class GolemDungeonInfoCtr : public Component {
public:
    void OnCreate() override;
    void init(std::shared_ptr<Model::r_dungeon> level);

private:
    void RefInfoUpdate();
    void PlayerInfoUpdate();

    void Join();
    void Sweep() { AskSweep(1); }
    void Sweep10();
    void JoinAd();
    void SweepAd();
    void AskSweep(int runs);
    void PostJoin(EVENT_TYPE type);
    void PostSweep(EVENT_TYPE type, int runs);

    std::shared_ptr<Model::r_dungeon> r_dungeon;
    std::shared_ptr<Model::p_dungeon> p_dungeon; // none: no golem killed there yet

    WeakRef<Label> labelTitle;
    WeakRef<Label> labelHp;
    WeakRef<Label> labelTime;
    WeakRef<Label> labelAppear;
    WeakRef<RewardRow> rates;
    WeakRef<GolemTally> best;
    WeakRef<PayButton> buttonJoin;
    WeakRef<PayButton> buttonSweep;
    WeakRef<PayButton> buttonSweep10; // sweeps with all tickets
    WeakRef<PayButton> buttonJoinAd;
    WeakRef<PayButton> buttonSweepAd;
    WeakRef<Object> goLock;
    WeakRef<Label> labelLock;
};
