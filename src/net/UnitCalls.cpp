#include "core/model/ItemIds.h"
#include "net/DataUpdateManager.h"
#include "net/OwnLevel.h"

void DataUpdateManager::UnitJoin(int unit, Callback<int> end) {
    Request("api/Unit/UnitJoinEX")
        .Player()
        .Add("unit_id", unit)
        .OnReply([](Reply& reply) { reply.UnitSetting(); })
        .Send(end, 0);
}

static const Model::r_unit& UnitRow(int unit) {
    return *FindOne(Data().r_unit_list, &Model::r_unit::unit_id, unit);
}

/// Sends the request, and calls back with the unit's record as it is after the reply.
static void ReportUnit(ServerCall& call, int unit, Callback<int, std::shared_ptr<Model::p_unit>> end) {
    call.OnReply([](Reply& reply) {
            reply.UnitSetting();
            reply.ItemSetting();
        })
        .Send([=](int code) { end(code, Data().p_unit_list.Find(unit)); }, [=] { end(0, nullptr); });
}

void DataUpdateManager::UnitEnhance(int unit, const BigInteger& cost, const BigInteger& exceedCost, int level,
                                    Callback<int, std::shared_ptr<Model::p_unit>> end) {
    ReportUnit(
        Request("api/Unit/UnitEnhanceEX")
            .Player()
            .Add("unit_id", unit)
            .Balances({{"cost", {UnitRow(unit).cost_num, cost}},
                       {"cost_exceed", {UnitRow(unit).exceed_num, exceedCost}}})
            .Add("cur_level", level)
            .RaisesFrom(level,
                        [=] { return OwnLevel(Data().p_unit_list.Find(unit), &Model::p_unit::enhance_lv); }),
        unit, end);
}

void DataUpdateManager::UnitLink(int unit, const BigInteger& cost1, const BigInteger& cost2,
                                 Callback<int, std::shared_ptr<Model::p_unit>> end) {
    ReportUnit(
        Request("api/Unit/UnitLinkEX")
            .Player()
            .Add("unit_id", unit)
            .Balances(
                {{"cost1", {UnitRow(unit).link_num1, cost1}}, {"cost2", {UnitRow(unit).link_num2, cost2}}})
            .RaisesFrom(0, [=] { return OwnLevel(Data().p_unit_list.Find(unit), &Model::p_unit::link); }),
        unit, end);
}

void DataUpdateManager::UnitChange(int unit, int count, const BigInteger& cost,
                                   Callback<int, std::shared_ptr<Model::p_unit>> end) {
    ReportUnit(Request("api/Unit/UnitChangeEX")
                   .Player()
                   .Add("unit_id", unit)
                   .Add("change_count", count)
                   .Balance("cost", {Item::MemoryStone, cost})
                   .FailsIfBusy(isUnitWeb),
               unit, end);
}

void DataUpdateManager::UnitGoodbye(int unit, int count, const BigInteger& reward,
                                    Callback<int, std::shared_ptr<Model::p_unit>> end) {
    ReportUnit(Request("api/Unit/UnitGoodbyeEX")
                   .Player()
                   .Add("unit_id", unit)
                   .Add("amount", count)
                   .Balance("reward_amount", {UnitRow(unit).sell_num, reward})
                   .FailsIfBusy(isUnitWeb),
               unit, end);
}
