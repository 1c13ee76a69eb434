#include "core/model/ItemIds.h"
#include "core/state/GameDay.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"

/// Marks the first result of each unit and equipment that the player didn't have.
static void MarkNew(const std::vector<int>& drawn) {
    for (const int id : drawn) {
        const auto result = std::ranges::find(Data().gacha_unit_result_list, id,
                                              [](const auto& each) { return each->unit_id; });
        if (result != Data().gacha_unit_result_list.end()) (*result)->isNew = true;
    }
}

static bool Owns(int id) {
    const auto isIt = [id](const auto& equip) { return equip->ancient_equip_id == id; };
    return Data().p_unit_list.Has(id) || std::ranges::any_of(Data().p_ancient_equip_list, isIt);
}

/// Adds what a draw has brought, and marks what is new.
static void ApplyGacha(Reply& reply) {
    std::vector<int> drawn;
    for (const auto& unit : reply.document.Rows<Model::p_unit>()) drawn.push_back(unit->unit_id);
    for (const auto& equip : reply.Rows<Model::p_ancient_equip>()) drawn.push_back(equip->ancient_equip_id);
    std::erase_if(drawn, Owns);

    reply.UnitSetting();
    reply.ItemSetting();
    reply.ReplaceRows(Data().p_ancient_equip_list, &Model::p_ancient_equip::ancient_equip_id);
    reply.Replace(Data().gacha_unit_result_list);
    reply.OnCommit([drawn] { MarkNew(drawn); });
}

void DataUpdateManager::Gacha(int gacha, int costItem, const BigInteger& costAmount, const BigInteger& stones,
                              GachaCallback end, WeakRef<Object> button, int buyCount) {
    struct Draw {
        std::vector<int> units;
        Model::List<Model::p_ancient_equip> equips;
    };
    const auto draw = std::make_shared<Draw>();
    ServerCall call("api/Gacha/GachaEX");
    call.Player()
        .Add("gacha_id", gacha)
        .Add("cost_item", costItem)
        .Balance("cost_amount", {costItem, costAmount})
        .Balance("reward_amount", {Item::MemoryStone, stones});
    if (buyCount < 0)
        call.Add("cur_amount", ItemTotal{costItem, Data().GetMarkItemAmount(costItem)});
    else // the price grows with each draw of the day
        call.Add("cur_amount", buyCount).OnlyToday();
    call.DroppedIfBusy(isGacha, [button] { SetTouchable(*button, true); })
        .BlockClicks()
        .OnSuccess([draw](Reply& reply) {
            ApplyGacha(reply);
            reply.ReplaceRows(Data().p_gacha_list, &Model::p_gacha::gacha_id);
            reply.ReplaceRows(Data().p_mileage_list, &Model::p_mileage::gacha_origin_id);
            for (const auto& unit : reply.document.Rows<Model::p_unit>())
                draw->units.push_back(unit->unit_id);
            draw->equips = reply.Rows<Model::p_ancient_equip>();
        })
        .Send([=](int code) { end(code, draw->units, draw->equips); }, [=] { end(0, {}, {}); });
}

void DataUpdateManager::GachaSummons(const BigInteger& itemBefore, int count, int item,
                                     const BigInteger& itemAmount, const BigInteger& stones,
                                     Callback<int> end) {
    Request("api/Gacha/GachaSummonsEX")
        .Player()
        .Add("current_count", ItemTotal{item, itemBefore})
        .Add("count", count)
        .Add("item_id", item)
        .Balances({{"item_amount", {item, itemAmount}}, {"reward_amount", {Item::MemoryStone, stones}}})
        .OnSuccess(ApplyGacha)
        .Send(end, 0);
}

void DataUpdateManager::GachaMileage(WeakRef<Object> button, int origin, MileageCallback end) {
    const auto rewards = std::make_shared<Model::List<Model::reward_item>>();
    Request("api/Gacha/GachaMileageEX")
        .Player()
        .Add("gacha_origin_id", origin)
        .OnSuccess([rewards](Reply& reply) {
            *rewards = reply.document.Rows<Model::reward_item>("reward_list");
            reply.ItemSetting();
            reply.ReplaceRows(Data().p_mileage_list, &Model::p_mileage::gacha_origin_id);
            reply.ReplaceRows(Data().p_mileage_reward_list, &Model::p_mileage_reward::mileage_id);
        })
        .Send([=](int code) { end(button, origin, code, *rewards); }, [=] { end(button, 0, 0, {}); });
}
