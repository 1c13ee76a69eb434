#include "core/model/ItemIds.h"
#include "net/DataUpdateManager.h"
#include "net/OwnLevel.h"

static void ApplyTreasure(Reply& reply) {
    reply.TreasureSetting();
    reply.Merge(Data().r_treasure_cost_list, "treasure_id");
    reply.ItemSetting();
}

void DataUpdateManager::BuyTreasure(const BigInteger& dia,
                                    Callback<int, std::shared_ptr<Model::p_treasure>> end) {
    Request("api/Relics/BuyTreasureEX")
        .Player()
        .Balance("dia", {Item::Dia, dia})
        .OnReply([this](Reply& reply) { reply.OnCommit([this] { tmp_p_treasure = nullptr; }); })
        .OnSuccess(ApplyTreasure)
        .Send([=, this](int code) { end(code, tmp_p_treasure); }, [=] { end(0, nullptr); });
}

void DataUpdateManager::TreasureLevelUp(int treasure, int type, int levelUp, const BigInteger& elixir,
                                        int level, Callback<int, int> end) {
    const auto& reference = *FindOne(Data().r_treasure_list, &Model::r_treasure::treasure_id, treasure);
    const int item = type == 0 ? reference.cost_num : Item::HighElixir;
    Request("api/Relics/TreasureLevelUpEX")
        .Player()
        .Add("treasure_id", treasure)
        .Add("level_up", levelUp)
        .Add("type", type)
        .Balance("elixir", {item, elixir})
        .Add("cur_level", level)
        .RaisesFrom(
            level, [=] { return OwnLevel(Data().p_treasure_list.Find(treasure), &Model::p_treasure::level); })
        .FailsIfBusy(isTreasureLevelupWeb)
        .OnReply(ApplyTreasure)
        .Send([=](int code) { end(code, type); }, [=] { end(0, 0); });
}

static int AncientEquipLevel(int equip) {
    return OwnLevel(Data().p_ancient_equip_list, &Model::p_ancient_equip::ancient_equip_id, equip,
                    &Model::p_ancient_equip::enhance_lv);
}

void DataUpdateManager::AncientEquipLevelUp(int equip, int type, int levelUp, const BigInteger& elixir,
                                            int level, Callback<int, int> end) {
    const auto& reference =
        *FindOne(Data().r_ancient_equip_list, &Model::r_ancient_equip::ancient_equip_id, equip);
    const int item = type == 0 ? reference.cost_num_1 : reference.cost_num_2;
    Request("api/Relics/AncientEquipLevelUpEX")
        .Player()
        .Add("ancient_equip_id", equip)
        .Add("level_up", levelUp)
        .Add("type", type)
        .Balance("elixir", {item, elixir}, "log_count")
        .Add("cur_level", level)
        .RaisesFrom(level, [=] { return AncientEquipLevel(equip); })
        .OnReply([](Reply& reply) {
            reply.Merge(Data().p_ancient_equip_list, &Model::p_ancient_equip::ancient_equip_id);
            reply.ItemSetting();
        })
        .Send([=](int code) { end(code, type); }, [=] { end(0, 0); });
}
