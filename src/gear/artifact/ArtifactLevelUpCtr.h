/*
 * Keeps one offer for each way to pay, worked out in Refresh and left as it is when just the
 * balance changes.
 */
#pragma once

#include "core/model/ItemIds.h"
#include "core/state/EventManager.h"
#include "engine/motion/Particles.h"
#include "gear/artifact/ArtifactBox.h"
#include "gear/artifact/ArtifactRules.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

/// Sells an artifact's levels up to the highest of its step, for elixir or for high elixir.
class ArtifactLevelUpCtr : public PopupCtr {
public:
    void Init() override;
    // Needs p_artifact, so it can't run before an artifact has been opened.
    void Refresh() override;

    void OnCreate() override;

private:
    void OnOpen(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnBalance();
    void TabClick(int tab);
    void InfoUpdate();
    void CostInfoUpdate(LevelUpWay& way);
    void ShowOffer(const LevelUpWay& way);
    bool CanBuy(const LevelUpWay& way) const;

    // Taken by value, so that the offer survives a Refresh while the player is being asked.
    void ClickUp(LevelUpWay way);
    void LevelUp(const LevelUpWay& way);
    void LevelUpFinish(int result, const LevelUpWay& way);

    std::shared_ptr<Model::p_artifact> p_artifact;
    int levelUpAble = 1; // how many a tap may buy
    // The order matters: OnCreate finds a way by using its type as the index.
    LevelUpWay ways[2] = {{WithElixir, Item::Elixir}, {WithHighElixir, Item::HighElixir}};

    TabRow tabs;
    WeakRef<ArtifactBox> box;
    WeakRef<Label> labelName;
    WeakRef<Label> labelLevel;
    WeakRef<Label> labelBeforeValue;
    WeakRef<Particles> levelupEffect;
};
