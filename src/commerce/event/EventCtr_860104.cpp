#include "commerce/event/EventCtr_860104.h"

#include "commerce/event/EventRules.h"
#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/Table.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(EventCtr_860104);

void EventCtr_860104::OnCreate() {
    EventPanel::OnCreate();
    Bind(grid, "Grid");
    Bind(labelDate, "Banner/Date");
    Bind(labelCount, "Banner/Count/Label");
    Bind(labelStep, "Banner/Step/Label");
    Bind(labelNotice, "Info");
    Bind(popupInfo, "RewardInfo");
    BindClick(this, "Banner/Button", &EventCtr_860104::OpenInfo);
    BindClick(popupInfo.Get(), "Close", &PopupCtr::ClickClose);
}

void EventCtr_860104::ClickClose(Object* button) {
    if (!IsPicking()) EventPanel::ClickClose(button);
}

// ---- the board

void EventCtr_860104::Load() {
    DataUpdateManager::Ins().GetEventDataCard({this, &EventCtr_860104::OnLoaded});
}

void EventCtr_860104::Fill() {
    constexpr int noticeLines = 5;
    std::string notice;
    for (int line = 1; line <= noticeLines; ++line)
        notice += (line > 1 ? "\n" : "") + Message::GetMessage("EVENT_FLIP_NOTICE_" + std::to_string(line));
    labelNotice->SetText(notice);
    labelDate->SetText(EventPeriodText(GameEvent::Cards));
    InitInfo();
    ShowCards();
}

void EventCtr_860104::InitInfo() {
    event_data =
        FindOne(Data().p_event_card_data_list, &Model::p_event_card_data::event_id, GameEvent::Cards);
    labelStep->SetText(std::to_string(std::min(event_data->step, cardBoards)));
    labelCount->SetText(std::to_string(event_data->select_count));
}

void EventCtr_860104::ShowCards() {
    auto records = Data().p_event_card_list;
    std::erase_if(records, [](const auto& card) { return card->event_id != GameEvent::Cards; });
    std::ranges::sort(records, {}, &Model::p_event_card::card_num);
    card_list = ShowRows<CardCtr>(*grid, records.size());
    for (size_t i = 0; i < records.size(); ++i) {
        card_list[i]->Init(records[i]);
        SetClick(card_list[i]->object(), {this, &EventCtr_860104::SelectCard});
    }
}

// ---- a pick

void EventCtr_860104::SelectCard(Object* tapped) {
    if (event_data->step > cardBoards) {
        SoundManager::Click();
        ShowMessage("EVENT_OVER");
        return;
    }
    const WeakRef<CardCtr> card = tapped->Get<CardCtr>();
    if (IsPicking() || card->IsFaceUp() || event_data->select_count <= 0) return;
    const auto judged = [this, card](int result) { pickAnimation = Start(ShowPick(card, result)); };
    DataUpdateManager::Ins().EventCardSelect(GameEvent::Cards, card->Number(), isSelect.Until(this, judged));
}

Routine EventCtr_860104::ShowPick(WeakRef<CardCtr> card, int result) {
    if (result > 0) co_await card->CardFilp(true);
    InitInfo();
    co_await MatchAction(result);
}

Routine EventCtr_860104::MatchAction(int result) {
    enum { Pair = 1, NoPair = 2, BoardCleared = 4, AllCleared = 5 };
    const auto announce = [](std::string_view key) {
        SoundManager::Click();
        AnnounceMail(key);
    };
    switch (result) {
    case Pair:
        announce("EVENT_POPUP_REWARD");
        ShowCards();
        break;
    case NoPair:
        co_await TurnCardsBack();
        break;
    case BoardCleared:
        announce("EVENT_POP_UP_NEXT_STEP");
        co_await CardShuffle();
        break;
    case AllCleared:
        announce("EVENT_OVER");
        break;
    }
}

Routine EventCtr_860104::TurnCardsBack() {
    RoutineHandle last;
    for (const auto& card : card_list)
        if (card->IsUnmatched()) last = card->Start(card->FailMatch());
    co_await last;
}

Routine EventCtr_860104::CardShuffle() {
    RoutineHandle last;
    for (const auto& card : card_list)
        if (card->IsFaceUp()) last = card->Start(card->CardFilp(false));
    co_await last;
    ShowCards();
}

// ---- what pairs and boards pay

/// Fills the line of a quest: the third line is for the quest whose target is 3.
static void FillRewardLine(Table& lines, const Model::r_event& quest) {
    const WeakRef<Object> line = lines.object().Child(quest.target_cnt - 1);
    if (!line) return;
    line->Find("Type")->Get<Label>()->SetText(Message::GetMessage(quest.event_quest_name_tk));
    line->Find("Icon")->Get<Sprite>()->SetSprite(std::to_string(quest.reward1));
    line->Find("Label")->Get<Label>()->SetText(
        Message::GetMessage("r_item_name_" + std::to_string(quest.reward1)) + " " +
        std::to_string(quest.reward1_count) + Message::GetMessage("COUNT_AMOUNT"));
}

void EventCtr_860104::OpenInfo() {
    SoundManager::Click();
    const WeakRef<Table> pairLines = popupInfo->Find<Table>("Reward_Count/Grid");
    const WeakRef<Table> boardLines = popupInfo->Find<Table>("Reward_Step/Grid");
    ShowRows<Widget>(*pairLines, cardPairs);
    ShowRows<Widget>(*boardLines, cardBoards);
    for (const auto& quest : EventQuests(GameEvent::Cards))
        FillRewardLine(quest->event_quest_id < EventQuest::FirstBoard ? *pairLines : *boardLines, *quest);
    popupInfo->Open();
}
