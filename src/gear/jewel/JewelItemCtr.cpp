#include "gear/jewel/JewelItemCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/OptionText.h"
#include "gear/jewel/JewelRules.h"
#include "growth/LevelUpEffect.h"
#include "net/DataUpdateManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(JewelItemCtr);

void JewelItemCtr::OnCreate() {
    Bind(spriteIcon, "PF_SkillIcon/Background/Sprite");
    Bind(labelLevel, "PF_SkillIcon/Level");
    Bind(labelName, "Name");
    Bind(labelTreasureInfo, "Info");
    Bind(labelTreasureInfo2, "Info2");
    for (LevelUpWay& way : ways) {
        const std::string name = way.type == WithElixir ? "Up" : "Premium";
        Bind(way.button, name + "Button");
        Bind(way.maxMark, name + "Max");
        SetClick(way.button->object(), {this, [this, &way](Object*) { ClickUp(way); }});
    }
}

void JewelItemCtr::Init(std::shared_ptr<Model::p_treasure> own, int batch) {
    if (!p_treasure)
        EventManager::Ins().AddListener(
            {JEWEL_1, JEWEL_10, JEWEL_100, TREASURE_LEVEL_UP, GET_ELIXIR, GET_HIGH_ELIXIR, GET_ITEM},
            {this, &JewelItemCtr::OnEvent});
    p_treasure = std::move(own);
    r_treasure = JewelRow(p_treasure->treasure_id);
    NextLevelUp = batch;
    ways[WithElixir].item = r_treasure->cost_num;
    ways[WithHighElixir].item = Item::HighElixir;
    spriteIcon->SetSprite(std::to_string(r_treasure->treasure_id));
    labelName->SetText(Message::GetMessage(r_treasure->treasure_name_tk));
    SetInfo();
}

void JewelItemCtr::MaxOnOff(bool showsMaxed) { object().SetActive(showsMaxed || LevelsLeft() > 0); }

void JewelItemCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters&) {
    if (type == JEWEL_1) NextLevelUp = 1;
    if (type == JEWEL_10) NextLevelUp = 10;
    if (type == JEWEL_100) NextLevelUp = 100;
    SetCost();
}

// ---- what is shown

void JewelItemCtr::SetInfo() {
    const Model::r_option& option = OptionRow(State::OPTION(r_treasure->hold_effect));
    shownLevel = p_treasure->level;
    basic_effect_value = JewelValue(*r_treasure, shownLevel);
    labelLevel->SetText(Message::GetMessage("TREASURE_LEVEL", {std::to_string(shownLevel)}));
    labelTreasureInfo->SetText(Message::GetMessage(option.option_text_tk));
    labelTreasureInfo2->SetText(JewelValueText(option, basic_effect_value));
    if (const auto next = Data().r_treasure_cost_list.Find(r_treasure->treasure_id))
        costList.Set(next->cost, r_treasure->cost_glowth, Num::Percent(0));
    SetCost();
}

void JewelItemCtr::SetCost() {
    if (!p_treasure || !Showing()) return;
    const int maxLevels = std::min(NextLevelUp, LevelsLeft());
    for (const LevelUpWay& way : ways) way.ShowMax(maxLevels <= 0);
    if (maxLevels <= 0) return;

    LevelUpWay& elixir = ways[WithElixir];
    LevelUpWay& highElixir = ways[WithHighElixir];
    highElixir.offer = HighElixirOffer(highElixir.Balance(), maxLevels);
    ShowOffer(highElixir);

    if (!costList.Known()) return elixir.button->object().SetActive(false);
    elixir.offer = PricedOffer(costList, elixir.Balance(), maxLevels);
    ShowOffer(elixir);
}

void JewelItemCtr::ShowOffer(const LevelUpWay& way) {
    const auto& [levels, price] = way.offer;
    const BigInteger gain = JewelValueAfter(*r_treasure, basic_effect_value, levels) - basic_effect_value;
    way.button->Show(JewelGainText(OptionRow(State::OPTION(r_treasure->hold_effect)), gain, levels),
                     Num::MarkNum(price), way.IsPayable());
}

// ---- level-up

/// Takes a copy of the way, since elixir that comes in meanwhile may change what the button offers.
void JewelItemCtr::ClickUp(LevelUpWay way) {
    if (!way.IsPayable()) return;
    const auto yes = [this, way](Object*) { LevelUp(way); };
    ConfirmLevelUp(way, r_treasure->treasure_name_tk, DisableButtonUntil(way.button->object(), this, yes));
}

void JewelItemCtr::LevelUp(const LevelUpWay& way) {
    if (!way.IsPayable()) return;
    const auto finish = [this, way](int result, int) { LevelUpFinish(result, way); };
    DataUpdateManager::Ins().TreasureLevelUp(r_treasure->treasure_id, way.type, way.offer.levels,
                                             BalanceWithout(way.item, way.offer.price), p_treasure->level,
                                             DisableButtonUntil(way.button->object(), this, finish));
}

void JewelItemCtr::LevelUpFinish(int result, const LevelUpWay& way) {
    // The reply to a refusal may bring a higher level, too: that of an earlier request whose answer was lost.
    if (result != 1 && p_treasure->level == shownLevel) return;
    SetInfo();
    Post(TREASURE_LEVEL_UP, this, {r_treasure->hold_effect});
    if (result != 1) return;

    if (way.type == WithElixir) Post(CONSUM_ELIXIR_EFFECT, this, {way.offer.price});
    Post(JEWEL_RESOURCE_REFRESH, this);
    Post(TUTORIAL_CHECK, this, {State::TUTORIAL::TREASURE_ENHANCE, way.offer.levels});
    PlayLevelUpEffect(*this, enhanceEffect, spriteIcon->object(), 0.9f);
}
