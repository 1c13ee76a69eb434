/*
 * Runs one exploration slot and picks its view from the record's lock, its state and the server's
 * time. InfoUpdate fetches the current record and leads to the locked, idle or running view. In
 * the idle view, the popups call back into UnitSelect and TimeSelect, which store the choice in
 * p_unit and timeType, and ShowChoice redraws the slot from these two. In the running view the
 * same members are filled from the record, and the countdown later switches the slot to complete.
 * init has to come first, since it binds the widgets and sets the screen that owns the popups.
 */
#include "modes/explore/ExploreInfoCtr.h"

#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "modes/explore/ExploreCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"

COMPONENT(ExploreInfoCtr);

void ExploreInfoCtr::init(ExploreCtr& owner, std::shared_ptr<Model::p_explore> record) {
    // An unset screen marks the first call. A row that gets another record later keeps its widgets
    // and click handlers, and they aren't bound a second time.
    if (!screen) UISetting();
    screen = &owner;
    p_explore = std::move(record);
    InfoUpdate();
}

void ExploreInfoCtr::UISetting() {
    Bind(labelTitle, "TitleLabel");
    Bind(goLock, "Lock");
    Bind(labelLock, "Lock/Label");
    Bind(buttonBuy, "Lock/ButtonBuy");
    Bind(goOpen, "Open");
    Bind(exploreUnitInfoCtr, "Open/UnitSelect/PF_Unit");
    Bind(goCheckUnitSelect, "Open/UnitSelect/Sprite");
    Bind(labelTime, "Open/TimeSelect/TimeLabel");
    Bind(labelStage, "Open/TimeSelect/NameLabel");
    Bind(goCheckTimeSelect, "Open/TimeSelect/Sprite");
    Bind(reward, "Open/GetReward/Reward");
    Bind(labelMemoryStones, "Open/GetReward/Reward/MemoryStones/Label");
    Bind(labelFrogCoins, "Open/GetReward/Reward/FrogCoins/Label");
    Bind(goRewardCheck, "Open/GetReward/Sprite");
    Bind(buttonStart, "Open/ButtonStart");
    Bind(goExplore, "Explore");
    Bind(animation, "Explore");
    Bind(timePanel, "Explore/Time");
    Bind(countdown, "Explore/Time/Label");
    Bind(buttonAd, "Explore/ButtonAd");
    Bind(buttonStop, "Explore/ButtonStop");
    Bind(buttonReward, "Explore/ButtonReward");
    BindButtons();
}

void ExploreInfoCtr::BindButtons() {
    BindClick(this, "Lock/ButtonBuy", &ExploreInfoCtr::SlotBuy);
    BindClick(this, "Open/UnitSelect", &ExploreInfoCtr::UnitSelectOpen);
    BindClick(this, "Open/UnitSelect/PF_Unit", &ExploreInfoCtr::UnitSelectOpen); // it covers the button
    BindClick(this, "Open/TimeSelect", &ExploreInfoCtr::TimeSelectOpen);
    BindClickWithSound(this, "Open/GetReward/ButtonHelp", &ExploreInfoCtr::HelpOpen);
    BindClick(this, "Open/ButtonStart", &ExploreInfoCtr::StartExplore);
    BindClick(this, "Explore/ButtonAd", &ExploreInfoCtr::SeeExploreAd);
    BindClick(this, "Explore/ButtonStop", &ExploreInfoCtr::CancelExplore);
    BindClick(this, "Explore/ButtonReward", &ExploreInfoCtr::GetExploreReward);
}

// ---- views

void ExploreInfoCtr::InfoUpdate() {
    const int type = p_explore->explore_type; // replies replace the record
    p_explore = FindOne(Data().p_explore_list, &Model::p_explore::explore_type, type);
    labelTitle->SetText(ExploreTitle(type));
    const bool isLocked = p_explore->islock == 1;
    // The lock takes precedence over the exploration's state, so exactly one of the three views is
    // active.
    const bool isIdle = !isLocked && p_explore->explore == Model::ExploreIdle;
    goLock->SetActive(isLocked);
    goOpen->SetActive(isIdle);
    goExplore->SetActive(!isLocked && !isIdle);
    if (isLocked) return ShowLocked();
    if (isIdle) return ShowIdle();
    Explore();
}

void ExploreInfoCtr::ShowLocked() {
    labelLock->SetText(Message::GetMessage("PLAYER_LEVEL_CONDTIOIN", {std::to_string(exploreSlotLevel)}));
    ShowPrice();
}

void ExploreInfoCtr::ShowPrice() {
    buttonBuy->Show(Item::Dia, exploreSlotPrice, std::to_string(exploreSlotPrice));
}

void ExploreInfoCtr::ShowIdle() {
    // Coming back to the idle view drops the earlier choice. This also frees the unit for the
    // other slots, since SelectUnit no longer finds it here.
    p_unit = nullptr;
    timeType = noTime;
    ShowChoice();
}

void ExploreInfoCtr::ShowChoice() {
    const bool hasTime = timeType != noTime, canStart = HasUnitAndTime();
    exploreUnitInfoCtr->object().SetActive(p_unit != nullptr);
    goCheckUnitSelect->SetActive(!p_unit);
    labelTime->object().SetActive(hasTime);
    labelStage->object().SetActive(hasTime);
    goCheckTimeSelect->SetActive(!hasTime);
    reward->object().SetActive(canStart);
    goRewardCheck->SetActive(!canStart);
    buttonStart->ShowEnabled(canStart);
    // BaseReward dereferences p_unit and needs a real duration, so the reward can be worked out
    // only when both are chosen.
    if (canStart) RewardUpdate();
}

void ExploreInfoCtr::RewardUpdate() {
    const ExploreReward baseReward = BaseReward();
    labelMemoryStones->SetText("x" + Num::MarkNum(baseReward.memoryStones));
    labelFrogCoins->SetText("x" + std::to_string(baseReward.frogCoins));
    // The label's parent is hidden, not just the label, so that the whole entry goes when there
    // are no coins. The table is laid out after that, once it is settled which entries show.
    labelFrogCoins->object().Parent()->SetActive(baseReward.frogCoins > 0);
    reward->Reposition();
}

void ExploreInfoCtr::Explore() {
    p_unit = Data().p_unit_list.Find(p_explore->unit_id);
    timeType = ExploreTimeType(p_explore->explore_time, timeType);
    animation->Show(*p_unit, timeType);
    buttonAd->Get<TwoStateButton>()->ShowEnabled(p_explore->explore != Model::ExploreSpedUp);

    // An exploration may have run out while the slot wasn't shown. It then goes straight to the
    // celebration, with no countdown or fight. An end time equal to the server's time already
    // counts as complete.
    const bool isComplete = p_explore->end_explore <= ServerNow();
    ShowComplete(isComplete);
    if (isComplete) return animation->CompleteEffect();
    countdown->RunBeyond(p_explore->end_explore, {this, &ExploreInfoCtr::ExploreComplete});
    animation->Play();
}

void ExploreInfoCtr::ShowComplete(bool isComplete) {
    for (const WeakRef<Object>& running : {timePanel, buttonAd, buttonStop}) running->SetActive(!isComplete);
    buttonReward->SetActive(isComplete);
}

void ExploreInfoCtr::ExploreComplete() {
    // The reward can be claimed at once, while the animation still plays its present round to the
    // end.
    ShowComplete(true);
    animation->Finish();
}

// ---- choices

ExploreReward ExploreInfoCtr::BaseReward() const {
    // The rarity comes from the unit's general record, but the enhancement level from the player's
    // own copy.
    const auto unit = FindOne(Data().r_unit_list, &Model::r_unit::unit_id, p_unit->unit_id);
    return ExploreBaseReward(unit->rare_type, p_unit->enhance_lv, timeType);
}

void ExploreInfoCtr::UnitSelectOpen() {
    // The choice is frozen while the slot's request or advert is pending, so the unit can't change
    // in the meantime. TimeSelectOpen does the same for the duration.
    if (request) return;
    SoundManager::Click();
    // The ids passed on are those of all slots, including the unit that is chosen in this one.
    screen->exploreUnitListCtr->init(ExploreCandidates(p_explore->explore_type, screen->SelectUnit()),
                                     {this, &ExploreInfoCtr::UnitSelect});
}

void ExploreInfoCtr::UnitSelect(std::shared_ptr<Model::r_unit> unit, std::shared_ptr<Model::p_unit> owned) {
    // The pointer is copied before the next line moves from it. In the reverse order, p_unit could
    // end up empty.
    p_unit = owned;
    exploreUnitInfoCtr->init(std::move(unit), std::move(owned), {});
    ShowChoice();
}

void ExploreInfoCtr::TimeSelectOpen() {
    if (request) return;
    SoundManager::Click();
    screen->exploreTimeSelectCtr->init({this, &ExploreInfoCtr::TimeSelect});
}

void ExploreInfoCtr::TimeSelect(int time) {
    timeType = time;
    // The labels are filled before ShowChoice, which makes them visible now that a duration is
    // set.
    labelTime->SetText(Spaced(HoursText(TimeSpan::FromSeconds(ExploreSeconds(time)))));
    labelStage->SetText(ExploreName(time));
    ShowChoice();
}

void ExploreInfoCtr::HelpOpen() { screen->helpPopup->Open(); }
