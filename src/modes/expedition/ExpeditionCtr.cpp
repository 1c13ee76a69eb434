/*
 * Shows the stage to fight next and the last cleared one, and starts a fight or a sweep from
 * there. Open looks both stages up and keeps them in members that the button handlers use, so it
 * has to run before them. With a ticket, a button opens a popup that asks first; after an advert,
 * the popup's Join or Sweep is called directly at a price of 0 tickets. The end of an expedition
 * opens the window again, while a finished sweep updates only the buttons.
 */
#include "modes/expedition/ExpeditionCtr.h"

#include "battle/modes/ModeRules.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/ui/TouchArea.h"
#include "modes/shared/Tickets.h"
#include "shell/UIManager.h"
#include "shell/services/SoundManager.h"

COMPONENT(ExpeditionCtr);

void ExpeditionCtr::OnCreate() {
    ModeWindow::OnCreate();
    Bind(bosses, "CurExpedition/Boss");
    Bind(labelCurStep, "CurExpedition/LabelStep");
    Bind(labelHp, "CurExpedition/LabelHp");
    Bind(labelCurRewardAmount, "CurExpedition/LabelReward");
    Bind(buttonJoin, "CurExpedition/ButtonJoin");
    Bind(buttonJoinAd, "CurExpedition/ButtonJoinAd");
    Bind(goBeforeExpedition, "BeforeExpedition");
    Bind(goNothingCleared, "NothingCleared");
    Bind(labelBeforeStep, "BeforeExpedition/LabelStep");
    Bind(labelBeforeRewardAmount, "BeforeExpedition/LabelReward");
    Bind(buttonSweep, "BeforeExpedition/ButtonSweep");
    Bind(buttonSweep10, "BeforeExpedition/ButtonSweep10");
    Bind(buttonSweepAd, "BeforeExpedition/ButtonSweepAd");
    Bind(expeditionJoinCtr, "Popup/ExpeditionJoin");
    Bind(expeditionSweepCtr, "Popup/ExpeditionSweep");

    SetClick(buttonJoin->object(), {this, &ExpeditionCtr::Join});
    for (const auto& button : {buttonSweep, buttonSweep10})
        SetClick(button->object(), {this, &ExpeditionCtr::Sweep});
    SetClick(*buttonJoinAd, {this, &ExpeditionCtr::JoinAd});
    SetClick(*buttonSweepAd, {this, &ExpeditionCtr::SweepAd});
    EventManager::Ins().AddListener(EXPEDITION_END, {this, &ExpeditionCtr::Open});
    EventManager::Ins().AddListener(EXPEDITION_SWEEP_REULST, {this, &ExpeditionCtr::ButtonInfoUpdate});
}

void ExpeditionCtr::Open() {
    const int next = Data().p_expedition->expedition_id;
    r_before_expedition = ExpeditionStage(next - 1);
    r_expedition = ExpeditionStage(next);
    if (!r_expedition) r_expedition = Data().r_expedition_list.back(); // all are cleared: the last one stays
    InfoCurExpeditionUpdate();
    InfoBeforeExpeditionUpdate();
    ButtonInfoUpdate();
    ModeWindow::Open();
}

void ExpeditionCtr::ClickClose(Object* button) {
    ModeWindow::ClickClose(button);
    Ui().ContentsOpen();
}

// ---- what it shows

void ExpeditionCtr::InfoCurExpeditionUpdate() {
    bosses->Show(*r_expedition);
    // Once everything is cleared, both members hold the last stage: with 30 stages and a next id
    // of 31, the one before is stage 30, and so is the fallback. This compares pointers, not ids,
    // so both have to be the list's own record.
    const bool isAllCleared = r_expedition == r_before_expedition;
    Find("CurExpedition/Next")->SetActive(!isAllCleared);
    labelCurStep->SetText(Message::GetMessage(r_expedition->expedition_name_tk));
    labelHp->SetText(Num::MarkNum(ExpeditionHp(*r_expedition)));
    labelCurRewardAmount->SetText(ClearRewardText(*r_expedition));
}

void ExpeditionCtr::InfoBeforeExpeditionUpdate() {
    // The sweep buttons lie below BeforeExpedition. Hiding it at the first stage also takes them
    // out of reach while there is no stage to sweep.
    goBeforeExpedition->SetActive(bool(r_before_expedition));
    goNothingCleared->SetActive(!r_before_expedition);
    if (!r_before_expedition) return;
    labelBeforeStep->SetText(Message::GetMessage(r_before_expedition->expedition_name_tk));
    labelBeforeRewardAmount->SetText(ClearRewardText(*r_before_expedition));
}

void ExpeditionCtr::ButtonInfoUpdate() {
    for (const auto& button : {buttonJoin, buttonSweep, buttonSweep10})
        button->ShowEnabled(expeditionTickets.Any());
    // Without tickets the button reads "x1" and not "x0".
    buttonSweep10->SetAmount("x" + std::max<BigInteger>(expeditionTickets.Count(), 1).Text());
    const bool byAdvert = expeditionTickets.OffersAdvert();
    // The advert buttons take the places of the plain join and sweep buttons. The button for all
    // tickets has no advert version and stays where it is.
    for (const auto& button : {buttonJoin, buttonSweep}) button->object().SetActive(!byAdvert);
    for (const auto& button : {buttonJoinAd, buttonSweepAd}) button->SetActive(byAdvert);
}

// ---- its buttons

void ExpeditionCtr::Join() {
    if (!expeditionTickets.Any()) return;
    SoundManager::Click();
    expeditionJoinCtr->init(r_expedition);
}

void ExpeditionCtr::Sweep(Object* button) {
    if (!expeditionTickets.Any()) return;
    SoundManager::Click();
    // Both sweep buttons share this handler, and the sender tells them apart. With 7 tickets,
    // buttonSweep10 asks for 7 runs and the other one for 1.
    expeditionSweepCtr->init(r_before_expedition,
                             button == &buttonSweep10->object() ? int(expeditionTickets.Count()) : 1);
}

void ExpeditionCtr::JoinAd() {
    const auto paid = [this] {
        ButtonInfoUpdate(); // that may have been the last advert
        expeditionJoinCtr->Join(r_expedition, 0);
    };
    expeditionTickets.PayByAdvert({this, paid});
}

void ExpeditionCtr::SweepAd() {
    const auto paid = [this] {
        ButtonInfoUpdate();
        expeditionSweepCtr->Sweep(*r_before_expedition, 1, 0);
    };
    expeditionTickets.PayByAdvert({this, paid});
}
