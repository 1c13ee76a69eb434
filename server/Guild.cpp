#include "server/Guild.h"

#include "core/model/ItemIds.h"
#include "core/model/RuleIds.h"
#include "server/Formulas.h"
#include "server/SamplePlayers.h"
#include "server/Seasons.h"

namespace Server {

using enum Model::GUILD_TIER;
using enum Model::GUILD_HISTORY_EVENT;
using enum Model::JOIN_TYPE;

// ---- founding, joining, leaving

/// Gives the guild the treasures that it lacks: all at first, later those that are new in the game.
static void AddTreasures(Account& guild) {
    Json& own = guild["p_guild_treasure"];
    for (const Json& treasure : guild.content["r_guild_treasure"]) {
        if (FindRow(own, "treasure_id", Int(treasure, "treasure_id"))) continue;
        own.push_back({{"treasure_uid", NewUid(guild)},
                       {"guild_uid", -guild.uid},
                       {"treasure_id", treasure.at("treasure_id")},
                       {"treasure_level", 0},
                       {"treasure_value", 0},
                       {"next_level_cost", treasure.at("cost")},
                       {"server_state", 1}});
    }
}

Account& FoundGuild(Account& account, const Json& wishes) {
    const int uid = NewUid(account);
    Account& guild = account.accounts.Get(-uid);
    Json& row = guild.FindOrAddSingleRow("p_guild");
    row = {
        {"guild_uid", uid},
        {"guild_name", ""},
        {"guild_master_uid", 0},
        {"guild_exp", 0},
        {"guild_flag", 0},
        {"vice_guild_master_permission", int(Model::VICE_GUILD_MASTER_PERMISSION::GUILD_JOIN_CONDITION_SET)},
        {"join_level_type", 0},
        {"join_type", NEED_PERMISSION},
        {"mission_clear_count", 0},
        {"guild_create_time", account.now.Text()},
        {"guild_comment", ""},
        {"guild_notice", ""},
        {"live_flag", 1},
        {"server_state", 1}};
    row.update(wishes);

    AddTreasures(guild);
    StartRaid(guild);
    return guild;
}

static const Json freshDay = {{"attendance_normal", 0},
                              {"attendance_special", 0},
                              {"attendance_ad", 0},
                              {"expedition_count", 0},
                              {"expedition_support_count", 0}};

/// Begins a new day or week: the members' counts start anew, and the samples do their share at once.
static void BeginDayIfDue(Account& guild);

/// Moves a player's damage in the raid. That of players who have left is in "raid_left", as clients look for
/// the member of each row in "p_guild_raid_attack_all". It still counts for the guild.
static void MoveDamage(Account& guild, const char* from, const char* to, int player_uid) {
    for (const Json& fighter : RowsWith(guild[from], "player_uid", player_uid)) guild[to].push_back(fighter);
    EraseRows(guild[from], "player_uid", player_uid);
}

/// Lets a player who has changed guilds go on with the counts of this day and week, or both guilds would pay
/// for the same. `last` is what Leave has saved.
static void ResumeWork(Account& guild, const Account& player, const Json& last) {
    if (!last.contains("left_at")) return;
    BeginDayIfDue(guild); // before the counts are there, since it resets them
    const DateTime leftAt = Time(last, "left_at");
    if (player.now < NextDay(leftAt)) MemberOf(guild, player.uid).update(last.at("day"));
    if (player.now >= NextWeek(leftAt)) return;
    MoveDamage(guild, "raid_left", "p_guild_raid_attack_all", player.uid);
    for (Json mission : last.at("missions")) {
        mission["guild_uid"] = -guild.uid;
        guild["p_guild_mission"].push_back(std::move(mission));
    }
}

static void WithdrawRequests(Account& player) {
    for (Account* guild : AllGuilds(player)) EraseRows((*guild)["p_guild_request"], "player_uid", player.uid);
}

void Join(Account& guild, Account& player) {
    WithdrawRequests(player);
    const std::string now = player.now.Text();
    const Json& name = player.SingleRow("p_account").at("nickname");
    Json& members = guild["p_guild_member"];
    const bool isFirst = members.empty();
    Json& member = members.emplace_back(Json{{"member_uid", NewUid(player)},
                                             {"guild_uid", -guild.uid},
                                             {"player_uid", player.uid},
                                             {"player_name", name},
                                             {"unit_id", 0},
                                             {"tier", isFirst ? MASTER : MEMBER},
                                             {"join_time", now},
                                             {"live_flag", 1},
                                             {"get_flag_count", 0},
                                             {"expedition_reset_time", now},
                                             {"expedition_support_reset_time", now},
                                             {"server_state", 1}});
    member.update(freshDay);
    if (isFirst) guild.SingleRow("p_guild")["guild_master_uid"] = player.uid;
    const Json last = std::exchange(player.FindOrAddSingleRow("guild"), {{"guild_uid", -guild.uid}});
    player.SingleRow("p_account")["guild_name"] = guild.SingleRow("p_guild").at("guild_name");
    AddHistory(guild, player.uid, isFirst ? GUILD_CREATE : MEMBER_JOIN);
    ResumeWork(guild, player, last);
}

bool IsJobOver(const Json& job, DateTime now) {
    return Int(job, "product_state") == 1 &&
           Time(job, "product_start_time").AddMinutes(Int(job, "product_time")) <= now;
}

/// Mails what a member who leaves could have collected from food jobs. Own jobs go with the member, so
/// whoever helps with them is paid, too, even before they are over.
static void SettleJobs(Account& guild, const Account& leaver) {
    const auto pay = [&](int player_uid, const Json& job) {
        SendMail(guild.accounts.Get(player_uid), {"MAIL_TITLE_FOOD"},
                 ItemsIn(job, "reward#_item_id", "reward#_count", 2));
    };
    for (Json& job : guild["p_guild_product"]) {
        const int helper = Int(job, "support_player_uid");
        const bool isOwn = Int(job, "player_uid") == leaver.uid, isHelper = helper == leaver.uid;
        const bool isOver = IsJobOver(job, guild.now);
        if (isOwn && isOver && !Int(job, "get_reward")) pay(leaver.uid, job);
        if (helper && !Int(job, "supprot_get_reward") && (isOwn || (isHelper && isOver))) pay(helper, job);
        if (isHelper) job["support_player_uid"] = 0;
    }
}

void Leave(Account& guild, Account& player) {
    AddHistory(guild, player.uid, GUILD_MEMBER_LEAVE);
    SettleJobs(guild, player);
    ReturnBattle(player);
    Json day;
    for (const auto& [count, zero] : freshDay.items()) day[count] = MemberOf(guild, player.uid).at(count);
    player.SingleRow("guild") = {{"guild_uid", 0},
                                 {"free_at", player.now.AddHours(1).Text()},
                                 {"left_at", player.now.Text()},
                                 {"day", std::move(day)},
                                 {"missions", RowsWith(guild["p_guild_mission"], "player_uid", player.uid)}};
    MoveDamage(guild, "p_guild_raid_attack_all", "raid_left", player.uid);
    for (const char* table : {"p_guild_member", "p_guild_product", "p_guild_mission"})
        EraseRows(guild[table], "player_uid", player.uid);
    player.SingleRow("p_account")["guild_name"] = "";
}

void AskToJoin(Account& guild, Account& player) {
    guild["p_guild_request"].push_back({{"request_id", NewUid(player)},
                                        {"guild_uid", -guild.uid},
                                        {"player_uid", player.uid},
                                        {"request_time", player.now.Text()},
                                        {"server_state", 1}});
}

void MakeMaster(Account& guild, Json& member) {
    GetRow(guild["p_guild_member"], "tier", MASTER)["tier"] = MEMBER;
    member["tier"] = MASTER;
    guild.SingleRow("p_guild")["guild_master_uid"] = member.at("player_uid");
    AddHistory(guild, Int(member, "player_uid"), GUILD_MASTER_PROMOTION);
}

void Dismantle(Account& guild, Account& master) {
    Leave(guild, master);
    guild["p_guild"].clear();
    guild["p_guild_request"].clear();
}

/// The member who has been in the guild longest after its master. Samples come last: they never seem to be
/// away, so no player could take over from them.
static Json& HeirOf(Account& guild) {
    Json* sample = nullptr;
    for (Json& member : guild["p_guild_member"]) {
        if (Int(member, "tier") == MASTER) continue;
        if (!IsSample(guild.accounts.Get(Int(member, "player_uid")))) return member;
        if (!sample) sample = &member;
    }
    return *sample;
}

void LeaveAllGuilds(Account& player) {
    WithdrawRequests(player);
    Account* guild = GuildOf(player);
    if (!guild) return;
    if ((*guild)["p_guild_member"].size() == 1) return Dismantle(*guild, player);
    if (Int(MemberOf(*guild, player.uid), "tier") == MASTER) MakeMaster(*guild, HeirOf(*guild));
    Leave(*guild, player);
}

// ---- a new day

/// Lets two of the samples without a guild come to this one, if a real player leads it.
static void LetSamplesJoin(Account& guild) {
    if (IsSample(guild.accounts.Get(Int(guild.SingleRow("p_guild"), "guild_master_uid")))) return;
    const Json guildRow = guild.SingleRow("p_guild");
    int places = 2;
    for (const Json& sample : guild.content["s_player"]) {
        Account& player = guild.accounts.Get(Int(sample, "player_uid"));
        if (!places || !HasRoom(guild)) return;
        if (!player["guild"].empty()) continue;
        if (Int(sample, "player_level") < Int(guildRow, "join_level_type")) continue;
        if (FindRow(guild["p_guild_request"], "player_uid", player.uid)) continue;
        --places;
        if (Int(guildRow, "join_type") == FREE_JOIN)
            Join(guild, player);
        else
            AskToJoin(guild, player);
    }
}

/// Lets a sample that leads the guild spend its flags on the treasures, as members may not.
static void LetSampleRaiseTreasures(Account& guild) {
    Account& master = guild.accounts.Get(Int(guild.SingleRow("p_guild"), "guild_master_uid"));
    if (!IsSample(master)) return;
    const Json& rules = guild.content["r_guild_treasure"];
    for (const Json& treasure : guild["p_guild_treasure"]) {
        const Json& rule = GetRow(rules, "treasure_id", Int(treasure, "treasure_id"));
        if (Int(rule, "cost_item_id") != Item::GuildFlag) continue;
        RaiseTreasure(master, {{"treasure_uid", treasure.at("treasure_uid")},
                               {"cur_level", treasure.at("treasure_level")}});
    }
}

static void BeginDayIfDue(Account& guild) {
    Json& row = guild.SingleRow("p_guild");
    if (BeginIfDue(guild, "week", NextWeek(guild.now))) {
        row["mission_clear_count"] = 0;
        guild["p_guild_mission"].clear();
    }
    if (!BeginIfDue(guild, "day", NextDay(guild.now))) return;
    for (Json& member : guild["p_guild_member"]) {
        member.update(freshDay);
        if (!IsSample(guild.accounts.Get(Int(member, "player_uid")))) continue;
        CheckIn(guild, member, "normal");
        CountGroupMission(guild, Int(member, "player_uid"));
    }
    LetSamplesJoin(guild);
    LetSampleRaiseTreasures(guild);
}

// ---- who is who

std::vector<Account*> AllGuilds(Account& account) {
    std::vector<Account*> guilds;
    for (const Json& row : account.accounts.All("p_guild"))
        guilds.push_back(&account.accounts.Get(-Int(row, "guild_uid")));
    return guilds;
}

Account* GuildOf(Account& player) {
    const Json& own = player["guild"];
    const int uid = own.empty() ? 0 : Int(own[0], "guild_uid");
    if (!uid) return nullptr;
    Account& guild = player.accounts.Get(-uid);
    BeginDayIfDue(guild);
    return &guild;
}

Json& MemberOf(Account& guild, int player_uid) {
    return GetRow(guild["p_guild_member"], "player_uid", player_uid);
}

bool HasPermission(Account& guild, int player_uid, Model::VICE_GUILD_MASTER_PERMISSION right) {
    const int tier = Int(MemberOf(guild, player_uid), "tier");
    return tier == MASTER ||
           (tier == VICE_MASTER && Int(guild.SingleRow("p_guild"), "vice_guild_master_permission") & right);
}

static const Json& Level(Account& guild) {
    const Json& levels = guild.content["r_guild_level"];
    const int exp = Int(guild.SingleRow("p_guild"), "guild_exp");
    const Json* reached = &levels.at(0);
    for (const Json& level : levels)
        if (Int(level, "guild_exp") <= exp) reached = &level;
    return *reached;
}

const Json& MemberCountTreasure(Account& guild) {
    return GetRow(guild["p_guild_treasure"], "treasure_id", GuildTreasure::MemberCount);
}

bool HasRoom(Account& guild) {
    const Json& more = MemberCountTreasure(guild);
    return int(guild["p_guild_member"].size()) <
           Int(Level(guild), "member_count") + Int(more, "treasure_value");
}

// ---- rows

Json GuildRow(Account& guild) {
    const Json& level = Level(guild);
    const Json& members = guild["p_guild_member"];
    Json row = guild.SingleRow("p_guild");
    row["guild_level"] = level.at("guild_level");
    row["max_member_count"] = level.at("member_count");
    row["box_product_bonus"] = level.at("make_box_count");
    row["support_product_bonus"] = level.at("box_make_support");
    row["guild_coin_ratio_bonus"] = level.at("guild_coin_ratio_bonus");
    row["current_member_count"] = members.size();
    row["vice_guild_master_count"] =
        std::ranges::count_if(members, [](const Json& each) { return Int(each, "tier") == VICE_MASTER; });
    return row;
}

Json MissionsOf(Account& guild, int player_uid) {
    Json& all = guild["p_guild_mission"];
    if (!FindRow(all, "player_uid", player_uid)) {
        for (const Json& mission : guild.content["r_guild_mission"]) {
            all.push_back({{"mission_uid", NewUid(guild)},
                           {"player_uid", player_uid},
                           {"guild_uid", -guild.uid},
                           {"mission_rid", mission.at("mission_id")},
                           {"mission_id", mission.at("mission_id")},
                           {"target_count", mission.at("target_count")},
                           {"current_count", 0},
                           {"item_id", mission.at("reward_item_id")},
                           {"item_count", mission.at("reward_count")},
                           {"get_reward", 0},
                           {"get_date", DateTime().Text()},
                           {"live_flag", 1},
                           {"server_state", 1}});
        }
    }
    return RowsWith(all, "player_uid", player_uid);
}

static Json Rules(Account& account) {
    Json rules = account.content["b_guild_system"].at(0);
    rules["group_mission_reset_time"] = NextWeek(account.now).Text();
    for (const char* daily : {"expedition_count_daliy_reset_time", "expedition_list_init_time",
                              "expedition_support_cool_time", "attendance_reset_time"}) {
        rules[daily] = NextDay(account.now).Text();
    }
    return rules;
}

/// Sets the treasures' values by today's rules, which may have changed since the treasures were raised.
static void UpdateTreasureValues(Account& guild) {
    for (Json& treasure : guild["p_guild_treasure"]) {
        const Json& rule =
            GetRow(guild.content["r_guild_treasure"], "treasure_id", Int(treasure, "treasure_id"));
        const int level = Int(treasure, "treasure_level");
        treasure["treasure_value"] =
            level == 0 ? 0 : Int(rule, "init_value") + Int(rule, "glowth_value") * (level - 1);
    }
}

void AddGuild(Account& account, Reply& reply) {
    reply.Add("b_guild_system", Rules(account));
    for (const char* table : {"p_guild", "p_member_account", "p_guild_member", "p_guild_request",
                              "p_guild_treasure", "p_guild_mission", "p_member_costume"}) {
        reply.Add(table, Json::array());
    }
    Account* guild = GuildOf(account);
    if (!guild) {
        for (Account* asked : AllGuilds(account))
            reply.Add("p_guild_request", RowsWith((*asked)["p_guild_request"], "player_uid", account.uid));
        return;
    }
    AddTreasures(*guild);
    UpdateTreasureValues(*guild);
    reply.Add("p_guild", GuildRow(*guild));
    for (const char* table : {"p_guild_member", "p_guild_request", "p_guild_treasure"})
        reply.Add(table, (*guild)[table]);
    reply.Add("p_guild_mission", MissionsOf(*guild, account.uid));
    for (const Json& member : (*guild)["p_guild_member"]) {
        Account& player = account.accounts.Get(Int(member, "player_uid"));
        reply.Add("p_member_account", Profile(player));
        reply.Add("p_member_costume", WornCostume(player));
    }
}

// ---- what members do

void CheckIn(Account& guild, Json& member, const std::string& kind) {
    const Json& rules = guild.content["b_guild_system"].at(0);
    const std::string attendance = "attendance_" + kind;
    member[attendance] = 1;

    Json& row = guild.SingleRow("p_guild");
    for (const std::string number : {"1", "2"}) {
        const std::string item = attendance + "_item_id_" + number;
        if (Int(rules, item) != Item::GuildFlag) continue;
        const int flags = Int(rules, item + "_count");
        const int more = flags * Int(Level(guild), "guild_coin_ratio_bonus") / 100;
        Raise(row, "guild_flag", flags + more);
        Raise(member, "get_flag_count", flags + more);
    }
    Raise(row, "guild_exp", Int(rules, attendance + "_exp"));
    AddHistory(guild, Int(member, "player_uid"),
               kind == "normal"    ? ATTENDANCE_NORMAL
               : kind == "special" ? ATTENDANCE_SPECIAL
                                   : ATTENDANCE_AD);
}

void CountGroupMission(Account& guild, int player_uid) {
    const Json& rules = guild.content["b_guild_system"].at(0);
    Json& row = guild.SingleRow("p_guild");
    Raise(row, "mission_clear_count", 1);
    for (const std::string step : {"group_mission1", "group_mission2", "group_mission3"}) {
        if (Int(rules, step + "_count") != Int(row, "mission_clear_count")) continue;
        Raise(row, "guild_exp", Int(rules, step + "_guild_exp"));
        AddHistory(guild, player_uid, GUILD_GROUP_MISSION);
    }
}

void AddHistory(Account& guild, int player_uid, Model::GUILD_HISTORY_EVENT event, int value1, int value2) {
    constexpr size_t remembered = 50;
    Json& history = guild["p_guild_history"];
    if (history.size() == remembered) history.erase(0);
    history.push_back({{"history_uid", NewUid(guild)},
                       {"guild_uid", -guild.uid},
                       {"member_uid", MemberOf(guild, player_uid).at("member_uid")},
                       {"player_uid", player_uid},
                       {"event_type", event},
                       {"event_value1", value1},
                       {"event_value2", value2},
                       {"event_value3", 0},
                       {"time", guild.now.Text()},
                       {"server_state", 1},
                       {"nick_name", guild.accounts.Get(player_uid).SingleRow("p_account").at("nickname")}});
}

} // namespace Server
