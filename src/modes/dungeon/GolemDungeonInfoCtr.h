#pragma once

#include "modes/dungeon/GolemTally.h"
#include "modes/fights/RewardRow.h"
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
    std::shared_ptr<Model::p_dungeon> p_dungeon; // none: never finished

    Ref<Label> labelTitle;
    Ref<Label> labelHp;
    Ref<Label> labelTime;
    Ref<Label> labelAppear;
    Ref<RewardRow> rates;
    Ref<GolemTally> best;
    Ref<PayButton> buttonJoin;
    Ref<PayButton> buttonSweep;
    Ref<PayButton> buttonSweep10; // sweeps with all tickets
    Ref<PayButton> buttonJoinAd;
    Ref<PayButton> buttonSweepAd;
    Ref<Object> goLock;
    Ref<Label> labelLock;
};
