#include "net/DataUpdateManager.h"

void DataUpdateManager::UnitJoin(int unit, Call<int> end) {
    Request("api/Unit/UnitJoinEX")
        .Player()
        .Add("unit_id", unit)
        .OnReply([](Reply& reply) { reply.UnitSetting(); })
        .Report(end, 0);
}

/// The callback gets the unit's record, as the reply left it.
static void ReportUnit(ServerCall& call, int unit, Call<int, std::shared_ptr<Model::p_unit>> end) {
    call.OnReply([](Reply& reply) {
            reply.UnitSetting();
            reply.ItemSetting();
        })
        .Report([=](int code) { end(code, DataManager::Ins().p_unit_list.Find(unit)); },
                [=] { end(0, nullptr); });
}

void DataUpdateManager::UnitEnhance(int unit, const BigInteger& cost, const BigInteger& exceedCost, int level,
                                    Call<int, std::shared_ptr<Model::p_unit>> end) {
    ReportUnit(Request("api/Unit/UnitEnhanceEX")
                   .Player()
                   .Add("unit_id", unit)
                   .Balances({{"cost", cost}, {"cost_exceed", exceedCost}})
                   .Add("cur_level", level),
               unit, end);
}

void DataUpdateManager::UnitLink(int unit, const BigInteger& cost1, const BigInteger& cost2,
                                 Call<int, std::shared_ptr<Model::p_unit>> end) {
    ReportUnit(Request("api/Unit/UnitLinkEX")
                   .Player()
                   .Add("unit_id", unit)
                   .Balances({{"cost1", cost1}, {"cost2", cost2}}),
               unit, end);
}

void DataUpdateManager::UnitChange(int unit, int count, const BigInteger& cost,
                                   Call<int, std::shared_ptr<Model::p_unit>> end) {
    ReportUnit(Request("api/Unit/UnitChangeEX")
                   .Player()
                   .Add("unit_id", unit)
                   .Add("change_count", count)
                   .Balance("cost", cost)
                   .OneAtATime(isUnitWeb),
               unit, end);
}

void DataUpdateManager::UnitGoodbye(int unit, int count, const BigInteger& reward,
                                    Call<int, std::shared_ptr<Model::p_unit>> end) {
    ReportUnit(Request("api/Unit/UnitGoodbyeEX")
                   .Player()
                   .Add("unit_id", unit)
                   .Add("amount", count)
                   .Balance("reward_amount", reward)
                   .OneAtATime(isUnitWeb),
               unit, end);
}
