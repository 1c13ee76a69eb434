/*
 * Plays guild life through the client's calls against a server in the same process and compares
 * the answers, which arrive as text, and the client's data afterwards. Change edits the server's
 * side directly, so a test has to sign in or fetch the guild or raid data again before the client
 * sees the edit. Pass moves the time on for whatever depends on hours, days or weeks. Most tests
 * start from Found, which makes the player master of a guild without other members, and add sample
 * players where they need company.
 */
#include "CallTest.h"
#include "core/Lookup.h"
#include "engine/Log.h"
#include "server/Guild.h"
#include "server/Seasons.h"

#include <nlohmann/json.hpp>

using enum Model::JOIN_TYPE;

// The helpers read the client's copy of the data, so they give what the last sign-in or fetch
// brought, not what a Change has done since.
struct GuildCallsTest : CallTest {
    // Read once, when the fixture is built. It stays the first player's uid even after a test
    // signs in with another account.
    const int me = data.p_account->player_uid;

    /// Makes the player the master of a guild that nobody asks to join.
    void Found() {
        // The player's uid serves as the guild's name, which keeps it apart from the named sample
        // guilds. The level of 999 is what keeps requests away. Founding it here is free, unlike
        // GuildCreate, so tests can count on the full 1000 diamonds.
        Change([](Server::Account& account) {
            account.SetItem(Item::Dia, 1000);
            const Server::Json wishes = {{"guild_name", std::to_string(account.uid)},
                                         {"join_level_type", 999}};
            Server::Join(Server::FoundGuild(account, wishes), account);
        });
        // Brings the new guild and the diamonds to the client, which knows nothing of the edit
        // above.
        SignIn(data.p_account->account_id);
    }
    int Guild() const { return data.Guild->guild_uid; }
    // Takes a player_uid and gives the member_uid that the calls want. A player who joined through
    // Change is found only after GuildDataGet.
    int Member(int player) const {
        return FindOne(data.p_guild_member_list, &Model::p_guild_member::player_uid, player)->member_uid;
    }
    // For a name that fits exactly one guild. If the call doesn't call back with a list, value()
    // throws and ends the test there, before the list is used.
    int Search(const std::string& name) {
        std::optional<GuildList> found;
        RESULT_OF(GuildRecommendList(name, Into(found)));
        EXPECT_EQ(found.value().guilds.size(), 1u) << name;
        return found->guilds.at(0)->guild_uid;
    }
};

// An empty p_guild means that the player has no guild, but it may be believed only in a reply that
// is complete. The loop leaves out one table at a time while p_guild is empty, and the guild has
// to survive each round.
TEST_F(GuildCallsTest, AReplyWithoutAGuildEndsTheMembershipButOneThatLacksATableChangesNothing) {
    Found();
    const auto none = Server::Json::array();
    for (const char* table : {"b_guild_system", "p_guild", "p_member_account", "p_guild_member",
                              "p_guild_request", "p_guild_treasure", "p_guild_mission", "p_member_costume"}) {
        server->host->SetFault("api/Guild/GuildDataGetEX",
                               {.missingTable = table, .lists = {{"p_guild", none}}});
        RESULT_OF(GuildDataGet(end));
        EXPECT_TRUE(data.Guild) << table;
    }
    // Now no table is missing, so the empty p_guild counts. The rules are sent empty too, to show
    // that the client keeps those it has.
    server->host->SetFault("api/Guild/GuildDataGetEX",
                           {.lists = {{"p_guild", none}, {"b_guild_system", none}}});
    RESULT_OF(GuildDataGet(end));
    EXPECT_FALSE(data.Guild);
    EXPECT_EQ(data.p_account->guild_name, "");
    EXPECT_TRUE(data.GuildSystem) << "the rules stay";
}

TEST_F(GuildCallsTest, FoundingCostsDiamondsAndNeedsAFreeNameAndAFreePlayer) {
    // Enough for two foundings at 500 each, with 200 left over. The test needs both: one now and
    // one after the guild is dismantled.
    Change([](Server::Account& account) { account.SetItem(Item::Dia, 1200); });
    SignIn(data.p_account->account_id);
    // The name belongs to a sample guild.
    EXPECT_EQ(RESULT_OF(GuildCreate("Reedwalkers", 999, FREE_JOIN, end)), "-2");
    EXPECT_EQ(RESULT_OF(GuildCreate("Herons", 999, FREE_JOIN, end)), "1");
    // Refused because the player already has a guild, although the name is free.
    EXPECT_EQ(RESULT_OF(GuildCreate("Storks", 999, FREE_JOIN, end)), "0");
    // 1200 - 500: neither of the two refused foundings has cost anything.
    EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), 700);
    EXPECT_EQ(RESULT_OF(GuildLeave(Guild(), Member(me), false, end)), "0") << "a master can't leave";

    EXPECT_EQ(RESULT_OF(GuildDismantling(Guild(), end)), "1");
    // The name is free again, but whoever has just given up a guild must wait before founding
    // another. An hour is enough.
    EXPECT_EQ(RESULT_OF(GuildCreate("Herons", 999, FREE_JOIN, end)), "-3");
    Pass(TimeSpan::FromHours(1));
    EXPECT_EQ(RESULT_OF(GuildCreate("Herons", 999, FREE_JOIN, end)), "1");
}

// A request can end in three ways here: -2 when the level is too low, 2 when it waits for an
// answer, and 3 when the player is already in a guild.
TEST_F(GuildCallsTest, ASampleGuildTakesInWhoHasItsLevelAndWaits) {
    const int guild = Search("Tide");
    EXPECT_EQ(RESULT_OF(GuildRequest(guild, end)), "-2 list");
    Change([](Server::Account& account) { account.SingleRow("p_account")["player_level"] = 20; });
    EXPECT_EQ(RESULT_OF(GuildRequest(guild, end)), "2 list");
    // Fetching at once shows that the request has only been taken down. The guild lets the player
    // in within the minute that passes next.
    RESULT_OF(GuildDataGet(end));
    EXPECT_FALSE(data.Guild);

    Pass(TimeSpan::FromMinutes(1));
    RESULT_OF(GuildDataGet(end));
    ASSERT_TRUE(data.Guild);
    // One costume per member, and in the loop below each member must be tied to the account with
    // the same name, not to a neighbour's.
    EXPECT_EQ(data.p_guild_costume_list.size(), data.p_guild_member_list.size());
    for (const auto& member : data.p_guild_member_list)
        EXPECT_EQ(member->memberAccount->nickname, member->player_name);
    EXPECT_EQ(RESULT_OF(GuildRequest(guild, end)), "3 list");
}

TEST_F(GuildCallsTest, WhatOthersSignInWithIsNotKept) {
    Found();
    Server::Json master;
    // The row that a player gets about their own account, with the id and password for signing in.
    // It is put into the reply about the members, where the client has to drop both.
    Change([&](Server::Account& account) { master = Server::OwnAccount(account); });
    server->host->SetFault("api/Guild/GuildDataGetEX", {.lists = {{"p_member_account", {master}}}});
    RESULT_OF(GuildDataGet(end));
    const auto account = data.p_guild_member_list.at(0)->memberAccount;
    // Joined together, the two are empty only if both are.
    EXPECT_EQ(account->account_id + account->pw, "");
}

TEST_F(GuildCallsTest, AMasterAppointsAsManyAsTheGuildsLevelAllowsAndNobodyWhoHasLeft) {
    Found();
    Change([](Server::Account& account) {
        // Two samples are needed: one to fill the single post that a new guild has, and one to be
        // turned away.
        for (const int sample : {900023, 900024})
            Server::Join(*Server::GuildOf(account), account.accounts.Get(sample));
    });
    // The client has to learn of the new members before Member() can find them.
    RESULT_OF(GuildDataGet(end));
    const int first = Member(900023), second = Member(900024);
    EXPECT_EQ(RESULT_OF(GuildAppointmentViceMaster(first, 1, end)), "1");
    EXPECT_EQ(RESULT_OF(GuildAppointmentViceMaster(second, 1, end)), "-1");
    // The true marks a removal by the master, where a player who goes by choice passes false. The
    // uid in first stays usable for the next call, which must find nobody behind it.
    EXPECT_EQ(RESULT_OF(GuildLeave(Guild(), first, true, end)), "1");
    EXPECT_EQ(RESULT_OF(GuildAppointmentViceMaster(first, 2, end)), "0");
    EXPECT_EQ(RESULT_OF(GuildDismantling(Guild(), end)), "0") << "a member remains";

    std::optional<Model::List<Model::p_guild_history>> history;
    RESULT_OF(GuildHistory(Guild(), Into(history)));
    // The removal is the latest event, because the attempt to dismantle the guild failed and left
    // no entry.
    EXPECT_EQ(history.value().front()->event_type, Model::GUILD_HISTORY_EVENT::GUILD_MEMBER_LEAVE)
        << "the newest first";
    EXPECT_EQ(history.value().back()->event_type, Model::GUILD_HISTORY_EVENT::GUILD_CREATE);
}

TEST_F(GuildCallsTest, EachKindOfAttendanceHasItsPriceAndRewardsOnceADay) {
    Found();
    // The amounts are running totals, so the order of the cases counts. Kind 2 costs 100 diamonds
    // and brings 30 coins and 3 flags: 1000 becomes 900, 10 becomes 40 and 1 becomes 4. Its cost
    // in the form is the 900 that remain, not the price of 100.
    const struct {
        int type;
        const char* cost; // as the form has it
        int diamonds, coins, flags;
    } cases[] = {{1, "0", 1000, 10, 1}, {2, "900", 900, 40, 4}, {3, "0", 900, 50, 5}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.type);
        EXPECT_EQ(RESULT_OF(GuildAttendance(Guild(), Member(me), each.type, end)), "1");
        EXPECT_EQ(Sent("api/Guild/GuildAttendanceEX").at("attendance_cost"), each.cost);
        EXPECT_EQ(Sent("api/Guild/GuildAttendanceEX").at("attendance_reward_1"), "0")
            << "the flags are the guild's";
        // The totals are compared after this second attempt, so they also show that a refusal
        // neither costs nor pays anything.
        EXPECT_EQ(RESULT_OF(GuildAttendance(Guild(), Member(me), each.type, end)), "-2");
        EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), each.diamonds);
        EXPECT_EQ(data.GetMarkItemAmount(Item::GuildCoin), each.coins);
        EXPECT_EQ(data.Guild->guild_flag, each.flags);
    }
    const int treasure = data.p_guild_treasure_list.at(0)->treasure_uid; // its next level costs 10 flags
    // The day's three attendances have brought 1 + 3 + 1 = 5 flags, too few for the 10 that the
    // level costs.
    EXPECT_EQ(RESULT_OF(GuildTreasureLevelUp(Guild(), treasure, 0, end)), "0");
    // A new day opens all three kinds again. They bring another 5 flags, which makes exactly 10,
    // and the level uses them up.
    Pass(TimeSpan::FromDays(1));
    for (const auto& each : cases)
        EXPECT_EQ(RESULT_OF(GuildAttendance(Guild(), Member(me), each.type, end)), "1");
    EXPECT_EQ(RESULT_OF(GuildTreasureLevelUp(Guild(), treasure, 0, end)), "1");
    EXPECT_EQ(data.Guild->guild_flag, 0);
}

TEST_F(GuildCallsTest, FoodIsGatheredInItsTimeAndPaysOnce) {
    Found();
    EXPECT_EQ(RESULT_OF(GuildExpeditionList(Guild(), Member(me), 0, end)), "1");
    ASSERT_EQ(data.p_guild_product_list.size(), 4u);
    // An offer names the unit that is to do the job, so it has to be one that the player owns.
    for (const auto& offer : data.p_guild_product_list) EXPECT_TRUE(data.p_unit_list.Has(offer->unit_id));
    EXPECT_EQ(RESULT_OF(GuildExpeditionList(Guild(), Member(me), 2, end)), "-2") << "no free offers yet";

    const auto job = data.p_guild_product_list[0];
    const auto finish = [&] {
        return RESULT_OF(GuildExpeditionRewardGet(Member(me), job->product_uid, false, end));
    };
    EXPECT_EQ(RESULT_OF(GuildExpeditionSet(Member(me), job->product_uid, end)), "1");
    // A second job can't start while the first is under way.
    EXPECT_EQ(RESULT_OF(GuildExpeditionSet(Member(me), data.p_guild_product_list[1]->product_uid, end)), "0");
    // Tried three times: before the job's time is up, when it is up, and once more after it has
    // been paid.
    EXPECT_EQ(finish(), "0");
    Pass(TimeSpan::FromMinutes(job->product_time));
    EXPECT_EQ(finish(), "1");
    EXPECT_EQ(finish(), "0");
    // A second payment would show here as reward1_count counted twice.
    EXPECT_EQ(data.GetMarkItemAmount(Item::MemoryStone), 50 + job->reward1_count);
}

// Leaving a guild and founding another must not open the day's or the week's rewards again, nor
// lose the pay for a job that was finished but not collected. Three actions are tried in each new
// guild, and their answers are joined into one string in the order attendance, mission, job.
TEST_F(GuildCallsTest, WhoeverChangesGuildsLosesNothingAndIsPaidOnce) {
    constexpr int kills = 7306;
    Found();
    // Four more guilds are founded below, at 500 diamonds each.
    Change([](Server::Account& account) { account.SetItem(Item::Dia, 5000); });
    SignIn(data.p_account->account_id);
    const auto checkIn = [&] { return RESULT_OF(GuildAttendance(Guild(), Member(me), 1, end)); };
    // Looks the mission up afresh on each use, because its mission_uid may differ from guild to
    // guild while mission_id stays the same.
    const auto claim = [&] {
        const auto mission = FindOne(data.p_guild_mission_list, &Model::p_guild_mission::mission_id, kills);
        return RESULT_OF(GuildMissionRewardGet(mission->mission_uid, end));
    };
    const auto startJob = [&] {
        RESULT_OF(GuildExpeditionList(Guild(), Member(me), 0, end));
        // Other states have to be skipped: a job that has been started is in the same list with
        // another product_state.
        const auto own = FindFirst(data.p_guild_product_list, [&](const Model::p_guild_product& job) {
            return job.player_uid == me && job.product_state == 0;
        });
        return RESULT_OF(GuildExpeditionSet(Member(me), own->product_uid, end));
    };
    RESULT_OF(GuildMissionCheck(kills, 1000, end));
    EXPECT_EQ(checkIn() + claim() + startJob(), "111");
    // A copy, since the job is still needed when the guild and its list are gone.
    const auto job = *FindOne(data.p_guild_product_list, &Model::p_guild_product::product_state, 1);

    // The job is now finished, but its reward is left uncollected on purpose.
    Pass(TimeSpan::FromMinutes(job.product_time));
    // The strings read as three answers: "-200" is -2, 0 and 0, so nothing is open again after an
    // hour. "101" after a day opens attendance and a job but not the mission, and "111" after a
    // week opens the mission too. An hour is the shortest gap that allows another founding.
    const struct {
        const char* guild;
        int hoursWithout;
        const char* paid;
    } changes[] = {
        {"Teals", 1, "-200"}, {"Gulls", 1, "-200"}, {"Rails", 24, "101"}, {"Smews", 7 * 24, "111"}};
    for (const auto& change : changes) {
        EXPECT_EQ(RESULT_OF(GuildDismantling(Guild(), end)), "1");
        Pass(TimeSpan::FromHours(change.hoursWithout));
        EXPECT_EQ(RESULT_OF(GuildCreate(change.guild, 999, NEED_PERMISSION, end)), "1");
        // In the new week the mission counts from the start, so it has to be fulfilled again
        // before it can be claimed.
        if (change.hoursWithout > 24) RESULT_OF(GuildMissionCheck(kills, 1000, end));
        EXPECT_EQ(checkIn() + claim() + startJob(), change.paid) << change.guild;
        // The mail is looked at after the first two changes, when the job that was left
        // uncollected is still the one to be paid for.
        if (change.hoursWithout > 1) continue;
        RESULT_OF(LoadMail(end));
        const auto mail = FindOne(data.p_mail_list, &Model::p_mail::mail_title, "Food gathering");
        EXPECT_EQ(mail->arr_reward_amount[0], std::to_string(job.reward1_count));
    }
}

// ---- the raid

TEST_F(GuildCallsTest, ARaidBattleTakesATicketAndMovesThePlayerUpAmongTheMembers) {
    Found();
    Change([](Server::Account& account) {
        Server::Account& guild = *Server::GuildOf(account);
        Server::Join(guild, account.accounts.Get(900022));
        // Puts somebody ahead of the player: 999 is more than the 500 of the first battle and less
        // than what the second one adds.
        Server::HitRaidBoss(guild, 900022, 999);
    });
    RESULT_OF(GetGuildRaidBossData(end));
    // One whole battle: the join calls back with the battle's uid as text, and the result is sent
    // for that uid.
    const auto fight = [&](BigInteger damage) {
        Data().guildRaidBattleUid = std::stoi(RESULT_OF(GuildRaidJoin(111001, 121001, end)));
        return RESULT_OF(GuildRaidBossResult(damage, damage, end));
    };
    // The answer, the place before and the place after: it counted, there was no place yet, and
    // 500 is second to 999.
    EXPECT_EQ(fight(500), "1 0 2");
    // Sent for the same uid again. It is refused, and the place stays 2 before and after.
    EXPECT_EQ(RESULT_OF(GuildRaidBossResult(500, 500, end)), "0 2 2") << "a battle counts once";
    EXPECT_EQ(RESULT_OF(GuildRaidJoin(111001, 121001, end)), "-1") << "no ticket";
    EXPECT_EQ(RESULT_OF(BuyGuildRaidTicket(end)), "1");
    EXPECT_EQ(RESULT_OF(BuyGuildRaidTicket(end)), "0") << "one a day";

    // The damage is all that the boss has left, which defeats it and lifts the player from second
    // place to first.
    EXPECT_EQ(fight(data.p_guild_raid_boss->hp), "1 2 1");
    EXPECT_EQ(data.p_guild_raid_boss->number, 2) << "the next boss";
    EXPECT_EQ(data.GetMarkItemAmount(Item::RaidCoin), 40);
    EXPECT_EQ(data.GetMarkItemAmount(Item::MemoryStone), 2050);

    Change([](Server::Account& account) {
        Server::Account& guild = *Server::GuildOf(account);
        // Has to be a reference to the guild's row, since the loop waits for the number that
        // HitRaidBoss changes there.
        const Server::Json& boss = guild.SingleRow("p_guild_raid_boss");
        while (Server::Int(boss, "number") <= 12)
            Server::HitRaidBoss(guild, account.uid, Server::Big(boss, "hp"));
    });
    RESULT_OF(LoadMail(end));
    // The player's own finishing blow fell on boss 1, and the loop goes on through bosses 2 to 12.
    // That makes 1 + 11 = 12 mails.
    EXPECT_EQ(std::ranges::count(data.p_mail_list, "Guild raid", &Model::p_mail::mail_title), 12);
}

TEST_F(GuildCallsTest, ARaidBattleOutlastsItsDayAndItsFinishingBlowCountsOnlyAgainstTheBoss) {
    Found();
    RESULT_OF(GetGuildRaidBossData(end));
    const BigInteger hp = data.p_guild_raid_boss->hp;
    Data().guildRaidBattleUid = std::stoi(RESULT_OF(GuildRaidJoin(111001, 121001, end)));
    Pass(TimeSpan::FromDays(1));
    // The battle began the day before and still counts. The first amount includes the finishing
    // blow and comes off the boss; the second leaves it out and becomes the player's damage.
    EXPECT_EQ(RESULT_OF(GuildRaidBossResult(8500, 8000, end)), "1 0 1");
    EXPECT_EQ(data.p_guild_raid_boss->hp, hp - 8500);
    EXPECT_EQ(data.p_guild_raid_attack_all_list.at(0)->damage, "8000");
    EXPECT_TRUE(data.p_guild_raid_attack_list.empty()) << "it isn't one of the new day's four";
}

TEST_F(GuildCallsTest, NobodyDoesMoreDamageThanTheBossHadLeft) {
    Found();
    RESULT_OF(GetGuildRaidBossData(end));
    const BigInteger hp = data.p_guild_raid_boss->hp;
    Data().guildRaidBattleUid = std::stoi(RESULT_OF(GuildRaidJoin(111001, 121001, end)));
    Change([&](Server::Account& account) { // another member strikes meanwhile
        Server::Account& guild = *Server::GuildOf(account);
        Server::Join(guild, account.accounts.Get(900022));
        // Struck after the player has joined, so the client still believes in the full hp while
        // the boss has 1 left.
        Server::HitRaidBoss(guild, 900022, hp - 1);
    });
    // Sends the full hp, of which the server counts 1. That defeats the boss but leaves the player
    // second, behind hp - 1.
    EXPECT_EQ(RESULT_OF(GuildRaidBossResult(hp, hp, end)), "1 0 2");
    EXPECT_EQ(data.p_guild_raid_boss->number, 2);
    EXPECT_EQ(data.p_guild_raid_attack_all_list.at(1)->damage, "1");
}

TEST_F(GuildCallsTest, TheRaidsRankingHoldsEachGuildOnceAndIsNeverEmptyToDivideBy) {
    Found();
    const std::string endpoint = "api/GuildRaid/GetGuildRaidBossDataEX";
    RESULT_OF(GetGuildRaidBossData(end));
    EXPECT_EQ(data.guild_total_count, int(data.guild_ranking_list.size()));
    EXPECT_FALSE(data.user_guild_ranking_info) << "without damage there is no place";

    const Server::Json places = server->host->ReceivedBy(endpoint).reply.at("rank_list");
    // Real rows from the last reply, with the first one repeated, so that the client must drop a
    // double. The count of guilds comes without a row, and the client then has to settle on 1,
    // which can be divided by.
    server->host->SetFault(endpoint, {.lists = {{"rank_list", {places[0], places[1], places[0]}},
                                                {"guild_count", Server::Json::array()}}});
    RESULT_OF(GetGuildRaidBossData(end));
    EXPECT_EQ(data.guild_ranking_list.size(), 2u);
    EXPECT_EQ(data.guild_total_count, 1);
}

TEST_F(GuildCallsTest, TheWeeksEndPaysByMailAndBeginsAnotherRaid) {
    Found();
    RESULT_OF(GetGuildRaidBossData(end));
    EXPECT_TRUE(data.before_guild_ranking_list.empty()) << "nobody has fought";
    // Kept to compare with the boss of the following week.
    const auto boss = data.p_guild_raid_boss;
    Data().guildRaidBattleUid = std::stoi(RESULT_OF(GuildRaidJoin(111001, 121001, end)));
    RESULT_OF(GuildRaidBossResult(500, 500, end));
    // Gives the week's end something else to settle, so that the raid's mails have to be told
    // apart from the frog shop's.
    RESULT_OF(GachaFrogShop(1, {}, end));

    Pass(TimeSpan::FromDays(7));
    RESULT_OF(GetGuildRaidBossData(end));
    EXPECT_NE(data.p_guild_raid_boss->raid_boss_id, boss->raid_boss_id);
    EXPECT_TRUE(data.p_guild_raid_attack_all_list.empty());
    // With a mere 500 damage the guild comes last in the ranking of the week that has ended.
    EXPECT_EQ(data.before_guild_ranking_list.back()->guild_uid, Guild());
    RESULT_OF(LoadMail(end));
    std::vector<std::string> titles;
    for (const auto& mail : data.p_mail_list) titles.push_back(mail->mail_title);
    EXPECT_THAT(titles,
                testing::UnorderedElementsAre(testing::StartsWith("Frog shop"), "Guild raid", "Guild raid"))
        << "for the player's place and for the guild's";
}

// ---- the end of an account

TEST_F(GuildCallsTest, OthersGoOnWithoutAPlayerWhoHasLeftTheGame) {
    const std::string leaver = data.p_account->account_id;
    Found();
    // Remembered because the client's data changes with the next sign-in, while the guild is still
    // needed under this uid.
    const int guild = Guild();
    // This and the arena call leave traces of the player outside the guild, which others must cope
    // with later.
    RESULT_OF(GachaFrogShop(1, {}, end));
    RESULT_OF(GetArenaData(end));
    SignIn("heir");
    Change([=](Server::Account& account) {
        // A guild is kept among the accounts under its uid with the sign reversed.
        Server::Account& joined = account.accounts.Get(-guild);
        Server::Join(joined, account.accounts.Get(900022)); // who never seems to be away
        Server::Join(joined, account);
    });
    // From here on the first player, me, is the opponent. One duel is finished and a second is
    // left open while that player leaves the game.
    Data().arena_battle_uid = std::stoi(RESULT_OF(ArenaJoin(me, end)));
    RESULT_OF(ArenaResult(me, 0, 1, 1, 1, end));
    Data().arena_battle_uid = std::stoi(RESULT_OF(ArenaJoin(me, end)));
    SignIn(leaver);
    EXPECT_EQ(RESULT_OF(AccountSecession(end)), "1");

    SignIn("heir");
    // The guild passes to the heir, although the sample player joined before them. The two are the
    // members that remain.
    EXPECT_EQ(data.Guild->guild_master_uid, data.p_account->player_uid);
    EXPECT_EQ(data.p_guild_member_list.size(), 2u);
    EXPECT_EQ(RESULT_OF(ArenaResult(me, 1, 7, 1, 1, end)), "25") << "a duel that was under way is paid";
    // The 7 that the second result reports. The first duel was reported with a 0 in the place of
    // this one's 1, and its coin isn't in the sum.
    EXPECT_EQ(data.GetMarkItemAmount(Item::ArenaCoin), 7);
    EXPECT_EQ(RESULT_OF(CheckNickname("Nobody", end)), "1");
    EXPECT_EQ(RESULT_OF(GetArenaData(end)), "");
    EXPECT_EQ(RESULT_OF(GetArenaRecordData(end)), "");
    EXPECT_EQ(RESULT_OF(LoadFrogShopMission(end)), "1");
    // Counted beforehand, because the request below has to fail without adding an error to the
    // log.
    const int errors = LoggedErrors();
    EXPECT_THROW(LocalServer::Post("api/Profile/GetOtherPlayerInfoEX", {{"player_uid", me}}),
                 std::runtime_error);
    EXPECT_EQ(LoggedErrors(), errors) << "anybody may ask, from the leaver's lines in the chat";

    const int heir = data.p_account->player_uid;
    EXPECT_EQ(RESULT_OF(AccountSecession(end)), "1");
    // The same account id signs in again after its player has left, and gets neither the old uid
    // nor the old guild.
    SignIn("heir");
    EXPECT_GT(data.p_account->player_uid, heir) << "a new player";
    EXPECT_FALSE(data.Guild);
}
