#include "net/DataUpdateManager.h"

static DataManager& Data() { return DataManager::Ins(); }

void DataUpdateManager::OrvanLevelUp(int level, int levelUp, const BigInteger& gold, Call<int> end) {
    Request("api/Orvan/OrvanLevelUpEX")
        .Player()
        .Add("orvan_level", level)
        .Add("levelUp", levelUp)
        .Balance("gold", gold)
        .OnReply([](Reply& reply) {
            if (reply.Code() <= 0) return;
            reply.Replace(Data().p_orvan);
            reply.Reread(Data().r_orvan_level_cost);
            reply.Reread(Data().r_orvan_stat);
        })
        .Report(end, 0);
}
