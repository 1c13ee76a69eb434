#pragma once

#include "modes/expedition/BossSlots.h"
#include "modes/expedition/ExpeditionPopups.h"
#include "modes/fights/ModeWindow.h"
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

    Ref<BossSlots> bosses;
    Ref<Label> labelCurStep;
    Ref<Label> labelHp;
    Ref<Label> labelCurRewardAmount;
    Ref<Object> goBeforeExpedition;
    Ref<Object> goNothingCleared;
    Ref<Label> labelBeforeStep;
    Ref<Label> labelBeforeRewardAmount;
    Ref<PayButton> buttonJoin;
    Ref<PayButton> buttonSweep;
    Ref<PayButton> buttonSweep10; // sweeps with all tickets
    Ref<Object> buttonJoinAd;
    Ref<Object> buttonSweepAd;
    Ref<ExpeditonJoinCtr> expeditionJoinCtr;
    Ref<ExpeditonSweepCtr> expeditionSweepCtr;
};
