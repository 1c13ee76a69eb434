#pragma once

#include "modes/expedition/ExpeditionRules.h"
#include "modes/shared/RewardRow.h"
#include "shell/widgets/PayButton.h"

/// Pays for the fight of a stage and starts it.
class ExpeditonJoinCtr : public QuietPopupCtr {
public:
    void OnCreate() override;
    /// Opens the popup, which asks before the fight.
    void init(std::shared_ptr<Model::r_expedition> stage);
    /// Starts the fight without asking. `tickets` is the price: 0 after an advert.
    void Join(std::shared_ptr<Model::r_expedition> stage, int tickets);

private:
    void ClickJoin();

    std::shared_ptr<Model::r_expedition> r_expedition;
    WeakRef<Label> labelMessage;
};

/// Pays a cleared stage again, without a fight.
class ExpeditonSweepCtr : public PopupCtr {
public:
    void OnCreate() override;
    /// Opens the popup, which asks before the sweep.
    void init(std::shared_ptr<Model::r_expedition> stage, int runs);
    /// Sweeps without asking. `tickets` is the price: 0 after an advert.
    void Sweep(const Model::r_expedition& stage, int runs, int tickets);

private:
    void ClickSweep();

    std::shared_ptr<Model::r_expedition> r_expedition;
    int count = 0;
    WeakRef<Label> labelMessage;
    WeakRef<Label> labelRewardAmount;
    WeakRef<PayButton> ButtonSweep;
};

class ExpeditionResultCtr : public SweepResultPopup {
public:
    ExpeditionResultCtr()
        : SweepResultPopup(EXPEDITION_SWEEP_REULST) {}
};
