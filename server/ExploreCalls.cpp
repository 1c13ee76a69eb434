#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/model/ModeRecords.h"
#include "core/model/PlayerGrowth.h"
#include "server/Calls.h"

// Exploration: a unit is away for some hours and comes back with goods.
namespace Server {

using enum Model::ExploreState;
using enum Model::UnitDuty;

/// The slot that a form names; none if it is locked, or not in this state.
static Json* Slot(Account& account, const Json& form, bool isAway) {
    Json* slot = FindRow(account["p_explore"], "explore_type", Int(form, "explore_type"));
    if (!slot || Int(*slot, "islock") != 0) return nullptr;
    return (Int(*slot, "explore") != ExploreIdle) == isAway ? slot : nullptr;
}

/// Marks the unit of a slot as away or back, and adds both to the reply.
static void SetExploring(Account& account, Json& slot, bool isAway, Reply& reply) {
    Json& unit = GetRow(account["p_unit"], "unit_id", Int(slot, "unit_id"));
    unit["is_join"] = isAway ? UnitExploring : UnitFree;
    reply.Add("rt_type", 1);
    reply.Add("p_explore", slot);
    reply.Add("p_unit", unit);
}

static void BuyExploreSlot(Account& account, const Json& form, Reply& reply) {
    Json& slot = GetRow(account["p_explore"], "explore_type", Int(form, "explore_type"));
    const bool canBuy = Int(slot, "islock") == 1 && account.Item(Item::Dia) >= exploreSlotPrice;
    reply.Add("rt_type", canBuy ? 1 : 0);
    if (!canBuy) return;
    slot["islock"] = 0;
    reply.Add("p_explore", slot);
    reply.Add("p_item", account.SetItem(Item::Dia, account.Item(Item::Dia) - exploreSlotPrice));
}

static void StartExplore(Account& account, const Json& form, Reply& reply) {
    Json* slot = Slot(account, form, false);
    const Json& unit = GetRow(account["p_unit"], "unit_id", Int(form, "unit_id"));
    if (!slot || Int(unit, "is_join") != UnitFree) return reply.Add("rt_type", 0);
    const std::string time = "time" + std::to_string(Int(form, "time_type") + 1);
    slot->update({{"unit_id", unit.at("unit_id")},
                  {"unit_level", unit.at("enhance_lv")},
                  {"explore_time", GetRow(account.content["r_explore"], "reward_type", 1).at(time)},
                  {"explore", ExploreRunning},
                  {"end_explore", account.now.AddSeconds(std::max(Int(form, "totalSecond"), 0)).Text()}});
    SetExploring(account, *slot, true, reply);
    reply.Add("serverTime", account.now.Text());
}

/// Cancels a trip, unless it is over: then its reward is due.
static void CancelExplore(Account& account, const Json& form, Reply& reply) {
    Json* slot = Slot(account, form, true);
    if (!slot || Time(*slot, "end_explore") <= account.now) return reply.Add("rt_type", 0);
    (*slot)["explore"] = ExploreIdle;
    SetExploring(account, *slot, false, reply);
}

/// An advert halves the time that is left, once.
static void SeeExploreAd(Account& account, const Json& form, Reply& reply) {
    Json* slot = Slot(account, form, true);
    if (!slot || Int(*slot, "explore") != ExploreRunning) return reply.Add("rt_type", 0);
    const double left = (Time(*slot, "end_explore") - account.now).TotalSeconds();
    (*slot)["explore"] = ExploreSpedUp;
    (*slot)["end_explore"] = account.now.AddSeconds(int64_t(left / 2)).Text();
    SetExploring(account, *slot, true, reply);
}

static void GetExploreReward(Account& account, const Json& form, Reply& reply) {
    constexpr int slack = 2; // seconds that a client's clock may be ahead
    Json* slot = Slot(account, form, true);
    if (!slot || Time(*slot, "end_explore") > account.now.AddSeconds(slack)) return reply.Add("rt_type", 0);
    (*slot)["explore"] = ExploreIdle;
    SetExploring(account, *slot, false, reply);
    const auto gain = [&](int item, int count) {
        reply.Add("p_item", account.SetItem(item, account.Item(item) + std::max(count, 0)));
    };
    reply.Add("p_item", account.SetItem(Item::MemoryStone, Big(form, "item1_amount")));
    gain(Item::FrogCoin, Int(form, "item2_amount"));
    if (const int bonus = Int(form, "item3")) gain(bonus, Int(form, "item3_amount"));
}

static const Endpoints exploreCalls = {
    {"api/Explore/BuyExploreSlotEX", BuyExploreSlot},     {"api/Explore/StartExploreEX", StartExplore},
    {"api/Explore/CancelExploreEX", CancelExplore},       {"api/Explore/SeeExploreAdEX", SeeExploreAd},
    {"api/Explore/GetExploreRewardEX", GetExploreReward},
};

} // namespace Server
