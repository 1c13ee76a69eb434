#include "engine/Log.h"
#include "net/DataUpdateManager.h"

void DataUpdateManager::GuildDataGet(Callback<> end) {
    Request("api/Guild/GuildDataGetEX")
        .Player()
        .WithoutCode()
        .OnReply(&Reply::GuildDataSet)
        .BlockClicks()
        .SendForEnd(end);
}

// ---- joining and leaving

void DataUpdateManager::GuildCreate(const std::string& name, int joinLevel, Model::JOIN_TYPE joinType,
                                    Callback<int> end) {
    const Model::b_guild_system& rules = *Data().GuildSystem;
    Request("api/Guild/GuildCreate2EX")
        .Player()
        .Add("guild_name", name)
        .Add("join_level_type", joinLevel)
        .Add("join_type", joinType)
        .Balance("create_cost", TotalWithout(rules.guild_create_use_item_id, rules.guild_create_cost),
                 "log_cost")
        .ServerState()
        .CodeIn("RT")
        .OnReply(&Reply::GuildDataSet)
        .OnSuccess([](Reply& reply) {
            reply.ItemSetting();
            reply.Replace(Data().p_event_list);
        })
        .Send(end, Guilds::lostOfJoining);
}

static GuildList ReadGuilds(Reply& reply) {
    return {reply.document.Rows<Model::p_guild>(), reply.document.Rows<Model::p_guild_treasure>(),
            reply.GuildMembers()};
}

static GuildList ReadRecommendedGuilds(Reply& reply) {
    GuildList list = ReadGuilds(reply);
    Log("recommended guilds: " + std::to_string(list.guilds.size())); // only that: the reply has accounts
    return list;
}

/// Returns the guilds that the player has asked to join, and replaces the player's list of these requests.
static GuildList ReadAskedGuilds(Reply& reply) {
    reply.Replace(Data().p_guild_request_list);
    return ReadGuilds(reply);
}

void DataUpdateManager::GuildRecommendList(GuildListCallback end) {
    Request("api/Guild/GuildRecommendListEX")
        .Player()
        .ServerState()
        .Concurrent()
        .WithoutCode()
        .SendAndRead(end, ReadRecommendedGuilds);
}

void DataUpdateManager::GuildRecommendList(const std::string& search, GuildListCallback end) {
    Request("api/Guild/GuildRecommendListForSearchEX")
        .Player()
        .ServerState()
        .Add("search_name", search)
        .Concurrent()
        .WithoutCode()
        .SendAndRead(end, ReadRecommendedGuilds);
}

void DataUpdateManager::GuildRequest(int guild, Callback<int, std::optional<GuildList>> end) {
    Request("api/Guild/GuildRequestEX")
        .Player()
        .Add("guild_uid", guild)
        .ServerState()
        .CodeIn("RT")
        .SendAndRead(end, Guilds::lostOfJoining, [](Reply& reply) -> std::optional<GuildList> {
            if (reply.Code() != 1) return ReadAskedGuilds(reply);
            reply.GuildDataSet();
            reply.Replace(Data().p_event_list);
            return std::nullopt;
        });
}

void DataUpdateManager::GuildRequestList(GuildListCallback end) {
    Request("api/Guild/GuildRequestListEX")
        .Player()
        .ServerState()
        .WithoutCode()
        .SendAndRead(end, ReadAskedGuilds);
}

void DataUpdateManager::GuildRequestCancel(int request, GuildListCallback end) {
    Request("api/Guild/GuildRequestCancelEX")
        .Player()
        .Add("request_id", request)
        .ServerState()
        .WithoutCode()
        .SendAndRead(end, ReadAskedGuilds);
}

void DataUpdateManager::GuildLeave(int guild, int member, bool isFire, Callback<int> end) {
    Request("api/Guild/GuildLeaveEX")
        .Player()
        .Add("guild_uid", guild)
        .Add("member_uid", member)
        .Add("is_fire", isFire)
        .ServerState()
        .CodeIn("RT")
        .OnReply(&Reply::GuildDataSet)
        .Send(end, Guilds::lost);
}

// ---- players who want to join

void DataUpdateManager::GuildRequestUserList(int guild, Callback<std::optional<GuildApplicants>> end) {
    Request("api/Guild/GuildRequestUserListEX")
        .Add("guild_uid", guild)
        .ServerState()
        .Concurrent()
        .WithoutCode()
        .SendAndRead(end, [](Reply& reply) {
            return GuildApplicants{reply.document.Rows<Model::p_guild_request>(), reply.OtherAccounts()};
        });
}

void DataUpdateManager::GuildRequestConfirm(int guild, int request,
                                            Callback<int, std::optional<GuildApplicants>> end) {
    Request("api/Guild/GuildRequestConfirmEX")
        .Player()
        .Add("guild_uid", guild)
        .Add("request_id", request)
        .ServerState()
        .CodeIn("RT")
        .SendAndRead(end, Guilds::lost, [](Reply& reply) {
            reply.GuildDataSet();
            return GuildApplicants{reply.document.Rows<Model::p_guild_request>("p_guild_request_remain"),
                                   reply.OtherAccounts("p_account_request")};
        });
}

void DataUpdateManager::GuildRequestReject(int guild, int request,
                                           Callback<std::optional<GuildApplicants>> end) {
    Request("api/Guild/GuildRequestRejectEX")
        .Add("guild_uid", guild)
        .Add("request_id", request)
        .ServerState()
        .WithoutCode()
        .SendAndRead(end, [](Reply& reply) {
            reply.Replace(Data().Guild);
            if (reply.document.Has("p_guild_member")) {
                reply.OnCommit([members = reply.GuildMembers()] { Data().p_guild_member_list = members; });
            }
            return GuildApplicants{reply.document.Rows<Model::p_guild_request>(),
                                   reply.OtherAccounts("p_account_request")};
        });
}

// ---- running the guild

void DataUpdateManager::GuildDismantling(int guild, Callback<int> end) {
    Request("api/Guild/GuildDismantlingEX")
        .Player()
        .Add("guild_uid", guild)
        .ServerState()
        .CodeIn("RT")
        .OnReply(&Reply::GuildDataSet)
        .Send(end, Guilds::lost);
}

void DataUpdateManager::GuildAppointmentViceMaster(int member, int flag, Callback<int> end) {
    Request("api/Guild/GuildAppointmentViceMasterEX")
        .Add("member_uid", member)
        .Add("flag", flag)
        .ServerState()
        .CodeIn("RT")
        .OnReply(&Reply::GuildDataSet)
        .Send(end, Guilds::lost);
}

void DataUpdateManager::GuildViceMasterPermission(int guild, int permissions, Callback<> end) {
    Request("api/Guild/GuildViceMasterPermissionEX")
        .Player()
        .Add("guild_uid", guild)
        .Add("permission_flag", permissions)
        .ServerState()
        .WithoutCode()
        .OnReply(&Reply::GuildDataSet)
        .SendForEnd(end);
}

void DataUpdateManager::GuildMasterAbandonment(int member, Callback<int> end) {
    Request("api/Guild/GuildMasterAbandonmentEX")
        .Player()
        .Add("member_uid", member)
        .ServerState()
        .CodeIn("RT")
        .OnReply(&Reply::GuildDataSet)
        .Send(end, Guilds::lost);
}

void DataUpdateManager::GuildMasterValidityCheck(int guild, int member, Callback<int> end) {
    Request("api/Guild/GuildMasterValidityCheckEX")
        .Player()
        .Add("guild_uid", guild)
        .Add("member_uid", member)
        .ServerState()
        .CodeIn("RT")
        .OnReply(&Reply::GuildDataSet)
        .Send(end, Guilds::lostOfJoining);
}

void DataUpdateManager::GuildJoinConditionSet(int guild, int joinLevel, Model::JOIN_TYPE joinType,
                                              Callback<> end) {
    Request("api/Guild/GuildJoinConditionSetEX")
        .Player()
        .Add("guild_uid", guild)
        .Add("join_level_type", joinLevel)
        .Add("join_type", joinType)
        .ServerState()
        .WithoutCode()
        .OnReply(&Reply::GuildDataSet)
        .SendForEnd(end);
}

void DataUpdateManager::GuildTextUpload(int guild, const std::string& text, int type, Callback<> end) {
    Request("api/Guild/GuildTextUploadEX")
        .Player()
        .Add("guild_uid", guild)
        .Add("text", text)
        .Add("type", type)
        .ServerState()
        .WithoutCode()
        .OnReply(&Reply::GuildDataSet)
        .SendForEnd(end);
}

void DataUpdateManager::GuildHistory(int guild,
                                     Callback<std::optional<Model::List<Model::p_guild_history>>> end) {
    Request("api/Guild/GuildHistoryEX")
        .Add("guild_uid", guild)
        .ServerState()
        .InBackground()
        .Concurrent()
        .WithoutCode()
        .SendAndRead(end, [](Reply& reply) {
            auto events = reply.document.Rows<Model::p_guild_history>();
            std::ranges::stable_sort(events, std::greater(), [](const auto& e) { return e->history_uid; });
            return events;
        });
}
