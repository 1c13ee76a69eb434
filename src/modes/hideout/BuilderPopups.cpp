/*
 * Runs the list of builders and the popups for hiring and enhancing one. A button in a row posts
 * an event, the popup takes the record from its parameters and shows it, and a successful request
 * posts a result event, upon which the list fills its rows again. Answers may arrive after a popup
 * was closed or opened for another builder, so the handlers check for that before they close it or
 * play effects.
 */
#include "modes/hideout/BuilderPopups.h"

#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/OptionText.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(BuilderPopupCtr);
COMPONENT(BuilderBuyPopupCtr);
COMPONENT(BuilderEnhancePopupCtr);

// ---- the list

void BuilderPopupCtr::OnCreate() {
    Bind(table, "ScrollView/Table");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    EventManager::Ins().AddListener(BUILDER_POPUP_OPEN, {this, &BuilderPopupCtr::OnOpen});
    // These are the events after which a row's owner, level, job or affordable prices may differ.
    EventManager::Ins().AddListener({BUILDER_BUY_RESULT, BUILDER_ENHANCE_RESULT, BUILD_MATERIAL_CHANGE_RESULT,
                                     BUILD_STAT_CHANGE_RESULT, BUILD_START_RESULT, BUILD_NOW_COMPLETE_RESULT,
                                     GET_ITEM},
                                    {this, &BuilderPopupCtr::Refresh});
}

void BuilderPopupCtr::OnOpen() {
    // Opening comes first, because Refresh returns at once while the popup is not showing.
    Open();
    Refresh();
    SoundManager::Click();
}

void BuilderPopupCtr::Refresh() {
    if (!Showing()) return;
    const auto& builders = Data().r_builder_list;
    // Row i belongs to builder i. Each init reads the player's data again, so no row has to be
    // updated singly.
    const auto rows = MakeRows<BuilderCtr>(table->object(), builders.size());
    for (size_t i = 0; i < builders.size(); ++i) rows[i]->init(builders[i]);
    table->Reposition();
}

// ---- purchase

void BuilderBuyPopupCtr::OnCreate() {
    Bind(labelMessage, "LabelMessage");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    BindClick(this, "ButtonBuy", &BuilderBuyPopupCtr::Buy);
    EventManager::Ins().AddListener(BUILDER_BUY_POPUP_OPEN, {this, &BuilderBuyPopupCtr::OnEvent});
}

void BuilderBuyPopupCtr::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    r_builder = parameters[0].Record<Model::r_builder>();
    // The first two entries keep these literal texts if buy_cost names no known item; the
    // builder's name is filled in either way.
    std::vector<std::string> values{"#value1", "#value2", Message::GetMessage(r_builder->builder_name_tk)};
    if (const auto item = FindItem(r_builder->buy_cost)) {
        values[0] = Message::GetMessage(item->item_name_tk);
        values[1] = std::to_string(r_builder->buy_cost_count);
    }
    labelMessage->SetText(Message::GetMessage("BUILDER_BUY_MESSAGE", values));
    Open();
}

void BuilderBuyPopupCtr::Buy(Object* go) {
    const Price price{r_builder->buy_cost, r_builder->buy_cost_count};
    // The price and the record are copied, since r_builder may be replaced by another opening
    // before the answer comes.
    const auto answered = [this, price, hired = r_builder](int result) {
        if (result != 1) return;
        Post(BUILDER_BUY_RESULT, this);
        PostDiaSpent(this, price.count);
        if (r_builder == hired) Close(); // otherwise it asks about another one by now
    };
    // The request carries the balance that remains after the payment, not the price.
    DataUpdateManager::Ins().BuyBuilder(r_builder->builder_id, price.BalanceAfter(),
                                        DisableButtonUntil(*go, this, answered));
}

// ---- enhancement

static std::string BuilderEffectText(int effect_id, float own) {
    // The option's row decides the unit: a value text of "5" becomes "5%" when option_value is 1
    // and stays "5" otherwise.
    const bool isPercent = OptionRow(State::OPTION(effect_id)).option_value == 1;
    return EffectName(effect_id) + " " + ReductionValue(effect_id, own) + (isPercent ? "%" : "");
}

void BuilderEnhancePopupCtr::OnCreate() {
    Bind(labelTitle, "TitleBG/Label");
    Bind(spriteUnit, "Unit");
    Bind(labelCurEffectLabel1, "Current/Label1");
    Bind(labelCurEffectLabel2, "Current/Label2");
    Bind(labelNextEffectLabel1, "Next/Label1");
    Bind(labelNextEffectLabel2, "Next/Label2");
    Bind(balance, "Balances/Balance");
    Bind(ButtonEnhance, "ButtonEnhance");
    Bind(ButtonConfirm, "ButtonConfirm");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    BindClick(this, "ButtonConfirm", &PopupCtr::ClickClose);
    BindClick(this, "ButtonEnhance", &BuilderEnhancePopupCtr::Enhance);
    EventManager::Ins().AddListener(BUILDER_ENHANCE_POPUP_OPEN, {this, &BuilderEnhancePopupCtr::OnEvent});
    EventManager::Ins().AddListener(GET_ITEM, {this, &BuilderEnhancePopupCtr::Refresh});
}

void BuilderEnhancePopupCtr::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    p_builder = parameters[0].Record<Model::p_builder>();
    // InfoUpdate does not test whether the popup shows, so it can fill the texts before the popup
    // opens.
    InfoUpdate();
    Open();
    SoundManager::Click();
}

void BuilderEnhancePopupCtr::Refresh() {
    // GET_ITEM can arrive before the first opening, when there is no builder to show yet.
    if (Showing()) InfoUpdate();
}

void BuilderEnhancePopupCtr::InfoUpdate() {
    const auto now = BuilderLevelRow(p_builder->enhance_lv);
    // At level 3 this compares rows 3 and 4. At the highest level there is no next row, and the
    // stored pointer is empty.
    const auto next = r_next_builder_effect = BuilderLevelRow(p_builder->enhance_lv + 1);
    labelTitle->SetText(BuilderTitle(p_builder->builder_id, p_builder->enhance_lv));
    if (const int unit = BuilderUnit(p_builder->builder_id))
        spriteUnit->SetSprite(std::to_string(unit) + "_M");
    balance->Show(now->enhance_cost);

    labelCurEffectLabel1->SetText(BuilderEffectText(now->effect_1, now->effect_1_value));
    labelCurEffectLabel2->SetText(BuilderEffectText(now->effect_2, now->effect_2_value));
    labelNextEffectLabel1->SetText(next ? BuilderEffectText(next->effect_1, next->effect_1_value)
                                        : EffectName(now->effect_1) + " MAX");
    labelNextEffectLabel2->SetText(next ? BuilderEffectText(next->effect_2, next->effect_2_value)
                                        : EffectName(now->effect_2) + " MAX");
    // Just one of the two buttons shows: enhance while there is a next level, else confirm, which
    // only closes the popup.
    ButtonEnhance->SetActive(next != nullptr);
    ButtonConfirm->SetActive(!next);
    if (!next) return;
    // The price is read from the row of the level to be reached, not from the current one.
    const Price price = BuilderLevelPrice(*next);
    ButtonEnhance->Get<PayButton>()->Show(price.item, price.count, Num::MarkNum(price.count));
}

void BuilderEnhancePopupCtr::Enhance() {
    // Relies on a next level: InfoUpdate hides the button when there is none.
    const Price price = BuilderLevelPrice(*r_next_builder_effect);
    if (!price.CanPay()) return;
    SoundManager::Click();
    // The opening is noted when the request is sent and tested when the answer arrives, so
    // OnEnhanced knows whether the player is still looking at the same one.
    const auto enhanced = [this, opening = ThisOpening()](int result) {
        if (result == 1) OnEnhanced(bool(opening));
    };
    DataUpdateManager::Ins().EnhanceBuilder(p_builder->builder_id, price.BalanceAfter(),
                                            p_builder->enhance_lv,
                                            DisableButtonUntil(*ButtonEnhance, this, enhanced));
}

void BuilderEnhancePopupCtr::OnEnhanced(bool isStillOpen) {
    // Reads the record anew, so that InfoUpdate works with the current level. If the popup has
    // moved on to another builder, it is that one which is read again.
    p_builder = OwnedBuilder(p_builder->builder_id);
    InfoUpdate();
    // Both events go out even if the popup was closed, because other views show the level and the
    // resources too.
    Post(BUILDER_ENHANCE_RESULT, this);
    Post(EQUIP_RESOURCE_REFRESH, this);
    if (!isStillOpen) return; // or it shows another builder by now
    SoundManager::Instance().PlaySFX(SoundManager::SFX_ENHANCE_EFFECT);
    enhanceEffect.Fly(object(), *ButtonEnhance, spriteUnit->object().WorldPosition(),
                      AimedSparks::ForLevels(1));
}
