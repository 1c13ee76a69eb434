/*
 * Fills one builder's row from the player's data. The row stores its static record, and Refresh
 * derives the rest from it: whether the builder is owned, which job it has and which of the four
 * views fits. ShowView switches the parts on and off, and the other Show methods fill in the
 * texts. A button either posts an event that carries the records a popup needs, or sends a request
 * whose answer changes the data and announces it by an event.
 */
#include "modes/hideout/BuilderCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/Table.h"
#include "net/DataUpdateManager.h"
#include "net/Define.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/TwoStateButton.h"
#include "shell/widgets/Waiting.h"

COMPONENT(BuilderCtr);

static constexpr Color enoughColor = Color::Hex(0x0b6aa0), lackColor = Color::Hex(0xd22323);

// A row can be given another builder later. r_builder is empty only before the first call, so the
// test has to come before the assignment, or the parts would never be bound.
void BuilderCtr::init(std::shared_ptr<Model::r_builder> builder) {
    if (!r_builder) UISetting();
    r_builder = std::move(builder);
    spriteUnit->SetSprite(std::to_string(BuilderUnit(r_builder->builder_id)) + "_M");
    Refresh();
}

void BuilderCtr::UISetting() {
    Bind(spriteUnit, "Unit");
    Bind(labelTitle, "LabelTitle");
    Bind(labelStep, "LabelStep");
    Bind(goLock, "Lock");
    Bind(labelLock, "Lock/Label");
    Bind(goReduce, "Reduce");
    Bind(labelReduceEffect1, "Reduce/Label1");
    Bind(labelReduceEffect2, "Reduce/Label2");
    Bind(goInfo, "Info");
    Bind(labelGetEffect, "Info/Effect/Label");
    Bind(labelCounsumMaterial, "Info/Material/Label");
    Bind(spriteConsumMaterial, "Info/Material/Sprite");
    // The countdown sits on the same object as this label, so the one place shows a prepared job's
    // duration or a running job's remaining time.
    Bind(labelConsumTime, "Info/Time/Label");
    Bind(countdown, "Info/Time/Label");
    Bind(goCompleteInfo, "CompleteInfo");
    Bind(labelCompleteInfo, "CompleteInfo/Label");
    BindButtons();
}

void BuilderCtr::BindButtons() {
    const auto bind = [this](WeakRef<Object>& button, const char* name, auto click) {
        Bind(button, name);
        BindClick(this, name, click);
    };
    bind(buttonBuy, "ButtonBuy", &BuilderCtr::Buy);
    bind(buttonEnhance, "ButtonEnhance", &BuilderCtr::Enhance);
    bind(buttonBuildStart, "ButtonBuildStart", &BuilderCtr::BuildStart);
    bind(buttonComplete, "Running/ButtonComplete", &BuilderCtr::NowComplete);
    bind(buttonAd, "Running/ButtonAd", &BuilderCtr::ClickAdBtn);
    bind(buttonConfirm, "ButtonConfirm", &BuilderCtr::Complete);
    BindClick(this, "Info/Effect/Change", &BuilderCtr::GetEffectChange);
    BindClick(this, "Info/Material/Change", &BuilderCtr::MaterialChange);
}

// ---- views

void BuilderCtr::Refresh() {
    // A countdown left from an earlier job must not run on: it shares its label with the prepared
    // view and would call Refresh at its end.
    countdown->Stop();
    p_builder = OwnedBuilder(r_builder->builder_id);
    labelTitle->SetText(BuilderTitle(r_builder->builder_id, p_builder ? p_builder->enhance_lv : 1));
    if (!p_builder) return ShowForSale();

    // A running job goes before a prepared one. An owned builder must have one of the two, since
    // the code below dereferences the job.
    const BuildJob running = FindJob(r_builder->builder_id, Model::JobRunning);
    p_build_effect = running ? running : FindJob(r_builder->builder_id, Model::JobPrepared);
    if (!p_build_effect) throw std::logic_error("a builder has no job");
    r_build = BuildRow(*p_build_effect);
    r_builder_effect = BuilderLevelRow(p_builder->enhance_lv);
    // Needs the job and both static rows set above. It comes before the choice of the view because
    // all three owned views use its texts.
    ShowJob();
    if (!running) return ShowPrepared();
    // A job whose time ran out while the row was not looked at lands here directly; one that is
    // being watched gets here when its countdown calls Refresh.
    if (running->CheckEndTime()) return ShowView(View::Finished);
    ShowRunning();
}

void BuilderCtr::ShowView(View view) {
    const bool isOwned = view != View::ForSale;
    goLock->SetActive(!isOwned);
    // With an open_lv of 10 the button is hidden at player level 9 and appears at 10. The lock
    // stays until the builder is owned.
    buttonBuy->SetActive(!isOwned && Data().p_account->player_level >= r_builder->open_lv);
    buttonEnhance->SetActive(isOwned);
    goReduce->SetActive(isOwned);
    goInfo->SetActive(view == View::Prepared || view == View::Running);
    buttonBuildStart->SetActive(view == View::Prepared);
    buttonComplete->SetActive(view == View::Running);
    buttonAd->SetActive(view == View::Running && Define::Ins().CheckGlobal());
    // The advert button may just have been hidden or shown, so the table that holds it has to lay
    // out its children again.
    buttonAd->Parent()->Get<Table>()->Reposition();
    goCompleteInfo->SetActive(view == View::Finished);
    buttonConfirm->SetActive(view == View::Finished);

    // While a job runs the info stays visible, but its material and effect can no longer be
    // changed.
    for (const char* change : {"Info/Effect/Change", "Info/Material/Change"})
        Find<TwoStateButton>(change)->ShowEnabled(view == View::Prepared);
}

void BuilderCtr::ShowForSale() {
    ShowView(View::ForSale);
    buttonBuy->Get<PayButton>()->Show(BuyPrice().item, BuyPrice().count);
    labelStep->SetText("");
    labelLock->SetText(Message::GetMessage("PLAYER_LEVEL_CONDTIOIN", {std::to_string(r_builder->open_lv)}));
}

void BuilderCtr::ShowJob() {
    const Model::p_build_effect& job = *p_build_effect;
    const std::string name = EffectName(job.effect_id), value = EffectValue(job.effect_id, job.effect_value);
    labelGetEffect->SetText(name + " " + value);
    labelCompleteInfo->SetText(name + "\n" + value);
    labelStep->SetText(BuildingText(job.build_id, job.step_id));

    const auto reduction = [](int effect, float own) {
        return EffectName(effect) + " " + ReductionValue(effect, own) + "%";
    };
    labelReduceEffect1->SetText(reduction(r_builder_effect->effect_1, r_builder_effect->effect_1_value));
    labelReduceEffect2->SetText(reduction(r_builder_effect->effect_2, r_builder_effect->effect_2_value));

    const Price material = BuildMaterial(*r_build, *r_builder_effect);
    labelCounsumMaterial->SetText("x" + std::to_string(material.count));
    // The balance matters only until the job starts. With 5 needed and 2 owned a prepared job
    // shows lackColor, while a running one keeps enoughColor.
    labelCounsumMaterial->SetColor(job.CheckComplete(Model::JobRunning) || material.CanPay() ? enoughColor
                                                                                             : lackColor);
    spriteConsumMaterial->SetSprite(std::to_string(material.item));
}

void BuilderCtr::ShowPrepared() {
    ShowView(View::Prepared);
    // This sets only the look; BuildStart tests the price again at the click.
    buttonBuildStart->Get<TwoStateButton>()->ShowEnabled(BuildMaterial(*r_build, *r_builder_effect).CanPay());
    labelConsumTime->SetText(HoursText(TimeSpan::FromSeconds(BuildSeconds(*r_build, *r_builder_effect))));
}

void BuilderCtr::ShowRunning() {
    ShowView(View::Running);
    buttonAd->Get<TwoStateButton>()->ShowEnabled(p_build_effect->help_ad > 0);
    // At the end Refresh runs again and finds the end time reached, which switches the row to the
    // finished view.
    countdown->Run(p_build_effect->complete_time, {this, &BuilderCtr::Refresh});
}

// ---- buttons that open a popup. Each shows only in the view that it belongs to.

void BuilderCtr::Buy() {
    if (BuyPrice().CanPay()) Post(BUILDER_BUY_POPUP_OPEN, this, {r_builder});
}

// Both change popups get the same records in the same order. Listeners read them by index, so the
// order is part of the agreement with them.
void BuilderCtr::OpenChange(EVENT_TYPE popup) {
    if (!p_build_effect->CheckComplete(Model::JobPrepared)) return;
    Post(popup, this, {r_build, r_builder_effect, p_builder, p_build_effect});
}

void BuilderCtr::BuildStart() {
    if (!BuildMaterial(*r_build, *r_builder_effect).CanPay()) return;
    Post(BUILD_START_POPUP_OPEN, this, {r_build, r_builder_effect, p_build_effect});
}

void BuilderCtr::NowComplete() {
    SoundManager::Click();
    Post(BUILD_NOW_COMPLETE_POPUP_OPEN, this, {r_build, p_build_effect});
}

// ---- confirming a finished job

void BuilderCtr::Complete(Object* go) {
    // With pbe set the server has counted the job already, so no second request is sent and the
    // job is only removed here.
    if (pbe) return NowCompleteEnd();
    SoundManager::Click();
    DataUpdateManager::Ins().CompleteBuild(r_builder->builder_id,
                                           DisableButtonUntil(*go, this, &BuilderCtr::OnCompleted));
}

// Any result but 1 leaves the job in place, so the player can confirm again. The row does not
// refresh itself here: BuilderPopupCtr does that for all rows upon BUILD_NOW_COMPLETE_RESULT.
void BuilderCtr::OnCompleted(int result) {
    if (result != 1) return;
    std::erase(Data().p_build_effect_list, FindJob(r_builder->builder_id, Model::JobRunning));
    // The member still holds the finished job although the list has dropped it. Its effect id is
    // read before the listeners run and give this row its next job.
    Post(BUILD_NOW_COMPLETE_RESULT, this, {p_build_effect->effect_id});
}

void BuilderCtr::NowCompleteEnd() {
    // Emptying pbe in the same step makes the next confirmation go through the server again.
    std::erase(Data().p_build_effect_list, std::exchange(pbe, nullptr));
    // The list popup does not listen to BUILD_NOW_COMPLETE_REFRESH, so the row has to refresh
    // itself; the event is for the hideout behind it.
    Refresh();
    Post(BUILD_NOW_COMPLETE_REFRESH, this);
}

// ---- adverts

void BuilderCtr::ClickAdBtn() {
    if (p_build_effect->help_ad < 1) return;
    AdsManager::Ins().Ads_Play(State::ADS_TYPE::BUILD_TIME,
                               DisableButtonUntil(*buttonAd, this, &BuilderCtr::OnAdWatched));
}

// Second of three steps: the server is asked only after the advert has earned its reward, and
// OnSpedUp takes the answer.
void BuilderCtr::OnAdWatched(bool isEarned) {
    if (!isEarned) return;
    DataUpdateManager::Ins().AdViewBuild(r_builder->builder_id,
                                         DisableButtonUntil(*buttonAd, this, &BuilderCtr::OnSpedUp));
}

void BuilderCtr::OnSpedUp(int result) {
    if (result != 1) return;
    // Starts the countdown anew from the job's current complete_time. The event then lets the
    // hideout's slot do the same.
    Refresh();
    Post(BUILD_TIME_REFRESH, this);
}
