#include "modes/explore/ExplorePopups.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "modes/explore/ExploreRules.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ExploreUnitListCtr);
COMPONENT(ExploreTimeSelectCtr);
COMPONENT(ExploreAddRewardPopupCtr);
COMPONENT(ExploreCancelPopupCtr);

// ---- unit

void ExploreUnitListCtr::OnCreate() {
    Bind(scrollView, "ScrollView");
    Bind(table, "ScrollView/Table");
    Bind(goEmpty, "empty");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
}

void ExploreUnitListCtr::init(const Model::List<Model::r_unit>& units, Choice action) {
    constexpr float cardScale = 0.94f;
    actionUnitSelect = std::move(action);
    const auto cards = ShowRows<ExploreUnitInfoCtr>(*table, units.size());
    for (size_t i = 0; i < units.size(); ++i) {
        cards[i]->object().SetScale(cardScale);
        cards[i]->init(units[i], Data().p_unit_list.Find(units[i]->unit_id),
                       {this, &ExploreUnitListCtr::UnitSelect});
    }
    goEmpty->SetActive(units.empty());
    Open();
    scrollView->Reset();
}

void ExploreUnitListCtr::UnitSelect(ExploreUnitInfoCtr::Unit unit, ExploreUnitInfoCtr::Owned owned) {
    Close();
    actionUnitSelect(std::move(unit), std::move(owned));
}

// ---- duration

static std::string ExploreBuffText() {
    if (!IsExploreBuffOn()) return Message::GetMessage("NO_BUFF");
    const TimeSpan left = TimeLeft(Data().p_buff->explore_buff);
    if (left.Days() > 0) return Message::GetMessage("MAIL_REMAIN_DAY", {std::to_string(left.Days())});
    if (left.Hours() > 0) return Message::GetMessage("MAIL_REMAIN_HOUR", {std::to_string(left.Hours())});
    return Message::GetMessage("MAIL_REMAIN_UNDER_HOUR");
}

void ExploreTimeSelectCtr::OnCreate() {
    Bind(buttons, "Time");
    Bind(spriteBuff, "Buff/Sprite");
    Bind(labelBuff, "Buff/Label");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    for (int i = 0; i < exploreTimeTypes; ++i)
        SetClick(*buttons->Child(i), {this, &ExploreTimeSelectCtr::TimeSelect});
}

void ExploreTimeSelectCtr::init(Callback<int> action) {
    actionTimeSelect = std::move(action);
    const bool isBuffed = IsExploreBuffOn();
    labelBuff->SetText(ExploreBuffText());
    labelBuff->SetColor(Color::Hex(isBuffed ? 0xfff370 : 0xc9cdde));
    spriteBuff->SetColor(isBuffed ? Color{1, 1, 1} : Color{0.5f, 0.5f, 0.5f});
    for (int i = 0; i < exploreTimeTypes; ++i) {
        const TimeSpan time = TimeSpan::FromSeconds(ExploreSeconds(i));
        buttons->Child(i)->Find("TimeLabel")->Get<Label>()->SetText(HoursText(time));
    }
    Open();
}

void ExploreTimeSelectCtr::TimeSelect(Object* go) {
    ClickClose(go);
    actionTimeSelect(go->SiblingIndex());
}

// ---- reward

void ExploreAddRewardPopupCtr::OnCreate() {
    Bind(boxes[0], "Rewards/BasicReward/PF_Item_box1");
    Bind(boxes[1], "Rewards/BasicReward/PF_Item_box2");
    Bind(boxes[2], "Rewards/AddReward/PF_Item_box");
    Bind(goBasicReward, "Rewards/BasicReward");
    Bind(goAddReward, "Rewards/AddReward");
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    BindClick(this, "OkButton", &PopupCtr::ClickClose);
    BindClick(this, "ReTryButton", &ExploreAddRewardPopupCtr::Retry);
}

void ExploreAddRewardPopupCtr::init(const std::array<Model::reward_item, 3>& rewards, Callback<> close,
                                    Callback<> retry) {
    closeAction = std::move(close);
    action = std::move(retry);
    for (size_t i = 0; i < boxes.size(); ++i) boxes[i]->Init(rewards[i]);
    const bool hasBonus = rewards.back().item_count > 0;
    goBasicReward->SetPosition({0, hasBonus ? 330.f : 200.f});
    goAddReward->SetActive(hasBonus);
    Open();
}

void ExploreAddRewardPopupCtr::OnOpened() {
    for (const auto& box : boxes) Start(box->GetEffect());
}

void ExploreAddRewardPopupCtr::ClickClose(Object* button) {
    PopupCtr::ClickClose(button);
    closeAction();
}

void ExploreAddRewardPopupCtr::Retry() {
    action();
    Close();
}

// ---- cancel

void ExploreCancelPopupCtr::OnCreate() {
    BindClick(this, "CloseButton", &PopupCtr::ClickClose);
    BindClick(this, "ButtonNo", &PopupCtr::ClickClose);
    BindClickWithSound(this, "ButtonYes", &ExploreCancelPopupCtr::ExploreCancel);
}

void ExploreCancelPopupCtr::init(std::shared_ptr<Model::p_explore> slot, Callback<> cancelled) {
    p_explore = std::move(slot);
    actionExploreCancel = std::move(cancelled);
    Open();
}

Routine ExploreCancelPopupCtr::CloseAtTheEnd() {
    co_await Until([this] { return p_explore->end_explore <= ServerNow(); });
    Close();
}

void ExploreCancelPopupCtr::ExploreCancel(Object* go) {
    const auto answered = [this, slot = p_explore, cancelled = actionExploreCancel](int result) {
        if (p_explore == slot) Close(); // otherwise it asks about another exploration by now
        if (result != 1) return;
        Post(EXPLORE_CANCEL, this, {slot->unit_id});
        cancelled();
    };
    DataUpdateManager::Ins().CancelExplore(p_explore->explore_type, DisableButtonUntil(*go, this, answered));
}
