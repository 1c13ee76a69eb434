/*
 * Ties the list of owned artifacts to the popups that change it. The exchange and the store open
 * from buttons here, while the rows of the list ask for the level-up and the advance by events.
 */
#pragma once

#include "core/model/PlayerGear.h"
#include "core/state/EventManager.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "gear/relics/RelicBuyButton.h"
#include "gear/relics/RelicGetEffect.h"

/// The artifacts' tab: those that the player owns, and the ways to get more. Locked until late in the game.
class ArtifactCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;

    void OnCreate() override;

private:
    void SetItemScrollView();
    // parameters[0] is the hold_effect of the artifact that changed; it is passed on as it came.
    void OptionInfoUpdate(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void ClickChangeBtn();
    void ClickArtifactStore();

    void BuyArtifact();
    void BuyArtifactResult(int result, std::shared_ptr<Model::p_artifact> bought);

    WeakRef<Object> goLock;
    WeakRef<Label> labelLock;
    WeakRef<Object> goBottom;
    WeakRef<Object> goEmpty;
    WeakRef<Label> labelCount;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> table;
    WeakRef<RelicBuyButton> buyButton;
    WeakRef<RelicGetEffect> getEffect;
    // The popups are held by their base class, as the tab calls just Init and Open on them.
    WeakRef<ScreenCtr> artifactLevelUpCtr;
    WeakRef<ScreenCtr> artifactAdvanceUpCtr;
    WeakRef<ScreenCtr> artifactChangePopupCtr;
    WeakRef<ScreenCtr> artifactStoreCtr;
};
