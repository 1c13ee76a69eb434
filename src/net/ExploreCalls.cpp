#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "net/DataUpdateManager.h"

/// Replaces the slots that are in the reply, and sorts all by their types.
static void ApplySlots(Reply& reply) {
    reply.NeedExplorers();
    reply.ReplaceRows(Data().p_explore_list, &Model::p_explore::explore_type);
    reply.OnCommit([] {
        std::ranges::stable_sort(Data().p_explore_list, {},
                                 [](const auto& slot) { return slot->explore_type; });
    });
}

static void ApplySlotsAndUnits(Reply& reply) {
    ApplySlots(reply);
    reply.UnitSetting();
}

void DataUpdateManager::BuyExploreSlot(int slot, Callback<int> end) {
    Request("api/Explore/BuyExploreSlotEX")
        .Player()
        .Add("explore_type", slot)
        .AddLogText("log_item_amount", TotalWithout(Item::Dia, exploreSlotPrice))
        .OnPositive([](Reply& reply) {
            ApplySlots(reply);
            reply.ItemSetting();
        })
        .Send(end, 0);
}

void DataUpdateManager::StartExplore(int slot, int timeType, int unit, int seconds, Callback<int> end) {
    Request("api/Explore/StartExploreEX")
        .Player()
        .Add("explore_type", slot)
        .Add("time_type", timeType)
        .Add("unit_id", unit)
        .Add("totalSecond", seconds)
        .OnPositive([](Reply& reply) {
            ApplySlotsAndUnits(reply);
            reply.ServerTime();
        })
        .Send(end, 0);
}

void DataUpdateManager::CancelExplore(int slot, Callback<int> end) {
    Request("api/Explore/CancelExploreEX")
        .Player()
        .Add("explore_type", slot)
        .OnPositive(ApplySlotsAndUnits)
        .Send(end, 0);
}

void DataUpdateManager::SeeExploreAd(int slot, Callback<int> end) {
    Request("api/Explore/SeeExploreAdEX")
        .Player()
        .Add("explore_type", slot)
        .OnPositive(ApplySlotsAndUnits)
        .Send(end, 0);
}

void DataUpdateManager::GetExploreReward(int slot, const BigInteger& memoryStones,
                                         const BigInteger& frogCoinsWon, int bonus, int bonusWon,
                                         Callback<int> end) {
    Request("api/Explore/GetExploreRewardEX")
        .Player()
        .Add("explore_type", slot)
        .Add("item1_amount", ItemTotal{Item::MemoryStone, memoryStones})
        .Add("item2_amount", int(frogCoinsWon))
        .Add("item3", bonus)
        .Add("item3_amount", bonusWon)
        .AddLogText("log_item1_amount", {Item::MemoryStone, memoryStones})
        .AddLogText("log_item2_amount", TotalWith({Item::FrogCoin, frogCoinsWon}))
        .AddLogText("log_item3_amount", TotalWith({bonus, bonusWon}))
        .OnPositive([](Reply& reply) {
            ApplySlotsAndUnits(reply);
            reply.ItemSetting();
        })
        .Send(end, 0);
}
