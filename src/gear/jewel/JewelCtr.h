#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "gear/jewel/JewelItemCtr.h"
#include "gear/relics/RelicBuyButton.h"
#include "gear/relics/RelicGetEffect.h"
#include "growth/MaxFilter.h"
#include "shell/widgets/TabRow.h"

/// The jewels' tab: those that the player owns, and the button that buys one more.
class JewelCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;

    void OnCreate() override;

private:
    void SetItemScrollView();
    void MaxOnoff();
    void ClickLvTabButton(int tab);
    void OnLevelUp(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OptionInfoUpdate(int option_id);

    void BuyTreasure();
    void BuyTreasureResult(int result, std::shared_ptr<Model::p_treasure> bought);

    /// One row for each owned jewel; empty before the first opening.
    std::vector<WeakRef<JewelItemCtr>> JewelItemCtrList;
    int level = 1;      // how many a tap may buy
    int tappedTab = -1; // -1: none yet, though x1 is highlighted
    TabRow tabs;
    WeakRef<MaxFilter> filter;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> table;
    WeakRef<Label> labelCount;
    WeakRef<Object> goEmpty;
    WeakRef<Object> goMax;
    WeakRef<Object> goBuyInfo;
    WeakRef<RelicBuyButton> buyButton;
    WeakRef<RelicGetEffect> getEffect;
};
