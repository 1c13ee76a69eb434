#include "core/model/ItemIds.h"
#include "net/DataUpdateManager.h"
#include "net/OwnLevel.h"

void DataUpdateManager::OrvanLevelUp(int level, int levelUp, const BigInteger& gold, Callback<int> end) {
    const BigInteger price = Data().GetMarkItemAmount(Item::Gold) - gold;
    Request("api/Orvan/OrvanLevelUpEX")
        .Player()
        .Add("orvan_level", level)
        .Add("levelUp", levelUp)
        .Balance("gold", {Item::Gold, gold})
        .RaisesFrom(level, [] { return Data().p_orvan->orvan_level; })
        .OnPositive([](Reply& reply) {
            reply.Replace(Data().p_orvan);
            reply.Merge(Data().r_orvan_level_cost);
            reply.Merge(Data().r_orvan_stat);
        })
        .OnSuccess([price](Reply& reply) { // the reply has no balance
            reply.OnCommit([price] { Data().MinusGold(price, false); });
        })
        .Send(end, 0);
}

static void ApplyOrvan(Reply& reply) {
    reply.Replace(Data().p_orvan);
    reply.ItemSetting();
}

void DataUpdateManager::OrvanEnhance(int enhance, const BigInteger& soulStone, Callback<int> end) {
    Request("api/Orvan/OrvanEnhanceEX")
        .Player()
        .Add("orvan_enhance", enhance)
        .Balance("soul_stone", {Data().r_orvan_enhance->item_id, soulStone})
        .RaisesFrom(enhance, [] { return Data().p_orvan->orvan_enhance; })
        .OnPositive(ApplyOrvan)
        .Send(end, 0);
}

void DataUpdateManager::OrvanEvolution(int evolution, const BigInteger& soulStone, const BigInteger& essence,
                                       Callback<int> end) {
    Request("api/Orvan/OrvanEvolutionEX")
        .Player()
        .Add("orvan_evolution", evolution)
        .Balances({{"soul_stone", {Data().r_orvan_enhance->item_id, soulStone}},
                   {"essence", {Data().r_orvan_evolution->item_id, essence}}})
        .RaisesFrom(evolution, [] { return Data().p_orvan->orvan_evolution; })
        .OnPositive(ApplyOrvan)
        .Send(end, 0);
}

void DataUpdateManager::OrvanSkillLevelUp(int skill, int levelUp, const BigInteger& cost, int level,
                                          Callback<int> end) {
    const int item = FindOne(Data().r_orvan_skill_list, &Model::r_orvan_skill::skill_id, skill)->cost_num;
    Request("api/Orvan/OrvanSkillLevelUpEX")
        .Player()
        .Add("skill_id", skill)
        .Add("level_up", levelUp)
        .Balance("cost", {item, cost})
        .Add("cur_level", level)
        .RaisesFrom(level,
                    [=] {
                        return OwnLevel(Data().p_orvan_skill_list.Find(skill),
                                        &Model::p_orvan_skill::skill_level);
                    })
        .FailsIfBusy(isSkillLevelupWeb)
        .OnSuccess([](Reply& reply) {
            reply.OrvanSkillSettingSetting();
            reply.ItemSetting();
        })
        .Send(end, 0);
}

void DataUpdateManager::QuestLevelUp(int quest, int level, int levelUp, const BigInteger& gold,
                                     Callback<int> end) {
    Request("api/Quest/QuestLevelUpEX")
        .Player()
        .Add("quest_id", quest)
        .Add("cur_level", level)
        .Add("level", levelUp)
        .Balance("gold", {Item::Gold, gold})
        .RaisesFrom(level,
                    [=] { return OwnLevel(Data().p_quest_list.Find(quest), &Model::p_quest::quest_level); })
        .BlockClicks()
        .FailsIfBusy(isQuestLevelupWeb)
        .OnReply([](Reply& reply) {
            reply.QuestSetting();
            reply.ItemSetting();
            reply.Merge(Data().r_quest_cost_list, "quest_id");
        })
        .Send(end, 0);
}
