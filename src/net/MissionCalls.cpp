#include "core/Lookup.h"
#include "net/DataUpdateManager.h"

void DataUpdateManager::MissionDataLoad(Callback<int> end, bool isAwaited) {
    Request("api/Mission/MissionDataLoadEX")
        .Player()
        .InBackground(!isAwaited)
        .WithoutCode()
        .OnReply([](Reply& reply) { reply.Replace(Data().p_mission_list); })
        .Send(end, 0);
}

void DataUpdateManager::MissionRewardGet(std::shared_ptr<Model::p_mission> mission,
                                         Callback<int, std::shared_ptr<Model::p_mission>> end) {
    const auto reference =
        FindOne(Data().r_mission_list, &Model::r_mission::mission_rid, mission->mission_rid);
    const int item = reference->item_id;
    Request("api/Mission/MissionRewardGetEX")
        .Player()
        .Add("mission_uid", mission->mission_uid)
        .Add("item_id", item)
        .Balance("item_amount", TotalWith({item, reference->item_count}))
        .CodeIn("RT")
        .OnPositive([](Reply& reply) {
            reply.ReplaceRows(Data().p_mission_list, &Model::p_mission::mission_uid);
            reply.ItemSetting();
        })
        .Send([=](int code) { end(code, mission); }, [=] { end(-1, nullptr); });
}

void DataUpdateManager::MissionFrogCheck(int mission, int count, Callback<int> end) {
    Request("api/FrogShop/MissionFrogCheckEX")
        .Player()
        .Add("mission_id", mission)
        .Add("count", count)
        .InBackground()
        .Concurrent()
        .WithoutCode()
        .Send(end, 0);
}

// ---- the tutorial's missions must not be lost

void DataUpdateManager::TutorialMissionCount(int mission, int count, int complete, Callback<> end) {
    Request("api/Mission/TutorialMissionCountEX")
        .Player()
        .Add("tutorial_mission_id", mission)
        .Add("cur_count", count)
        .Add("complete", complete)
        .InBackground()
        .Concurrent()
        .WithoutCode()
        .UntilAnswered()
        .SendForAnswer(end);
}

void DataUpdateManager::TutorialReward(int mission, int reward, const BigInteger& amount, Callback<int> end) {
    Request("api/Mission/TutorialRewardEX")
        .Player()
        .Add("tutorial_mission_id", mission)
        .Add("reward_id", reward)
        .Balance("reward_amount", {reward, amount})
        .OnReply([](Reply& reply) {
            reply.ReplaceRows(Data().p_tutorial_mission_list,
                              &Model::p_tutorial_mission::tutorial_mission_id);
            reply.ItemSetting();
        })
        .UntilAnswered()
        .Send(end, 0);
}
