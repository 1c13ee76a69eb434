/*
 * Moves three line objects between a queue of free ones and a queue of those on show, so that new
 * texts need no new objects. ShowLine takes a free line, or the oldest on show, and starts or
 * prolongs the single Fade routine. When its time is up, all lines are freed together. Init has to
 * run first, as it fills the queue.
 */
#include "shell/widgets/GetRewardLineCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "engine/Clock.h"
#include "engine/ui/Label.h"

COMPONENT(GetRewardLineCtr);

void GetRewardLineCtr::Init() {
    grid = object().Get<Table>();
    const WeakRef<Object> line = object().Child(0);
    line->SetActive(false);
    objectQueue = {line, line->CopyTo(object()), line->CopyTo(object())};
}

void GetRewardLineCtr::GetObject(const Model::reward_item& reward) {
    const auto item = FindItem(reward.item_id);
    // Buffs are recognised by one range of ids, both ends included, so the ids in between must all
    // be buffs.
    const bool isBuff = reward.item_id >= Item::AttackBuff && reward.item_id <= Item::GoldBuff;
    // An item that isn't found is shown by its number.
    const std::string name = item ? Message::GetMessage(item->item_name_tk) : std::to_string(reward.item_id);
    ShowLine(Message::GetMessage(isBuff ? "GIFT_REWARD_RESULT" : "FROGSHOP_GET_REWARD",
                                 {name, Num::MarkNum(reward.item_count)}));
}

void GetRewardLineCtr::ShowLine(const std::string& text) {
    if (objectQueue.empty()) ReturnObject();
    const WeakRef<Object> line = objectQueue.front();
    objectQueue.pop_front();
    popedQueue.push_back(line);
    line->Find("Label")->Get<Label>()->SetText(text);
    // A reused line still has its old place among the children, so it is moved to the end before
    // the table is laid out.
    line->SetSiblingIndex(object().ChildCount() - 1);
    line->SetActive(true);
    grid->Reposition();

    // A running fade gets up to half a second back for a new text: a count of 0.8 falls to 0.3,
    // which leaves 0.9 of the 1.2 seconds.
    if (c.Done())
        c = Start(Fade());
    else
        count_float = std::max(count_float - 0.5, 0.0);
}

/// Hides the oldest line, and frees it for the next text.
void GetRewardLineCtr::ReturnObject() {
    const WeakRef<Object> line = popedQueue.front();
    popedQueue.pop_front();
    objectQueue.push_back(line);
    line->SetActive(false);
}

void GetRewardLineCtr::InitEffect() {
    while (!popedQueue.empty()) ReturnObject();
    c.Stop();
}

Routine GetRewardLineCtr::Fade() {
    constexpr double wait_time = 1.2;
    for (count_float = 0; count_float < wait_time; count_float += Clock::RealDelta()) co_await NextFrame();
    InitEffect();
}
