/*
 * Drives the server clock in simulated time and checks what hangs on it: syncing, local time,
 * reports of guild kills and whether something is due. The fixture starts the clock, Seconds lets
 * it run, and FakeServer keeps the callback of the last request until the test answers or drops
 * it. A request that is still open holds back the next of its kind, so many steps turn on when
 * that callback is released.
 */
#include "StateTest.h"

using testing::Contains;
using testing::ElementsAre;

struct ServerClockTest : StateTest {
    // The base constructor has already set serverTime, which the clock counts on from here.
    ServerClockTest() { data.ServerTimeUpdate(); }
};

TEST_F(ServerClockTest, TicksAndSyncsOnTheSixtyFirstSecond) {
    int ticks = 0;
    hooks.secondPassed = {&data, [&] { ++ticks; }};
    Seconds(60);
    // 23:59:58 plus 60 seconds lies on the next day.
    EXPECT_EQ(data.serverTime->reset_time, DateTime(2024, 5, 2, 0, 0, 58));
    EXPECT_EQ(data.p_info->play_time, 60);
    EXPECT_EQ(ticks, 60);
    EXPECT_THAT(Preferences::GetText("p_info"), testing::HasSubstr(R"("play_time":60)"));
    EXPECT_THAT(server.calls, ElementsAre());
    // Starting the clock again neither restarts the count nor adds a second clock: the sync still
    // comes one second later, and once.
    data.ServerTimeUpdate();
    Seconds(1);
    EXPECT_THAT(server.calls, ElementsAre("sync"));
    Seconds(2 * 61);
    EXPECT_THAT(server.calls, ElementsAre("sync")) << "the first one still waits";
    server.syncEnd(1);
    server.syncEnd = {};
    Seconds(61);
    EXPECT_THAT(server.calls, ElementsAre("sync", "sync"));

    // With the open request dropped and updateTime raised, the scene is what keeps a third sync
    // from being sent.
    server.syncEnd = {}; // ended without a word
    EnterScene("StartScene");
    data.updateTime = 1000;
    Seconds(61);
    EXPECT_EQ(server.calls.size(), 2u);
}

TEST_F(ServerClockTest, TheRequestThatWasSentLastSetsTheClock) {
    const auto now = [&] { return data.serverTime->reset_time; };
    const DateTime tomorrow = now().AddDays(1), today = now();
    // Forty seconds pass first, so that sent - 30 still lies after the start of the test.
    Seconds(40);
    const double sent = Clock::RealTime();
    data.SetServerTime(tomorrow, sent - 30); // the request has taken half a minute
    EXPECT_EQ(now(), tomorrow.AddSeconds(30));
    data.SetServerTime(today, sent);
    EXPECT_EQ(now(), today);
    // This answer comes last, but its request was sent ten seconds before the one that set the
    // clock, so it changes nothing.
    data.SetServerTime(tomorrow, sent - 10);
    EXPECT_EQ(now(), today);
}

TEST_F(ServerClockTest, LocalTimeIsThatOfTheDevicesTimeZoneEvenIfTheClocksDifferByMinutes) {
    // Seconds by which the device is ahead of the server. 4000 and 3200 both count as one hour,
    // while -19830 gives -5:30, so the difference is rounded without losing half hours.
    const std::pair<int, const char*> cases[] = {
        {0, "12:00"}, {3600 + 400, "13:00"}, {3600 - 400, "13:00"}, {-int(5.5 * 3600) - 30, "06:30"}};
    for (const auto& [ahead, text] : cases) {
        Clock::SetDeviceTime((ServerNow() - DateTime::Since1970(0)).TotalSeconds() + ahead);
        EXPECT_EQ(LocalTime(DateTime(2024, 5, 1, 12)).Text("HH:mm"), text);
    }
}

TEST_F(ServerClockTest, KillsForTheGuildAreReportedOnceAndKeptWhenLost) {
    Preferences::SetInt("GuildMissionMonsterKill", 12);
    data.RefreshPlayerData();
    data.mission_count.CountMonsterKill(3);
    data.RefreshPlayerData();
    // The second refresh syncs but sends no new guild report, because the first is unanswered. The
    // failed answer then leaves all 12 + 3 kills in place.
    EXPECT_THAT(server.calls, ElementsAre("sync", "guild 7306 12", "sync"));
    server.guildMissionEnd(false);
    EXPECT_EQ(data.GuildMissionMonsterKill(), 15);

    data.GuildMissionCheckForMonsterKill();
    data.mission_count.CountGolemKill(2);
    EXPECT_THAT(server.calls, Contains("guild 7306 15"));
    server.guildMissionEnd(true);
    // A success takes off the 15 that were sent, not the 17 counted by then, so the two kills made
    // meanwhile are kept.
    EXPECT_EQ(data.GuildMissionMonsterKill(), 2);
    EXPECT_EQ(Preferences::GetInt("GuildMissionMonsterKill"), 2);

    data.GuildMissionCheckForMonsterKill();
    server.guildMissionEnd = {}; // ended without a word
    data.GuildMissionCheckForMonsterKill();
    EXPECT_EQ(server.calls.back(), "guild 7306 2");
    data.SetGuildMissionMonsterKill(0); // a logout meanwhile
    server.guildMissionEnd(true);
    // Taking the 2 reported kills off a count that was reset must not lead below zero.
    EXPECT_EQ(data.GuildMissionMonsterKill(), 0);
}

TEST_F(ServerClockTest, RecordsTellWhatIsDueByTheServersClock) {
    const DateTime now = data.serverTime->reset_time;
    Model::p_shop shop;
    shop.buyTime = now.AddMinutes(-30);
    // Exactly 30 minutes are not enough; the time has to be exceeded. The three hours of a draw
    // work alike, whereas a building is finished at the very second.
    EXPECT_FALSE(shop.CheckTime(30));
    EXPECT_TRUE(shop.CheckTime(29));
    Model::p_gacha draw;
    draw.last_buy_time = now.AddHours(-3);
    EXPECT_FALSE(draw.CheckTime());
    draw.last_buy_time = draw.last_buy_time.AddSeconds(-1);
    EXPECT_TRUE(draw.CheckTime());
    Model::p_build_effect build;
    build.complete_time = now;
    EXPECT_TRUE(build.CheckEndTime());

    data.p_buff = std::make_shared<Model::p_buff>();
    data.p_buff->speed_up = now.AddSeconds(-10);
    data.p_buff->summon_dia_ad_buff = now.AddSeconds(1);
    EXPECT_EQ(Model::p_buff::GetBuffTime(1).TotalSeconds(), -10);
    EXPECT_TRUE(Model::p_buff::CheckEnableDiaAds());

    EXPECT_FALSE(Model::b_guild_raid::CheckGuildRaidTime());
    data.b_guild_raid_data = std::make_shared<Model::b_guild_raid>();
    data.b_guild_raid_data->open_time = now;
    data.b_guild_raid_data->close_time = now.AddSeconds(2);
    // A raid is not yet open at open_time itself, but one second later.
    EXPECT_FALSE(Model::b_guild_raid::CheckGuildRaidTime());
    data.b_guild_raid_data->open_time = now.AddSeconds(-1);
    EXPECT_TRUE(Model::b_guild_raid::CheckGuildRaidTime());
}

TEST_F(ServerClockTest, OwnedAncientEquipmentKnowsItsSet) {
    auto piece = std::make_shared<Model::r_ancient_equip>();
    piece->ancient_equip_id = 741103;
    piece->ancient_equip_set_id = 741100;
    data.r_ancient_equip_list = {piece};
    const Document reply(R"({"p_ancient_equip":[{"ancient_equip_id":741103,"amount":2,"enhance_lv":1}]})");
    // The reply has no set id; it is looked up in r_ancient_equip_list while the record is read.
    // That table therefore has to be filled first, or the id is 0.
    EXPECT_EQ(reply.Single<Model::p_ancient_equip>()->ancient_equip_set_id, 741100);
    data.r_ancient_equip_list.clear();
    EXPECT_EQ(reply.Single<Model::p_ancient_equip>()->ancient_equip_set_id, 0);
}
