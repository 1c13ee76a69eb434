#include "core/model/ItemIds.h"
#include "core/model/RuleIds.h"
#include "server/Formulas.h"
#include "server/Guild.h"
#include "server/SamplePlayers.h"

// What members do for their guild: attendance, missions, treasures, food gathering.
namespace Server {

using enum Model::GUILD_TIER;
using enum Model::GUILD_HISTORY_EVENT;

/// Adds a result with what every answer has: the guild, the changed items and the events.
static void AddResult(Account& player, int code, Reply& reply) {
    reply.Add("RT", code);
    AddGuild(player, reply);
    reply.Add("p_item", player.ChangedItems());
    reply.Add("p_event", player["p_event"]);
}

// ---- attendance

static int Attend(Account& player, const Json& form) {
    Account* guild = GuildOf(player);
    if (!guild) return 0;
    const int type = Int(form, "type");
    const std::string kind = type == 1 ? "normal" : type == 2 ? "special" : "ad";
    const std::string attendance = "attendance_" + kind;
    Json& member = MemberOf(*guild, player.uid);
    if (Int(member, attendance) == 1) return -2;

    const Json& rules = player.content["b_guild_system"].at(0);
    if (type == 2) {
        const int item = Int(rules, "attendance_special_cost_item_id");
        if (player.Item(item) < Int(rules, "attendance_special_cost")) return -1;
        player.SetItem(item, Big(form, "attendance_cost"));
    }
    for (const std::string number : {"1", "2"}) {
        const int item = Int(rules, attendance + "_item_id_" + number);
        if (item != Item::GuildFlag) player.SetItem(item, Big(form, "attendance_reward_" + number));
    }
    CheckIn(*guild, member, kind);
    CountEvent(player, "r_event_guild_1", 1);
    return 1;
}

static void GuildAttendance(Account& player, const Json& form, Reply& reply) {
    AddResult(player, Attend(player, form), reply);
}

// ---- treasures

int RaiseTreasure(Account& player, const Json& form) {
    Account* guild = GuildOf(player);
    if (!guild) return -2;
    Json& treasure = GetRow((*guild)["p_guild_treasure"], "treasure_uid", Int(form, "treasure_uid"));
    const int id = Int(treasure, "treasure_id"), cost = Int(treasure, "next_level_cost");
    const Json& rule = GetRow(player.content["r_guild_treasure"], "treasure_id", id);
    Json& flags = guild->SingleRow("p_guild")["guild_flag"];
    const bool paysGuild = Int(rule, "cost_item_id") == Item::GuildFlag;
    if (Int(MemberOf(*guild, player.uid), "tier") == MEMBER || (paysGuild && flags < cost)) return 0;
    if (!RaiseLevel(treasure, "treasure_level", Int(form, "cur_level"), 1, Int(rule, "max_level"))) return 0;

    if (paysGuild)
        flags = flags.get<int>() - cost;
    else
        player.SetItem(Int(rule, "cost_item_id"), Big(form, "levelup_cost"));
    const int level = Int(treasure, "treasure_level");
    treasure["next_level_cost"] = Int(rule, "cost") + Int(rule, "cost_per_level") * level;
    AddHistory(*guild, player.uid, TREASURE_LEVEL_UP, Int(treasure, "treasure_uid"), level);
    return 1;
}

static void GuildTreasureLevelUp(Account& player, const Json& form, Reply& reply) {
    AddResult(player, RaiseTreasure(player, form), reply);
}

// ---- missions

static void GuildMissionCheck(Account& player, const Json& form, Reply& reply) {
    Account* guild = GuildOf(player);
    reply.Add("RT", guild ? 1 : 0);
    if (!guild) return;
    MissionsOf(*guild, player.uid); // creates them, if there are none yet this week
    for (Json& mission : (*guild)["p_guild_mission"]) {
        if (Int(mission, "player_uid") != player.uid) continue;
        if (Int(mission, "mission_id") != Int(form, "mission_id") || Int(mission, "get_reward") != 0)
            continue;
        const int target = Int(mission, "target_count");
        const int count = std::min(Int(mission, "current_count") + std::max(Int(form, "count"), 0), target);
        mission["current_count"] = count;
        if (count == target) mission["get_reward"] = 1;
    }
    if (Int(form, "mission_id") == GuildMission::Kills)
        CountEvent(player, "r_event_guild_2", Int(form, "count"));
}

static int ClaimMissionReward(Account& player, const Json& form) {
    Account* guild = GuildOf(player);
    if (!guild) return -1;
    Json* mission = FindRow((*guild)["p_guild_mission"], "mission_uid", Int(form, "mission_uid"));
    if (!mission || Int(*mission, "player_uid") != player.uid || Int(*mission, "get_reward") != 1) return 0;
    (*mission)["get_reward"] = 2;
    (*mission)["get_date"] = player.now.Text();
    const int item = Int(*mission, "item_id");
    player.SetItem(item, player.Item(item) + Int(*mission, "item_count"));
    AddHistory(*guild, player.uid, GUILD_MISSION, Int(*mission, "mission_id"));
    CountGroupMission(*guild, player.uid);
    CountEvent(player, "r_event_guild_3", 1);
    return 1;
}

static void GuildMissionRewardGet(Account& player, const Json& form, Reply& reply) {
    AddResult(player, ClaimMissionReward(player, form), reply);
}

// ---- food gathering

static Json& AddJob(Account& guild, int player_uid, const Json& unit) {
    Json job = PickRandomRow(guild.content["r_guild_product"]);
    job.update({{"product_uid", NewUid(guild)},
                {"guild_uid", -guild.uid},
                {"player_uid", player_uid},
                {"get_reward", 0},
                {"support_player_uid", 0},
                {"supprot_get_reward", 0},
                {"product_start_time", guild.now.Text()},
                {"product_state", 0},
                {"unit_id", GetRow(guild.content["r_unit"], "unit_id", Int(unit, "unit_id")).at("unit_id")},
                {"link", Int(unit, "link", 0, 1)},
                {"server_state", 1}});
    return guild["p_guild_product"].emplace_back(std::move(job));
}

/// Whether nobody will ask for this job any more.
static bool IsDone(Account& guild, const Json& job) {
    if (!IsJobOver(job, guild.now)) return false;
    const bool isTaken = Int(job, "get_reward") || IsSample(guild.accounts.Get(Int(job, "player_uid")));
    return isTaken && (!Int(job, "support_player_uid") || Int(job, "supprot_get_reward"));
}

/// Gives each sample a job that is under way, which others may support.
static void GiveSamplesJobs(Account& guild) {
    for (const Json& member : guild["p_guild_member"]) {
        const int uid = Int(member, "player_uid");
        Account& player = guild.accounts.Get(uid);
        const bool hasUnit = !player["p_unit"].empty(); // the content may have dropped them
        if (IsSample(player) && hasUnit && !FindRow(guild["p_guild_product"], "player_uid", uid))
            AddJob(guild, uid, player["p_unit"].at(0))["product_state"] = 1;
    }
}

static void AddJobs(Account& player, int code, Reply& reply) {
    reply.Add("RT", code);
    AddGuild(player, reply);
    reply.Add("p_item", player.ChangedItems());
    reply.Add("p_guild_product", Json::array());
    if (Account* guild = GuildOf(player)) reply.Add("p_guild_product", (*guild)["p_guild_product"]);
}

/// Offers new jobs in place of those that the player hasn't started.
static void OfferJobs(Account& guild, int player_uid, const Json& units) {
    std::erase_if(guild["p_guild_product"].get_ref<Json::array_t&>(), [&](const Json& job) {
        return Int(job, "player_uid") == player_uid && Int(job, "product_state") == 0;
    });
    constexpr size_t most = 4; // the whole guild sees the jobs
    for (size_t i = 0; i < std::min(units.size(), most); ++i) AddJob(guild, player_uid, units[i]);
}

static int ListJobs(Account& player, const Json& form) {
    enum { Open, Paid, Free };
    Account* guild = GuildOf(player);
    if (!guild) return 0;
    Json& member = MemberOf(*guild, player.uid);
    const int reset = Int(form, "reset_flag");
    const bool isFree = Time(member, "expedition_reset_time") <= player.now;
    if (reset == Free && !isFree) return -2;
    if (reset == Paid) {
        const Json& rules = player.content["b_guild_system"].at(0);
        const int item = Int(rules, "expedition_reflash_item_id");
        if (player.Item(item) < Int(rules, "expedition_reflash_item_cost")) return -1;
        player.SetItem(item, Big(form, "reset_cost"));
    }
    std::erase_if((*guild)["p_guild_product"].get_ref<Json::array_t&>(),
                  [&](const Json& job) { return IsDone(*guild, job); });
    if (reset != Open || !FindRow((*guild)["p_guild_product"], "player_uid", player.uid)) {
        OfferJobs(*guild, player.uid, form.at("expedition_unit_list"));
        member["expedition_reset_time"] = player.now.AddHours(6).Text();
    }
    GiveSamplesJobs(*guild);
    return 1;
}

static void GuildExpeditionList(Account& player, const Json& form, Reply& reply) {
    AddJobs(player, ListJobs(player, form), reply);
}

/// Whether a member may start or support one more job today.
static bool HasJobLeft(Account& guild, const Json& member, const char* count, const char* bonus) {
    return Int(member, count) < Int(GuildRow(guild), bonus) + 1;
}

/// The job that a form names. None if it has gone since the player's list was made, such as with its starter.
static Json* NamedJob(Account& guild, const Json& form) {
    return FindRow(guild["p_guild_product"], "product_uid", Int(form, "product_uid"));
}

static int StartJob(Account& player, const Json& form) {
    Account* guild = GuildOf(player);
    if (!guild) return -2;
    Json& member = MemberOf(*guild, player.uid);
    Json* job = NamedJob(*guild, form);
    if (!job) return 0;
    if (Int(*job, "player_uid") != player.uid || Int(*job, "product_state") != 0) return 0;
    if (!HasJobLeft(*guild, member, "expedition_count", "box_product_bonus")) return 0;
    Raise(member, "expedition_count", 1);
    (*job)["product_state"] = 1;
    (*job)["product_start_time"] = player.now.Text();
    AddHistory(*guild, player.uid, EXPEDITION, Int(*job, "product_id"));
    CountEvent(player, "r_event_guild_4", 1);
    return 1;
}

static int SupportJob(Account& player, const Json& form) {
    Account* guild = GuildOf(player);
    if (!guild) return -2;
    Json& member = MemberOf(*guild, player.uid);
    Json* job = NamedJob(*guild, form);
    if (!job) return 0;
    const bool isRunning = Int(*job, "product_state") == 1 && !IsJobOver(*job, player.now);
    if (Int(*job, "player_uid") == player.uid || !isRunning || Int(*job, "support_player_uid")) return 0;
    if (!HasJobLeft(*guild, member, "expedition_support_count", "support_product_bonus")) return 0;
    if (Time(member, "expedition_support_reset_time") > player.now) return 0;
    Raise(member, "expedition_support_count", 1);
    member["expedition_support_reset_time"] = player.now.AddHours(1).Text();
    (*job)["support_player_uid"] = player.uid;
    AddHistory(*guild, player.uid, EXPEDITION_SUPPORT, Int(*job, "product_id"));
    return 1;
}

static void GuildExpeditionSet(Account& player, const Json& form, Reply& reply) {
    AddJobs(player, StartJob(player, form), reply);
}

static void GuildExpeditionSupportSet(Account& player, const Json& form, Reply& reply) {
    AddJobs(player, SupportJob(player, form), reply);
}

static int FinishJob(Account& player, const Json& form) {
    Account* guild = GuildOf(player);
    if (!guild) return -1;
    const bool isSupport = Int(form, "is_supprot") == 1;
    Json* job = NamedJob(*guild, form);
    if (!job) return 0;
    Json& taken = (*job)[isSupport ? "supprot_get_reward" : "get_reward"];
    const bool isMine = Int(*job, isSupport ? "support_player_uid" : "player_uid") == player.uid;
    if (!isMine || taken == 1 || !IsJobOver(*job, player.now)) return 0;
    taken = 1;
    player.SetItem(Int(*job, "reward1_item_id"), Big(form, "item1_amount"));
    player.SetItem(Int(*job, "reward2_item_id"), Big(form, "item2_amount"));
    return 1;
}

static void GuildExpeditionRewardGet(Account& player, const Json& form, Reply& reply) {
    AddJobs(player, FinishJob(player, form), reply);
}

static const Endpoints guildWorkCalls = {
    {"api/Guild/GuildAttendanceEX", GuildAttendance},
    {"api/Guild/GuildTreasureLevelUpEX", GuildTreasureLevelUp},
    {"api/Guild/GuildMissionCheckEX", GuildMissionCheck},
    {"api/Guild/GuildMissionRewardGetEX", GuildMissionRewardGet},
    {"api/Guild/GuildExpeditionListEX", GuildExpeditionList},
    {"api/Guild/GuildExpeditionSetEX", GuildExpeditionSet},
    {"api/Guild/GuildExpeditionSupportSetEX", GuildExpeditionSupportSet},
    {"api/Guild/GuildExpeditionRewardGetEX", GuildExpeditionRewardGet},
};

} // namespace Server
