#include "gear/jewel/JewelCtr.h"

#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "gear/jewel/JewelRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(JewelCtr);

static constexpr struct {
    int levels;
    EVENT_TYPE event;
} jewelBatches[] = {{100, JEWEL_100}, {10, JEWEL_10}, {1, JEWEL_1}}; // by tab

void JewelCtr::OnCreate() {
    Bind(filter, "Bottom/JewelBG/MaxButton");
    Bind(labelCount, "Bottom/JewelBG/JewelCount");
    Bind(goMax, "Bottom/JewelBG/Max");
    Bind(goBuyInfo, "Bottom/JewelBG/Info");
    Bind(buyButton, "Bottom/JewelBG/BuyButton");
    Bind(goEmpty, "Bottom/Empty");
    Bind(scrollView, "Bottom/ScrollView");
    Bind(table, "Bottom/ScrollView/Grid");
    Bind(getEffect, "RelicsGetEffect");
    tabs.Bind(*this, {"Top/LevelUpHundred", "Top/LevelUpTen", "Top/LevelUpOne"}, TabRow::gearLook,
              {this, &JewelCtr::ClickLvTabButton}, SoundManager::Silent);
    tabs.Select(2);
    filter->OnChange({this, &JewelCtr::MaxOnoff});
}

void JewelCtr::Init() {
    buyButton->SetOffer("COMMON_TREASURE", jewelPrice, {this, &JewelCtr::BuyTreasure}, SoundManager::Silent);
    EventManager::Ins().AddListener(TREASURE_LEVEL_UP, {this, &JewelCtr::OnLevelUp});
    EventManager::Ins().AddListener(JEWEL_REFRESH, {this, &JewelCtr::SetItemScrollView});
    JewelOptionCal();
}

void JewelCtr::Open() {
    SetItemScrollView();
    ScreenCtr::Open();
}

// ---- the list

void JewelCtr::SetItemScrollView() {
    const size_t owned = Data().p_treasure_list.size(), all = Data().r_treasure_list.size();
    labelCount->SetText(std::to_string(owned) + "/" + std::to_string(all));
    goEmpty->SetActive(owned == 0);
    goMax->SetActive(owned == all);
    goBuyInfo->SetActive(owned != all);
    buyButton->object().SetActive(owned != all);

    JewelItemCtrList = MakeRows<JewelItemCtr>(table->object(), owned);
    auto row = JewelItemCtrList.begin();
    for (const auto& [id, own] : Data().p_treasure_list) (*row++)->Init(own, level);
    MaxOnoff();
}

void JewelCtr::MaxOnoff() {
    filter->Apply(JewelItemCtrList, *table);
    scrollView->Reset();
}

void JewelCtr::ClickLvTabButton(int tab) {
    if (std::exchange(tappedTab, tab) == tab) return;
    SoundManager::Click();
    level = jewelBatches[tab].levels;
    Post(jewelBatches[tab].event, this);
}

// ---- the player's stats

void JewelCtr::OnLevelUp(EVENT_TYPE, Component*, const Parameters& parameters) {
    OptionInfoUpdate(parameters[0].Int());
}

void JewelCtr::OptionInfoUpdate(int option_id) {
    JewelOptionCal();
    Post(TREASURE_CAL_COMPLETE, this, {option_id});
}

// ---- purchase

void JewelCtr::BuyTreasure() {
    DataUpdateManager::Ins().BuyTreasure(BalanceWithout(Item::Dia, jewelPrice),
                                         BlockClicksUntil(this, &JewelCtr::BuyTreasureResult));
}

void JewelCtr::BuyTreasureResult(int result, std::shared_ptr<Model::p_treasure> bought) {
    Post(GET_DIA, this);
    if (result == 1) Post(CONSUM_DIA_EFFECT, this, {jewelPrice});
    Post(JEWEL_RESOURCE_REFRESH, this);
    Post(TUTORIAL_CHECK, this, {State::TUTORIAL::TREASURE_GET, 0});
    if (result != 1 || !bought) return;

    const auto jewel = JewelRow(bought->treasure_id);
    SetItemScrollView();
    OptionInfoUpdate(jewel->hold_effect);
    getEffect->Reveal(jewel->treasure_id, jewel->treasure_name_tk);
}
