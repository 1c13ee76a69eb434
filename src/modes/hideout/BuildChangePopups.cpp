#include "modes/hideout/BuildChangePopups.h"

#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/Waiting.h"

COMPONENT(BuildMaterialChangePopup);
COMPONENT(BuildGetEffectChangePopupCtr);

void BuildChangePopup::OnCreate() {
    Bind(labelTitle, "TitleBG/Label");
    Bind(before, "Before");
    Bind(after, "After");
    Bind(goAfterMessage, "LabelMessage");
    Bind(buttonFree, "ButtonComplete");
    Bind(buttonsPaid[0], "ButtonComplete2");
    Bind(buttonsPaid[1], "ButtonComplete3");
    SetClick(*buttonFree, {this, &BuildChangePopup::ChangeFree});
    for (const auto& button : buttonsPaid) SetClick(*button, {this, &BuildChangePopup::Change});
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    EventManager::Ins().AddListener(config.opening, {this, &BuildChangePopup::OnEvent});
    // A new day posts this event, too, and makes the first change free.
    EventManager::Ins().AddListener(GET_ITEM, {this, &BuildChangePopup::ButtonInfoUpdaet});
}

void BuildChangePopup::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    r_builder_effect = parameters[1].Record<Model::r_builder_effect>();
    p_build_effect = parameters[3].Record<Model::p_build_effect>();
    labelTitle->SetText(Message::GetMessage(config.title));
    ShowJob(*before, *p_build_effect);
    after->SetActive(false);
    goAfterMessage->SetActive(true);
    Open();
    ButtonInfoUpdaet();
    SoundManager::Click();
}

void BuildChangePopup::ButtonInfoUpdaet() {
    if (!Showing()) return;
    const auto changes = FindOne(Data().p_build_change_free, &Model::p_build_change_free::builder_id,
                                 p_build_effect->builder_id);
    const int used = (*changes).*config.freeUsed;
    buttonFree->SetActive(used == 0);
    for (size_t i = 0; i < buttonsPaid.size(); ++i) {
        buttonsPaid[i]->SetActive(used == 1);
        buttonsPaid[i]->Get<PayButton>()->Show(Prices()[i].item, Prices()[i].count);
    }
}

void BuildChangePopup::ChangeAfterInfoUpdate() {
    ShowJob(*before, *p_build_effect);
    p_build_effect = FindJob(p_build_effect->builder_id, Model::JobPrepared);
    ShowJob(*after, *p_build_effect);
    after->SetActive(true);
    goAfterMessage->SetActive(false);
}

void BuildChangePopup::ChangeFree() {
    SoundManager::Click();
    Send({});
}

void BuildChangePopup::Change(Object* go) {
    SoundManager::Click();
    const bool isFirst = go == buttonsPaid[0].Get();
    const Price price = Prices()[isFirst ? 0 : 1];
    if (!price.CanPay()) return;
    if (!isFirst) return Send(price);

    const std::string title = Message::GetMessage(config.title);
    const auto yes = [this, price](Object*) {
        Send(buttonFree->Active() ? Price{} : price); // a new day may have made it free
    };
    PopupManager::Ins().PopupCommonYesNo(
        Message::GetMessage("CONFIRM_USE_DIA_1", {title, std::to_string(price.count)}), title,
        DisableButtonUntil(*go, this, yes));
}

void BuildChangePopup::Send(Price price) {
    const auto answered = [this, price](int result) {
        if (result != 1) return;
        Post(config.result, this);
        if (price.item == Item::Dia) PostDiaSpent(this, price.count);
        ChangeAfterInfoUpdate();
        ButtonInfoUpdaet();
    };
    // Clicks are blocked, since a job started now would be paid for with the material that it had before.
    (DataUpdateManager::Ins().*config.call)(p_build_effect->builder_id, price.item, price.BalanceAfter(),
                                            BlockClicksUntil(this, answered));
}

// ---- material

BuildMaterialChangePopup::BuildMaterialChangePopup()
    : BuildChangePopup({BUILD_MATERIAL_CHANGE_POPUP_OPEN, BUILD_MATERIAL_CHANGE_RESULT,
                        "CONSUM_MATERIAL_CHANGE", &Model::p_build_change_free::material,
                        &DataUpdateManager::ChangeBuildMaterial}) {}

std::array<Price, 2> BuildMaterialChangePopup::Prices() const {
    const Model::r_build_change& row = *Data().r_build_change;
    return {{{row.material_change_cost1, row.material_change_cost1_count},
             {row.material_change_cost2, row.material_change_cost2_count}}};
}

void BuildMaterialChangePopup::ShowJob(const Object& side, const Model::p_build_effect& job) const {
    const Price material = BuildMaterial(*BuildRow(job), *r_builder_effect);
    side.Find("Sprite")->Get<Sprite>()->SetSprite(std::to_string(material.item));
    side.Find("Label")->Get<Label>()->SetText("x" + std::to_string(material.count));
}

// ---- effect

BuildGetEffectChangePopupCtr::BuildGetEffectChangePopupCtr()
    : BuildChangePopup({BUILD_STAT_CHANGE_POPUP_OPEN, BUILD_STAT_CHANGE_RESULT, "GET_EFFECT_CHANGE",
                        &Model::p_build_change_free::effect, &DataUpdateManager::ChangeBuildGetEffect}) {}

std::array<Price, 2> BuildGetEffectChangePopupCtr::Prices() const {
    const Model::r_build_change& row = *Data().r_build_change;
    return {{{row.stat_change_cost1, row.stat_change_cost1_count},
             {row.stat_change_cost2, row.stat_change_cost2_count}}};
}

void BuildGetEffectChangePopupCtr::ShowJob(const Object& side, const Model::p_build_effect& job) const {
    side.Find("TitleLabel")->Get<Label>()->SetText(EffectName(job.effect_id));
    side.Find("Label")->Get<Label>()->SetText(EffectValue(job.effect_id, job.effect_value));
}
