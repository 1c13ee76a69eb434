/*
 * Lists guild calls in three tables, for a player who looks for a guild, one who founds a guild
 * and one who works in it, with the answers expected of each call and the tables it may change. A
 * preparing function sets up the account for each table. The rows then build on one another: a row
 * that commits leaves its effect to the rows below, and one that doesn't leaves them the state it
 * found. Uids that exist only at run time are looked up in Data() by small helpers when a row
 * makes its call, so the order of the rows matters.
 */
#include "AllCalls.h"
#include "core/Lookup.h"
#include "server/Guild.h"

using enum Model::JOIN_TYPE;

// Needs a player who is in a guild at that moment: after the request to openGuild, after the
// founding, or behind PrepareWorker.
static int Guild() { return Data().Guild->guild_uid; }
// The list has to hold a request by then. For the seeker it is the one that the row with
// pickyGuild committed; for the founder it is one that others sent once the guild was there.
static int FirstRequest() { return Data().p_guild_request_list.at(0)->request_id; }

// Goes from player_uid to member_uid, which is what the calls ask for. The list has to hold a
// match, because the result is used at once.
static int Member(bool own) {
    // Comparing the result with own turns the test round when own is false. If the player is 5 and
    // the members are 5 and 900024, true finds 5 and false finds 900024.
    const auto isIt = [=](const auto& member) {
        return (member.player_uid == Data().p_account->player_uid) == own;
    };
    return FindFirst(Data().p_guild_member_list, isIt)->member_uid;
}
static int Me() { return Member(true); }
// With several other members the order of the list decides. The founder has just one, let in by
// the GuildRequestConfirm row, so rows that use this must stand below it.
static int Companion() { return Member(false); }

// Has to stay above the tables that use it: objects in one file are initialized in the order of
// their definitions, and the seeker rows read this string while they are being built.
static const std::string membership =
    "p_account p_costume p_guild p_guild_member p_guild_mission p_guild_treasure";

// ---- a player looks for a guild

static int pickyGuild, openGuild;

// Looks the two guilds up by name, since their uids aren't fixed here. The rows are built before
// this runs, so they have to read pickyGuild and openGuild when the call is made.
static void PrepareSeeker(Server::Account& account) {
    account.SingleRow("p_account")["player_level"] = 50;
    for (const Server::Json& guild : account.accounts.All("p_guild")) {
        // This one keeps a request waiting, hence "2 list" in its row, which gives the list and
        // cancel rows something to work on.
        if (guild.at("guild_name") == "Lantern Watch") pickyGuild = guild.at("guild_uid");
        // This one takes the player in at once, hence "1 none". Its name is also one that the
        // search for "Reed" can find.
        if (guild.at("guild_name") == "Reedwalkers") openGuild = guild.at("guild_uid");
    }
}

// The waiting request is committed so that it can be listed and cancelled, and the cancelling is
// committed before the player turns to openGuild. Joining is committed too, because the last two
// rows call Guild() and Me().
static const CallRows seeker(
    "GuildSeeker", PrepareSeeker,
    {
        CallRow("api/Guild/GuildRecommendListEX", CALL(GuildRecommendList(end)))
            .CallsBackWith("list", "none"),
        CallRow("api/Guild/GuildRecommendListForSearchEX", CALL(GuildRecommendList("Reed", end)))
            .CallsBackWith("list", "none"),
        CallRow("api/Guild/GuildRequestEX", CALL(GuildRequest(pickyGuild, end)))
            .CallsBackWith("2 list", "-7 list", "-10 none")
            .Changes("p_guild_request")
            .AlsoIfRefused()
            .Commits(),
        CallRow("api/Guild/GuildRequestListEX", CALL(GuildRequestList(end))).CallsBackWith("list", "none"),
        CallRow("api/Guild/GuildRequestCancelEX", CALL(GuildRequestCancel(FirstRequest(), end)))
            .CallsBackWith("list", "none")
            .Changes("p_guild_request")
            .Commits(),
        CallRow("api/Guild/GuildRequestEX", CALL(GuildRequest(openGuild, end)))
            .CallsBackWith("1 none", "-7 list", "-10 none")
            .Changes(membership)
            .Commits(),
        CallRow("api/Guild/GuildMasterValidityCheckEX", CALL(GuildMasterValidityCheck(Guild(), Me(), end)))
            .CallsBackWith("0", "-7", "-10"),
        CallRow("api/Guild/GuildLeaveEX", CALL(GuildLeave(Guild(), Me(), false, end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes(membership)
            .AlsoIfRefused(),
    });

// ---- a player founds a guild, runs it and gives it up

static void PrepareFounder(Server::Account& account) { account.SetItem(Item::Dia, 1000); }

// The 1000 diamonds cover the founding, which costs 500. Level 0 lets others ask to join.
// Rejecting isn't committed, so the confirming row still finds that request, and its commit
// provides the Companion() of later rows. Handing over the guild isn't committed either, or the
// player would no longer be master. The companion's removal is, because a guild with another
// member in it can't be dismantled.
static const CallRows founder(
    "GuildFounder", PrepareFounder,
    {
        CallRow("api/Guild/GuildCreate2EX", CALL(GuildCreate("Owls", 0, NEED_PERMISSION, end)))
            .CallsBackWith("1", "-7", "-10")
            .Changes("p_account p_costume p_guild p_guild_member p_guild_mission p_guild_request "
                     "p_guild_treasure p_item")
            .IfRefused(
                "p_account p_costume p_guild p_guild_member p_guild_mission p_guild_request p_guild_treasure")
            .Commits(),
        CallRow("api/Guild/GuildRequestUserListEX", CALL(GuildRequestUserList(Guild(), end)))
            .CallsBackWith("list", "none"),
        CallRow("api/Guild/GuildRequestRejectEX", CALL(GuildRequestReject(Guild(), FirstRequest(), end)))
            .CallsBackWith("list", "none"),
        CallRow("api/Guild/GuildRequestConfirmEX", CALL(GuildRequestConfirm(Guild(), FirstRequest(), end)))
            .CallsBackWith("1 list", "-7 list", "-3 none")
            .Changes("p_costume p_guild p_guild_member p_guild_request")
            .AlsoIfRefused()
            .Commits(),
        CallRow("api/Guild/GuildAppointmentViceMasterEX",
                CALL(GuildAppointmentViceMaster(Companion(), 1, end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_guild p_guild_member")
            .AlsoIfRefused(),
        CallRow("api/Guild/GuildViceMasterPermissionEX", CALL(GuildViceMasterPermission(Guild(), 6, end)))
            .CallsBackWith("", "")
            .Changes("p_guild"),
        CallRow("api/Guild/GuildJoinConditionSetEX", CALL(GuildJoinConditionSet(Guild(), 20, FREE_JOIN, end)))
            .CallsBackWith("", "")
            .Changes("p_guild"),
        CallRow("api/Guild/GuildTextUploadEX", CALL(GuildTextUpload(Guild(), "Hoot", 1, end)))
            .CallsBackWith("", "")
            .Changes("p_guild"),
        CallRow("api/Guild/GuildHistoryEX", CALL(GuildHistory(Guild(), end))).CallsBackWith("list", "none"),
        CallRow("api/Guild/GuildMasterAbandonmentEX", CALL(GuildMasterAbandonment(Companion(), end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_guild p_guild_member")
            .AlsoIfRefused(),
        CallRow("api/Guild/GuildLeaveEX", CALL(GuildLeave(Guild(), Companion(), true, end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_costume p_guild p_guild_member")
            .AlsoIfRefused()
            .Commits(),
        CallRow("api/Guild/GuildDismantlingEX", CALL(GuildDismantling(Guild(), end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes(
                "p_account p_costume p_guild p_guild_member p_guild_mission p_guild_request p_guild_treasure")
            .AlsoIfRefused(),
    });

// ---- a member works for the guild and fights its boss

static void PrepareWorker(Server::Account& account) {
    account.SetItem(Item::Dia, 1000);
    // The flags pay for GuildTreasureLevelUp. The attendance row couldn't provide them, as it
    // doesn't commit, and a day's attendance brings too few for a level that costs 10.
    Server::Account& guild = Server::FoundGuild(account, {{"guild_name", "Ants"}, {"guild_flag", 100}});
    // Founding alone doesn't make the player a member, so joining is a step of its own.
    Server::Join(guild, account);
    // The one other member, whose job Job(false) finds for the row that sets a support.
    Server::Join(guild, account.accounts.Get(900024));
}

static int Treasure() { return Data().p_guild_treasure_list.at(0)->treasure_uid; }
// Goes by position and not by mission_id, so the reward row claims whichever mission the list has
// first.
static int GuildMission() { return Data().p_guild_mission_list.at(0)->mission_uid; }

/// The uid of the player's first job, or of the other member's.
static int Job(bool own) {
    // Works like the test in Member(), on the jobs of the whole guild. The player's own are there
    // once the GuildExpeditionList row has committed.
    const auto isIt = [=](const auto& job) {
        return (job.player_uid == Data().p_account->player_uid) == own;
    };
    return FindFirst(Data().p_guild_product_list, isIt)->product_uid;
}

// Written out because the battle's uid must be in Data() before the call, which doesn't take it as
// an argument. Of the two amounts, 700 comes off the boss and 500 is recorded as the player's
// damage.
static void EndRaidBattle(DataUpdateManager& calls, const CallbackRecorder& end) {
    Data().guildRaidBattleUid = committedCode;
    calls.GuildRaidBossResult(700, 500, end);
}

// The player's job is committed when it starts, and its reward is fetched 8 hours later, when it
// is finished; setting a support in between isn't committed. The raid rows need their order as
// well: the boss data, then the join that gives the battle its uid, then the result. In "1 0 1"
// the answer is followed by the player's place among the members before and after the battle, with
// 0 for none yet.
static const CallRows worker(
    "GuildWorker", PrepareWorker,
    {
        CallRow("api/Guild/GuildAttendanceEX", CALL(GuildAttendance(Guild(), Me(), 2, end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_event p_guild p_guild_member p_item")
            .IfRefused("p_guild p_guild_member"),
        CallRow("api/Guild/GuildTreasureLevelUpEX", CALL(GuildTreasureLevelUp(Guild(), Treasure(), 0, end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_guild p_guild_treasure")
            .AlsoIfRefused(),
        CallRow("api/Guild/GuildMissionCheckEX", CALL(GuildMissionCheck(7302, 10, end)))
            .CallsBackWith("1", "1", "0")
            .CallsBackInDoubtWith("1") // counts as done: a second report would add the same again
            .Commits(),
        CallRow("api/Guild/GuildDataGetEX", CALL(GuildDataGet(end)))
            .CallsBackWith("", "")
            .Changes("p_guild_mission"),
        CallRow("api/Guild/GuildMissionRewardGetEX", CALL(GuildMissionRewardGet(GuildMission(), end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_guild p_guild_mission p_item")
            .IfRefused("p_guild p_guild_mission")
            .Commits(),

        CallRow("api/Guild/GuildExpeditionListEX", CALL(GuildExpeditionList(Guild(), Me(), 1, end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_guild_member p_guild_product p_item")
            .IfRefused("p_guild_member p_guild_product")
            .Commits(),
        CallRow("api/Guild/GuildExpeditionSupportSetEX",
                CALL(GuildExpeditionSupportSet(Me(), Job(false), end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_guild_member p_guild_product")
            .AlsoIfRefused(),
        CallRow("api/Guild/GuildExpeditionSetEX", CALL(GuildExpeditionSet(Me(), Job(true), end)))
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_guild_member p_guild_product")
            .AlsoIfRefused()
            .Commits(),
        CallRow("api/Guild/GuildExpeditionRewardGetEX",
                CALL(GuildExpeditionRewardGet(Me(), Job(true), false, end)))
            .HoursLater(8)
            .CallsBackWith("1", "-7", "-3")
            .Changes("p_guild_product p_item")
            .AlsoIfRefused(),

        CallRow("api/GuildRaid/GetGuildRaidBossDataEX", CALL(GetGuildRaidBossData(end)))
            .CallsBackWith("", "silence")
            .Changes("b_guild_raid_ranking b_guild_raid_ranking_user p_guild_raid_boss")
            .Commits(),
        CallRow("api/Guild/BuyGuildRaidTicketEX", CALL(BuyGuildRaidTicket(end)))
            .CallsBackWith("1", "-7", "silence")
            .Changes("p_info p_item"),
        CallRow("api/GuildRaid/GuildRaidJoinEX", CALL(GuildRaidJoin(111001, 121001, end)))
            .CallsBackWith("uid", "-7", "silence")
            .Changes("p_guild_raid_attack p_item")
            .AlsoIfRefused()
            .Commits(),
        CallRow("api/GuildRaid/GuildRaidBossResultEX", EndRaidBattle)
            .CallsBackWith("1 0 1", "-7 0 1", "0 0 0")
            .Changes("p_guild_raid_attack_all p_guild_raid_boss p_item")
            .AlsoIfRefused(),
    });
