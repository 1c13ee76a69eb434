#include "core/Lookup.h"
#include "core/model/RuleIds.h"
#include "core/state/GameDay.h"
#include "net/DataUpdateManager.h"

void DataUpdateManager::GetEventData(Callback<int> end) {
    Request("api/Event/GetEventDataEX")
        .Player()
        .DroppedIfBusy(is_commu)
        .WithoutCode()
        .OnReply([](Reply& reply) { reply.Replace(Data().p_event_list); })
        .Send(end, 0);
}

static void ApplyCards(Reply& reply) {
    reply.document.NeedRow("p_event_card_data");
    reply.Replace(Data().p_event_card_list);
    reply.Replace(Data().p_event_card_data_list);
}

void DataUpdateManager::GetEventDataCard(Callback<int> end) {
    Request("api/Event/GetEventDataCardEX")
        .Player()
        .Add("today_monster_kill", KillsOfToday())
        .DroppedIfBusy(is_commu)
        .WithoutCode()
        .OnReply([](Reply& reply) {
            reply.Replace(Data().p_event_list);
            ApplyCards(reply);
        })
        .Send(end, 0);
}

void DataUpdateManager::EventCardSelect(int event, int card, Callback<int> end) {
    Request("api/Event/Event_Card_SelectEX")
        .Player()
        .Add("event_id", event)
        .Add("select_num", card)
        .DroppedIfBusy(is_commu, [end] { end(-9999); })
        .OnPositive(ApplyCards)
        .Send(end, -99);
}

// ---- the point store

void DataUpdateManager::GetEventPointStore(Callback<int> end) {
    Request("api/Event/GetEventPointStoreEX")
        .Player()
        .DroppedIfBusy(is_commu)
        .WithoutCode()
        .OnReply([](Reply& reply) { reply.Replace(Data().p_event_shop_list); })
        .Send(end, 0);
}

void DataUpdateManager::BuyEventShop(int event, int item, int count, Callback<int> end) {
    Request("api/Event/BuyEventShopEX")
        .Player()
        .Add("event_id", event)
        .Add("item_id", item)
        .Add("buy_count", count)
        .DroppedIfBusy(is_commu)
        .OnPositive([=](Reply& reply) {
            reply.ItemSetting();
            reply.ReplaceRows(Data().p_event_shop_list, [=](const auto& old, const auto&) {
                return old.event_id == event && old.item_id == item;
            });
        })
        .Send(end, -99);
}

// ---- progress and rewards of quests

static ServerCall EventReport(int quest, int count, bool isAdd) {
    return Request("api/Event/EventCheckEX")
        .Player()
        .Add("event_quest_id", quest)
        .Add("count", count)
        .Add("isadd", isAdd)
        .Concurrent()
        .WithoutCode();
}

void DataUpdateManager::EventCheck(int quest, int count, bool isAdd, Callback<> end) {
    // Screens wait for it even if the report got lost.
    EventReport(quest, count, isAdd).InBackground(!end).SendForEnd(end);
}

/// Kills are counted on this device. The server must know them before it gives the reward for them.
static bool HasUnreportedKills(const Model::p_event& quest) {
    return quest.cur_cnt < quest.target_cnt && KillsOfToday() >= quest.target_cnt;
}

void DataUpdateManager::GetEventReward(int quest, Callback<int> end) {
    ServerCall claim = Request("api/Event/GetEventRewardEX")
                           .Player()
                           .Add("event_quest_id", quest)
                           .DroppedIfBusy(is_commu, [end] { end(-9999); })
                           .OnReply([](Reply& reply) { reply.Replace(Data().p_event_list); });
    if (quest == EventQuest::KillsOfFirstDay || quest == EventQuest::KillsForPoints) {
        const auto kills = FindFirst(Data().p_event_list, &Model::p_event::event_quest_id, quest);
        if (kills && HasUnreportedKills(*kills)) claim.After(EventReport(quest, kills->target_cnt, false));
    }
    claim.Send(end, -99);
}
