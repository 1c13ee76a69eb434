#pragma once

#include "core/model/PlayerGear.h"
#include "core/state/EventManager.h"
#include "gear/artifact/ArtifactBox.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/Waiting.h"

/// Raises an artifact to its next step, for copies of it and high elixir.
class ArtifactAdvanceUpCtr : public PopupCtr {
public:
    void Init() override;
    void Refresh() override;
    /// Does nothing while an advance is pending or its effect plays.
    void ClickClose(Object* button) override;

    void OnCreate() override;

private:
    void OnOpen(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void PlayerInfoUpdate();
    void ShowConditions();
    void RareImgSetting(int upgrade);

    bool IsEffectPlay() const { return request || !effect.Done(); }
    bool CanAdvance() const;
    void ArtifactAdvanceUp(Object* button);
    void PremiumUp();
    void AdvanceFinish(int result);
    Routine PlayAdvanceEffect();

    std::shared_ptr<Model::p_artifact> p_artifact;
    Pending request;
    RoutineHandle effect;

    WeakRef<Label> labelName;
    WeakRef<ArtifactBox> box;
    WeakRef<Label> labelLevel;
    WeakRef<Object> goRarities;
    WeakRef<Sprite> spriteBeforeRare;
    WeakRef<Sprite> spriteAfterRare;
    WeakRef<Sprite> spriteLastRare; // in place of the other two when there is no further step
    WeakRef<Table> info;
    WeakRef<Object> goNext; // the heading over what the next step adds
    WeakRef<Label> labelMaxLevel;
    WeakRef<Label> labelAddEffect;
    WeakRef<Sprite> spriteCost1;
    WeakRef<Label> labelCost1; // copies
    WeakRef<Label> labelCost2; // high elixir
    WeakRef<Label> labelLevelCondition;
    WeakRef<PayButton> buttonAdvance;
    WeakRef<Object> goMaxAdvance;
    WeakRef<Object> advanceEffects; // one for each step
};
