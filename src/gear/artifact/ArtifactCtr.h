#pragma once

#include "core/model/PlayerGear.h"
#include "core/state/EventManager.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "gear/relics/RelicBuyButton.h"
#include "gear/relics/RelicGetEffect.h"

/// The artifacts' tab: those that the player owns, and the ways to more. It is locked until late in the game.
class ArtifactCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;

    void OnCreate() override;

private:
    void SetItemScrollView();
    void OptionInfoUpdate(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void ClickChangeBtn();
    void ClickArtifactStore();

    void BuyArtifact();
    void BuyArtifactResult(int result, std::shared_ptr<Model::p_artifact> bought);

    Ref<Object> goLock;
    Ref<Label> labelLock;
    Ref<Object> goBottom;
    Ref<Object> goEmpty;
    Ref<Label> labelCount;
    Ref<ScrollView> scrollView;
    Ref<Table> table;
    Ref<RelicBuyButton> buyButton;
    Ref<RelicGetEffect> getEffect;
    Ref<ScreenCtr> artifactLevelUpCtr;
    Ref<ScreenCtr> artifactAdvanceUpCtr;
    Ref<ScreenCtr> artifactChangePopupCtr;
    Ref<ScreenCtr> artifactStoreCtr;
};
