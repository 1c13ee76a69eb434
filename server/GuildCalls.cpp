#include "server/Guild.h"
#include "server/SamplePlayers.h"

// Guilds: joining, leaving and running one.
namespace Server {

using enum Model::GUILD_TIER;
using enum Model::GUILD_HISTORY_EVENT;
using enum Model::VICE_GUILD_MASTER_PERMISSION;
using Model::JOIN_TYPE;

// ---- joining and leaving

static bool MustWait(Account& player) {
    const Json& last = player["guild"];
    return !last.empty() && last[0].contains("free_at") && Time(last[0], "free_at") > player.now;
}

/// Lets the player join a guild that a sample leads, once the request is a minute old.
static void AnswerRequests(Account& player) {
    for (Account* guild : AllGuilds(player)) {
        const Json* request = FindRow((*guild)["p_guild_request"], "player_uid", player.uid);
        if (!request || !IsSample(player.accounts.Get(Int(guild->SingleRow("p_guild"), "guild_master_uid"))))
            continue;
        if (Time(*request, "request_time").AddMinutes(1) <= player.now && HasRoom(*guild))
            return Join(*guild, player);
    }
}

static void GuildDataGet(Account& player, const Json&, Reply& reply) {
    if (!GuildOf(player)) AnswerRequests(player);
    AddGuild(player, reply);
}

/// Who may join, as columns of a guild's row.
static Json JoinCondition(const Json& form) {
    return {{"join_level_type", Int(form, "join_level_type", 0)},
            {"join_type", Int(form, "join_type", JOIN_TYPE::NEED_PERMISSION, JOIN_TYPE::FREE_JOIN)}};
}

static int Create(Account& player, const Json& form) {
    if (GuildOf(player)) return 0;
    Json wishes = JoinCondition(form);
    wishes["guild_name"] = NewName(form, "guild_name");
    for (Account* guild : AllGuilds(player))
        if (guild->SingleRow("p_guild").at("guild_name") == wishes["guild_name"]) return -2;
    if (MustWait(player)) return -3;
    const Json& rules = player.content["b_guild_system"].at(0);
    player.SetItem(Int(rules, "guild_create_use_item_id"), Big(form, "create_cost"));
    Join(FoundGuild(player, wishes), player);
    return 1;
}

static void GuildCreate(Account& player, const Json& form, Reply& reply) {
    reply.Add("RT", Create(player, form));
    AddGuild(player, reply);
    reply.Add("p_item", player.ChangedItems());
    reply.Add("p_event", player["p_event"]);
}

/// Adds a list of guilds. Clients look for exactly one master and one treasure of each.
static void AddGuilds(const std::vector<Account*>& guilds, Reply& reply) {
    for (const char* table : {"p_guild", "p_guild_treasure", "p_account", "p_guild_member"})
        reply.Add(table, Json::array());
    for (Account* guild : guilds) {
        reply.Add("p_guild", GuildRow(*guild));
        reply.Add("p_guild_treasure", MemberCountTreasure(*guild));
        const Json& master = GetRow((*guild)["p_guild_member"], "tier", MASTER);
        reply.Add("p_guild_member", master);
        reply.Add("p_account", Profile(guild->accounts.Get(Int(master, "player_uid"))));
    }
}

/// Whether a name contains this part, in capital or small letters.
static bool Contains(const std::string& name, const std::string& part) {
    const auto small = [](char letter) {
        return letter >= 'A' && letter <= 'Z' ? letter + 'a' - 'A' : letter;
    };
    return part.empty() || !std::ranges::search(name, part, {}, small, small).empty();
}

static void GuildRecommendList(Account& player, const Json& form, Reply& reply) {
    const std::string search = form.contains("search_name") ? Text(form, "search_name") : "";
    std::vector<Account*> guilds = AllGuilds(player);
    std::erase_if(guilds, [&](Account* guild) {
        return !HasRoom(*guild) || !Contains(Text(guild->SingleRow("p_guild"), "guild_name"), search);
    });
    AddGuilds(guilds, reply);
}

/// Adds the guilds that the player has asked to join, and the requests.
static void AddAskedGuilds(Account& player, Reply& reply) {
    std::vector<Account*> guilds = AllGuilds(player);
    std::erase_if(guilds, [&](Account* guild) {
        return !FindRow((*guild)["p_guild_request"], "player_uid", player.uid);
    });
    AddGuilds(guilds, reply);
    reply.Add("p_guild_request", Json::array());
    for (Account* guild : guilds)
        reply.Add("p_guild_request", RowsWith((*guild)["p_guild_request"], "player_uid", player.uid));
}

static void GuildRequestList(Account& player, const Json&, Reply& reply) { AddAskedGuilds(player, reply); }

static int JoinOrAsk(Account& player, Account& guild) {
    if (GuildOf(player)) return 3;
    if (!HasRoom(guild)) return -1; // first, as clients look up the level in a list without full guilds
    const Json row = GuildRow(guild);
    if (Int(player.SingleRow("p_account"), "player_level") < Int(row, "join_level_type")) return -2;
    if (MustWait(player)) return -3;
    if (Int(row, "join_type") == JOIN_TYPE::FREE_JOIN) {
        Join(guild, player);
        return 1;
    }
    if (!FindRow(guild["p_guild_request"], "player_uid", player.uid)) AskToJoin(guild, player);
    return 2;
}

/// The guild that a form names.
static Account& NamedGuild(Account& account, const Json& form) {
    Account& guild = account.accounts.Get(-Int(form, "guild_uid"));
    if (!guild.Has("p_guild") || guild["p_guild"].empty()) throw NotFound();
    return guild;
}

static void GuildRequest(Account& player, const Json& form, Reply& reply) {
    const int code = JoinOrAsk(player, NamedGuild(player, form));
    reply.Add("RT", code);
    if (code != 1) return AddAskedGuilds(player, reply);
    AddGuild(player, reply);
    reply.Add("p_event", player["p_event"]);
}

static void GuildRequestCancel(Account& player, const Json& form, Reply& reply) {
    for (Account* guild : AllGuilds(player)) {
        Json& requests = (*guild)["p_guild_request"];
        const Json* request = FindRow(requests, "request_id", Int(form, "request_id"));
        if (request && Int(*request, "player_uid") == player.uid)
            EraseRows(requests, "player_uid", player.uid);
    }
    AddAskedGuilds(player, reply);
}

/// Ends a membership: the player's own, or that of a member whom the player may expel. 1 when done, else 0.
static int EndMembership(Account& player, const Json& form) {
    Account* guild = GuildOf(player);
    if (!guild || guild->uid != -Int(form, "guild_uid")) return 0;
    const Json* target = FindRow((*guild)["p_guild_member"], "member_uid", Int(form, "member_uid"));
    if (!target || Int(*target, "tier") == MASTER) return 0;
    Account& leaver = player.accounts.Get(Int(*target, "player_uid"));
    const bool outranks = Int(MemberOf(*guild, player.uid), "tier") < Int(*target, "tier");
    if (leaver.uid != player.uid && !(outranks && HasPermission(*guild, player.uid, FIRE_GUILD_MEMBER)))
        return 0;
    Leave(*guild, leaver);
    return 1;
}

static void GuildLeave(Account& player, const Json& form, Reply& reply) {
    reply.Add("RT", EndMembership(player, form));
    AddGuild(player, reply);
}

// ---- those who want to join. Some of these forms don't say who asks.

static void AddApplicants(Account& guild, const char* requests, const char* accounts, Reply& reply) {
    reply.Add(requests, guild["p_guild_request"]);
    reply.Add(accounts, Json::array());
    for (const Json& request : guild["p_guild_request"])
        reply.Add(accounts, Profile(guild.accounts.Get(Int(request, "player_uid"))));
}

static void GuildRequestUserList(Account& shared, const Json& form, Reply& reply) {
    AddApplicants(NamedGuild(shared, form), "p_guild_request", "p_account", reply);
}

static int Confirm(Account& player, Account& guild, int request_id) {
    if (GuildOf(player) != &guild || !HasPermission(guild, player.uid, NEW_GUILD_MEMBER_JOIN)) return -10;
    const Json* request = FindRow(guild["p_guild_request"], "request_id", request_id);
    if (!request) return -2; // the player has joined a guild, which withdraws all requests
    if (!HasRoom(guild)) return -1;
    Join(guild, player.accounts.Get(Int(*request, "player_uid")));
    return 1;
}

static void GuildRequestConfirm(Account& player, const Json& form, Reply& reply) {
    Account& guild = NamedGuild(player, form);
    reply.Add("RT", Confirm(player, guild, Int(form, "request_id")));
    AddGuild(player, reply);
    AddApplicants(guild, "p_guild_request_remain", "p_account_request", reply);
}

/// The member who has sent the current request, for forms that don't say it. None for anybody else.
static Account* Sender(Account& guild) {
    if (guild.accounts.loginId.empty()) return nullptr;
    for (const Json& member : guild["p_guild_member"]) {
        Account& player = guild.accounts.Get(Int(member, "player_uid"));
        if (player.Has("device") && player.SingleRow("device").value("login", "") == guild.accounts.loginId)
            return &player;
    }
    return nullptr;
}

static void GuildRequestReject(Account& shared, const Json& form, Reply& reply) {
    Account& guild = NamedGuild(shared, form);
    const Account* sender = Sender(guild);
    if (sender && HasPermission(guild, sender->uid, NEW_GUILD_MEMBER_JOIN))
        EraseRows(guild["p_guild_request"], "request_id", Int(form, "request_id"));
    reply.Add("p_guild", GuildRow(guild));
    reply.Add("p_guild_member", guild["p_guild_member"]);
    for (const Json& member : guild["p_guild_member"])
        reply.Add("p_account", Profile(guild.accounts.Get(Int(member, "player_uid"))));
    AddApplicants(guild, "p_guild_request", "p_account_request", reply);
}

// ---- running the guild

/// The guild that the player leads or, with the right, helps to lead; none otherwise.
static Account* LedGuild(Account& player, const Json& form,
                         Model::VICE_GUILD_MASTER_PERMISSION right = NONE) {
    Account* guild = GuildOf(player);
    if (!guild || guild->uid != -Int(form, "guild_uid") || !HasPermission(*guild, player.uid, right))
        return nullptr;
    return guild;
}

static void GuildDismantling(Account& player, const Json& form, Reply& reply) {
    Account* guild = LedGuild(player, form);
    const bool isAlone = guild && (*guild)["p_guild_member"].size() == 1;
    reply.Add("RT", isAlone ? 1 : 0);
    if (isAlone) Dismantle(*guild, player);
    AddGuild(player, reply);
}

static int Appoint(Account& guild, int member_uid, int flag) {
    Json* member = FindRow(guild["p_guild_member"], "member_uid", member_uid);
    if (!member || Int(*member, "tier") == MASTER) return 0;
    const Json row = GuildRow(guild);
    const int limit = Int(GetRow(guild.content["r_guild_level"], "guild_level", Int(row, "guild_level")),
                          "vice_guild_master_count");
    const bool isAppointed = flag == 1;
    if (isAppointed && Int(row, "vice_guild_master_count") >= limit) return -1;
    (*member)["tier"] = isAppointed ? VICE_MASTER : MEMBER;
    AddHistory(guild, Int(*member, "player_uid"),
               isAppointed ? VICE_GUILD_MASTER_PROMOTION : VICE_GUILD_MASTER_DISMISSAL);
    return 1;
}

/// Appoints or dismisses a vice master. Only a guild's master may.
static void GuildAppointmentViceMaster(Account& shared, const Json& form, Reply& reply) {
    const int member = Int(form, "member_uid");
    for (Account* guild : AllGuilds(shared)) {
        const bool isKnown = FindRow((*guild)["p_guild_member"], "member_uid", member) ||
                             FindRow((*guild)["p_guild_history"], "member_uid", member); // a former member
        if (!isKnown) continue;
        Account* sender = Sender(*guild);
        const bool isMaster = sender && HasPermission(*guild, sender->uid, NONE);
        reply.Add("RT", isMaster ? Appoint(*guild, member, Int(form, "flag")) : 0);
        return AddGuild(sender ? *sender : shared, reply);
    }
    throw std::runtime_error("no such member");
}

static void GuildViceMasterPermission(Account& player, const Json& form, Reply& reply) {
    if (Account* guild = LedGuild(player, form))
        guild->SingleRow("p_guild")["vice_guild_master_permission"] = Int(form, "permission_flag");
    AddGuild(player, reply);
}

static void GuildMasterAbandonment(Account& player, const Json& form, Reply& reply) {
    Account* guild = GuildOf(player);
    Json* heir = guild && HasPermission(*guild, player.uid, NONE)
                     ? FindRow((*guild)["p_guild_member"], "member_uid", Int(form, "member_uid"))
                     : nullptr;
    reply.Add("RT", heir ? 1 : 0);
    if (heir) MakeMaster(*guild, *heir);
    AddGuild(player, reply);
}

/// Gives the guild of a master who has been away for too long to the member who asks.
static void GuildMasterValidityCheck(Account& player, const Json& form, Reply& reply) {
    Account* guild = GuildOf(player);
    const bool isMember = guild && guild->uid == -Int(form, "guild_uid");
    bool isGone = false;
    if (isMember) {
        const int days = Int(player.content["b_guild_system"].at(0), "guild_master_validity_day");
        Account& master = player.accounts.Get(Int(guild->SingleRow("p_guild"), "guild_master_uid"));
        isGone = days > 0 && Time(Profile(master), "connect_datetime").AddDays(days) < player.now;
        if (isGone) MakeMaster(*guild, MemberOf(*guild, player.uid));
    }
    reply.Add("RT", !isMember ? -1 : isGone ? 1 : 0);
    AddGuild(player, reply);
}

static void GuildJoinConditionSet(Account& player, const Json& form, Reply& reply) {
    if (Account* guild = LedGuild(player, form, GUILD_JOIN_CONDITION_SET))
        guild->SingleRow("p_guild").update(JoinCondition(form));
    AddGuild(player, reply);
}

static void GuildTextUpload(Account& player, const Json& form, Reply& reply) {
    Account* guild = GuildOf(player);
    if (guild && Int(MemberOf(*guild, player.uid), "tier") != MEMBER)
        guild->SingleRow("p_guild")[Int(form, "type") == 1 ? "guild_notice" : "guild_comment"] =
            Text(form, "text", 0, 50);
    AddGuild(player, reply);
}

static void GuildHistory(Account& shared, const Json& form, Reply& reply) {
    reply.Add("p_guild_history", NamedGuild(shared, form)["p_guild_history"]);
}

static const Endpoints guildCalls = {
    {"api/Guild/GuildDataGetEX", GuildDataGet},
    {"api/Guild/GuildCreate2EX", GuildCreate},
    {"api/Guild/GuildRecommendListEX", GuildRecommendList},
    {"api/Guild/GuildRecommendListForSearchEX", GuildRecommendList},
    {"api/Guild/GuildRequestListEX", GuildRequestList},
    {"api/Guild/GuildRequestEX", GuildRequest},
    {"api/Guild/GuildRequestCancelEX", GuildRequestCancel},
    {"api/Guild/GuildLeaveEX", GuildLeave},
    {"api/Guild/GuildRequestUserListEX", GuildRequestUserList},
    {"api/Guild/GuildRequestConfirmEX", GuildRequestConfirm},
    {"api/Guild/GuildRequestRejectEX", GuildRequestReject},
    {"api/Guild/GuildDismantlingEX", GuildDismantling},
    {"api/Guild/GuildAppointmentViceMasterEX", GuildAppointmentViceMaster},
    {"api/Guild/GuildViceMasterPermissionEX", GuildViceMasterPermission},
    {"api/Guild/GuildMasterAbandonmentEX", GuildMasterAbandonment},
    {"api/Guild/GuildMasterValidityCheckEX", GuildMasterValidityCheck},
    {"api/Guild/GuildJoinConditionSetEX", GuildJoinConditionSet},
    {"api/Guild/GuildTextUploadEX", GuildTextUpload},
    {"api/Guild/GuildHistoryEX", GuildHistory},
};

} // namespace Server
