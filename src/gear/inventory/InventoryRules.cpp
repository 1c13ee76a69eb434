#include "gear/inventory/InventoryRules.h"

#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/model/RuleIds.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "net/DataUpdateManager.h"

#include <algorithm>

static bool IsWithin(int number, int first, int last) { return number >= first && number <= last; }

Model::List<Model::p_item> InventoryItems(std::optional<ItemCategory> category, bool descending) {
    Model::List<Model::p_item> items;
    for (const auto& [id, item] : Data().item_list) {
        const bool isInCategory = !category || ItemCategory(item->item_category) == category;
        if (isInCategory && item->amountList != 0 && FindItem(id)) items.push_back(item);
    }
    std::stable_sort(items.begin(), items.end(), [descending](const auto& a, const auto& b) {
        return descending ? a->amountList > b->amountList : a->amountList < b->amountList;
    });
    return items;
}

ItemUse UseOf(const Model::r_item& item) {
    if (item.item_id == Item::BuffBox) return ItemUse::BuffBox;
    // The ids of summons have four digits, those of items six.
    if (IsWithin(item.box_reward_id, 1000, 9999)) return ItemUse::Ticket;
    return IsWithin(item.box_reward_id, 100'000, 999'999) ? ItemUse::ItemBox : ItemUse::None;
}

void CountTickets(const Model::r_item& ticket, int count) {
    constexpr struct {
        int firstSummon, lastSummon;
        int missions[2];
    } kinds[] = {{8100, 8199, {Mission::AttackersRecruited, Mission::AttackerTicketsUsed}},
                 {8200, 8299, {Mission::DefendersRecruited, Mission::DefenderTicketsUsed}}};
    for (const auto& kind : kinds) {
        if (!IsWithin(ticket.box_reward_id, kind.firstSummon, kind.lastSummon)) continue;
        for (const int mission : kind.missions) DataUpdateManager::Ins().MissionCheckPlus(mission, count);
    }
}

void CountItemBoxes(const Model::r_item& box, int count) {
    DataUpdateManager& calls = DataUpdateManager::Ins();
    if (box.box_reward_id == Item::MemoryStone) calls.MissionCheckPlus(Mission::DailyMemoryChests, count);

    const bool counts =
        IsWithin(box.item_id, Item::FirstBox, Item::LastBox) && box.item_id != Item::DiamondBox;
    if (counts && FindFirst(Data().p_event_list, &Model::p_event::event_quest_id, EventQuest::ItemBoxes))
        calls.EventCheck(EventQuest::ItemBoxes, count, true);
}
