#include "core/model/RuleIds.h"
#include "core/state/Num.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// Missions and the tutorial.
namespace Server {

static BigInteger Target(const Json& mission) {
    return Num::TimesThousand(Int(mission, "target_count"), Int(mission, "target_count_unit"));
}

static void SetCount(Json& mission, const BigInteger& count) {
    mission["current_count"] = count.Text();
    if (Int(mission, "get_reward") == 0 && count >= Target(mission)) mission["get_reward"] = 1;
}

/// Updates the daily mission "finish all other daily missions", whose count no client reports.
static void CountDailyMissions(Json& missions) {
    const auto isFinished = [](const Json& mission) {
        return Int(mission, "mission_id") != Mission::AllDaily && Int(mission, "get_reward") != 0;
    };
    const int finished = int(std::ranges::count_if(RowsWith(missions, "mission_type", 1), isFinished));
    if (Json* mission = FindRow(missions, "mission_id", Mission::AllDaily)) SetCount(*mission, finished);
}

void RestartDailyMissionsIfDue(Account& account) {
    // Older accounts lack this period. Their missions have counted since the last reset.
    account.FindOrAddRow("periods",
                         {{"name", "missions"}, {"next", account.SingleRow("p_reset").at("reset_time")}});
    if (!BeginIfDue(account, "missions", NextDay(account.now))) return;
    for (Json& mission : account["p_mission"]) {
        if (Int(mission, "mission_type") != 1) continue;
        mission["current_count"] = "0";
        mission["get_reward"] = 0;
    }
}

void SetMissionCount(Account& account, int id, const BigInteger& total) {
    RestartDailyMissionsIfDue(account);
    Json* mission = FindRow(account["p_mission"], "mission_id", id);
    if (!mission || total <= Big(*mission, "current_count")) return;
    SetCount(*mission, total);
    CountDailyMissions(account["p_mission"]);
}

/// Lets an achievement go on with its next level and the count so far, if there is one.
static void BeginNextLevel(const Content& content, Json& mission) {
    for (const Json& next : content["r_mission"]) {
        if (next.at("mission_id") != mission.at("mission_id") ||
            Int(next, "mission_level") != Int(mission, "mission_level") + 1)
            continue;
        mission.update(next);
        mission["get_reward"] = 0;
        SetCount(mission, Big(mission, "current_count"));
        return;
    }
}

void RenewMissions(Account& account) {
    RestartDailyMissionsIfDue(account);
    for (Json& mission : account["p_mission"]) {
        const Json levels = RowsWith(account.content["r_mission"], "mission_id", Int(mission, "mission_id"));
        const auto isNotBelow = [&](const Json& level) {
            return Int(level, "mission_level") >= Int(mission, "mission_level");
        };
        const auto level = std::ranges::find_if(levels, isNotBelow);
        mission.update(level == levels.end() ? levels.back() : *level);
        // The count may have reached the new target already. If it never grows, nothing else notices.
        SetCount(mission, Big(mission, "current_count"));
        if (Int(mission, "get_reward") == 2) BeginNextLevel(account.content, mission); // if there is one now
    }
    CountDailyMissions(account["p_mission"]);
}

static void MissionCheck(Account& account, const Json& form, Reply& reply) {
    SetMissionCount(account, Int(form, "mission_id"), Big(form, "count"));
    reply.Add("RT", 1);
}

static void MissionCheckPlus(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "mission_id");
    RestartDailyMissionsIfDue(account);
    if (const Json* mission = FindRow(account["p_mission"], "mission_id", id))
        SetMissionCount(account, id, Big(*mission, "current_count") + Int(form, "count"));
    reply.Add("RT", 1);
}

static void MissionFrogCheck(Account& account, const Json& form, Reply& reply) {
    Json& mission = account.FindOrAddRow("p_mission_frog",
                                         {{"mission_id", Int(form, "mission_id")}, {"current_count", 0}});
    Raise(mission, "current_count", Int(form, "count"));
    reply.Add("RT", 1);
}

static void MissionDataLoad(Account& account, const Json&, Reply& reply) {
    reply.Add("p_mission", account["p_mission"]);
}

/// Gives a mission's reward.
static void MissionRewardGet(Account& account, const Json& form, Reply& reply) {
    Json& mission = GetRow(account["p_mission"], "mission_uid", Int(form, "mission_uid"));
    if (Int(mission, "get_reward") != 1) return reply.Add("RT", 0);

    mission["get_reward"] = 2;
    mission["get_date"] = account.now.Text();
    BeginNextLevel(account.content, mission);
    reply.Add("RT", 1);
    reply.Add("p_mission", mission);
    reply.Add("p_item", account.SetItem(Int(form, "item_id"), Big(form, "item_amount")));
}

static Json& TutorialMission(Account& account, const Json& form) {
    return GetRow(account["p_tutorial_mission"], "tutorial_mission_id", Int(form, "tutorial_mission_id"));
}

static void TutorialMissionCount(Account& account, const Json& form, Reply& reply) {
    Json& mission = TutorialMission(account, form);
    mission["cur_count"] = Int(form, "cur_count");
    mission["complete"] = Int(form, "complete", 0, 1);
    reply.Add("rt_type", 1);
}

static void TutorialReward(Account& account, const Json& form, Reply& reply) {
    Json& mission = TutorialMission(account, form);
    const bool isDue = Int(mission, "complete") == 1;
    if (isDue) {
        mission["complete"] = 2;
        reply.Add("p_item", account.SetItem(Int(form, "reward_id"), Big(form, "reward_amount")));
    }
    reply.Add("rt_type", int(isDue));
    reply.Add("p_tutorial_mission", mission);
}

static const Endpoints missionCalls = {
    {"api/Mission/MissionCheckEX", MissionCheck},
    {"api/Mission/MissionCheckPlusEX", MissionCheckPlus},
    {"api/FrogShop/MissionFrogCheckEX", MissionFrogCheck},
    {"api/Mission/MissionDataLoadEX", MissionDataLoad},
    {"api/Mission/MissionRewardGetEX", MissionRewardGet},
    {"api/Mission/TutorialMissionCountEX", TutorialMissionCount},
    {"api/Mission/TutorialRewardEX", TutorialReward},
};

} // namespace Server
