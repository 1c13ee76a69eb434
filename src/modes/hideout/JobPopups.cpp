/*
 * Runs the two popups of a builder's job. Each one takes its records from the event that opens it,
 * sends its request with clicks blocked, and acts only on the result 1; any other result leaves it
 * open. On success it posts a result event and closes. The popup for completion at once also
 * updates the job's record and the row that opened it.
 */
#include "modes/hideout/JobPopups.h"

#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/Waiting.h"

COMPONENT(BuildStartPopupCtr);
COMPONENT(BuildNowCompletePopupCtr);

// ---- start

void BuildStartPopupCtr::OnCreate() {
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    BindClickWithSound(this, "ButtonStart", &BuildStartPopupCtr::BuildStart);
    EventManager::Ins().AddListener(BUILD_START_POPUP_OPEN, {this, &BuildStartPopupCtr::OnEvent});
}

void BuildStartPopupCtr::OnEvent(EVENT_TYPE, Component*, const Parameters& parameters) {
    r_build = parameters[0].Record<Model::r_build>();
    r_builder_effect = parameters[1].Record<Model::r_builder_effect>();
    p_build_effect = parameters[2].Record<Model::p_build_effect>();
    Open();
    SoundManager::Click();
}

void BuildStartPopupCtr::BuildStart() {
    // Computed at the click and not at the opening, so that the request carries the current
    // balance and reductions.
    const Price material = BuildMaterial(*r_build, *r_builder_effect);
    const auto answered = [this](int result) {
        if (result != 1) return;
        Post(BUILD_START_RESULT, this);
        Close();
    };
    // Clicks are blocked, since the answer may change what another builder's job costs.
    DataUpdateManager::Ins().StartBuild(p_build_effect->builder_id, material.item, material.BalanceAfter(),
                                        BuildSeconds(*r_build, *r_builder_effect),
                                        BlockClicksUntil(this, answered));
}

// ---- completion at once

void BuildNowCompletePopupCtr::OnCreate() {
    Bind(buttons[0], "ButtonComplete");
    Bind(buttons[1], "ButtonComplete2");
    Bind(countdown, "Time/Label");
    // Both buttons share one handler, which tells them apart by the clicked object.
    for (const auto& button : buttons) SetClick(*button, {this, &BuildNowCompletePopupCtr::NowComplete});
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    EventManager::Ins().AddListener(BUILD_NOW_COMPLETE_POPUP_OPEN,
                                    {this, &BuildNowCompletePopupCtr::OnEvent});
    EventManager::Ins().AddListener(GET_ITEM, {this, &BuildNowCompletePopupCtr::Refresh});
}

void BuildNowCompletePopupCtr::OnEvent(EVENT_TYPE, Component* sender, const Parameters& parameters) {
    const auto build = parameters[0].Record<Model::r_build>();
    p_build_effect = parameters[1].Record<Model::p_build_effect>();
    // The sender must be on the object that has the row's BuilderCtr, since the row is updated
    // after the payment.
    builderCtr = sender->object().Get<BuilderCtr>();
    // In the order of the buttons: the first button pays complete_cost1, the second
    // complete_cost2.
    prices = {{{build->complete_cost1, build->complete_cost1_count},
               {build->complete_cost2, build->complete_cost2_count}}};
    countdown->Run(p_build_effect->complete_time, {this, &ScreenCtr::Close});
    Open();
    // Must follow Open, because Refresh does nothing while the popup isn't showing.
    Refresh();
}

void BuildNowCompletePopupCtr::Refresh() {
    // GET_ITEM also arrives while the popup is closed, even before the first opening has set any
    // prices.
    if (!Showing()) return;
    for (size_t i = 0; i < buttons.size(); ++i)
        buttons[i]->Get<PayButton>()->Show(prices[i].item, prices[i].count);
}

void BuildNowCompletePopupCtr::NowComplete(Object* go) {
    const Price price = prices[go == buttons[0].Get() ? 0 : 1];
    if (!price.CanPay()) return;
    SoundManager::Click();
    const int builder_id = p_build_effect->builder_id;
    // Captures copies of the row, the builder and the price, so that the answer is applied to what
    // was clicked, whatever the members hold by then.
    const auto answered = [this, row = builderCtr, builder_id, price](int result) {
        if (result == 1) OnCompleted(*row, builder_id, price);
    };
    // Clicks are blocked, so that neither the other button nor the row's confirmation finishes the job
    // again.
    DataUpdateManager::Ins().NowCompleteBuild(builder_id, price.item, price.BalanceAfter(),
                                              BlockClicksUntil(this, answered));
}

void BuildNowCompletePopupCtr::OnCompleted(BuilderCtr& row, int builder_id, Price paid) {
    // Looks the job up again instead of using p_build_effect, so that the record changed is the
    // one now in the player's data.
    const BuildJob job = FindJob(builder_id, Model::JobRunning);
    // Set before the row gets the job, so that the row sees it as ending now.
    job->complete_time = ServerNow();
    Post(BUILD_NOW_COMPLETE_RESULT, this, {job->effect_id});
    row.SetConfirmButtonNowFinish(job);
    if (paid.item == Item::Dia) PostDiaSpent(this, paid.count);
    Close();
}
