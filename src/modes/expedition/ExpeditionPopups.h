#pragma once

#include "modes/expedition/ExpeditionRules.h"
#include "modes/fights/RewardRow.h"
#include "shell/widgets/PayButton.h"

/// Pays for the fight of a stage and starts it.
class ExpeditonJoinCtr : public QuietPopupCtr {
public:
    void OnCreate() override;
    /// Asks first.
    void init(std::shared_ptr<Model::r_expedition> stage);
    /// At once; no tickets after an advert.
    void Join(std::shared_ptr<Model::r_expedition> stage, int tickets);

private:
    void ClickJoin();

    std::shared_ptr<Model::r_expedition> r_expedition;
    Ref<Label> labelMessage;
};

/// Pays a cleared stage again, without a fight.
class ExpeditonSweepCtr : public PopupCtr {
public:
    void OnCreate() override;
    /// Asks first.
    void init(std::shared_ptr<Model::r_expedition> stage, int runs);
    /// At once; no tickets after an advert.
    void Sweep(const Model::r_expedition& stage, int runs, int tickets);

private:
    void ClickSweep();

    std::shared_ptr<Model::r_expedition> r_expedition;
    int count = 0;
    Ref<Label> labelMessage;
    Ref<Label> labelRewardAmount;
    Ref<PayButton> ButtonSweep;
};

class ExpeditionResultCtr : public SweepResultPopup {
public:
    ExpeditionResultCtr()
        : SweepResultPopup(EXPEDITION_SWEEP_REULST) {}
};
