#pragma once

#include "modes/expedition/BossSlots.h"
#include "modes/expedition/ExpeditionPopups.h"
#include "modes/shared/ModeWindow.h"
#include "shell/widgets/PayButton.h"

/// The expedition's ladder: the stage to fight next, and the one before it, which can be swept.
class ExpeditionCtr : public ModeWindow {
public:
    void OnCreate() override;
    void Open() override;
    void Refresh() override { ButtonInfoUpdate(); }
    /// Also returns to the contents tab.
    void ClickClose(Object* button) override;

private:
    void InfoCurExpeditionUpdate();
    void InfoBeforeExpeditionUpdate();
    void ButtonInfoUpdate();

    void Join();
    void Sweep(Object* button);
    void JoinAd();
    void SweepAd();

    std::shared_ptr<Model::r_expedition> r_expedition;
    std::shared_ptr<Model::r_expedition> r_before_expedition; // none at the first stage

    WeakRef<BossSlots> bosses;
    WeakRef<Label> labelCurStep;
    WeakRef<Label> labelHp;
    WeakRef<Label> labelCurRewardAmount;
    WeakRef<Object> goBeforeExpedition;
    WeakRef<Object> goNothingCleared;
    WeakRef<Label> labelBeforeStep;
    WeakRef<Label> labelBeforeRewardAmount;
    WeakRef<PayButton> buttonJoin;
    WeakRef<PayButton> buttonSweep;
    WeakRef<PayButton> buttonSweep10; // sweeps with all tickets
    WeakRef<Object> buttonJoinAd;
    WeakRef<Object> buttonSweepAd;
    WeakRef<ExpeditonJoinCtr> expeditionJoinCtr;
    WeakRef<ExpeditonSweepCtr> expeditionSweepCtr;
};
