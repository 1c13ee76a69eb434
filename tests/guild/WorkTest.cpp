#include "GuildTest.h"
#include "battle/GiftBox.h"
#include "core/state/ItemRules.h"
#include "engine/Clock.h"
#include "engine/ui/ScrollView.h"
#include "guild/GuildRules.h"
#include "guild/missions/GuildMainMissionCtr.h"

using testing::ElementsAre;
using testing::Pair;

// ---- missions

TEST(GuildMissionTime, CountsToTheNextReset) {
    Model::b_guild_system rules;
    rules.group_mission_reset_day = 2;
    rules.group_mission_reset_time = DateTime(2020, 1, 1, 5);
    const std::pair<DateTime, const char*> cases[] = {{{2027, 3, 7, 23, 30}, "5:30:00"}, // a Sunday
                                                      {{2027, 3, 8, 4, 59, 59}, "0:00:01"},
                                                      {{2027, 3, 8, 5}, "168:00:00"},
                                                      {{2027, 3, 9, 5}, "144:00:00"}};
    for (const auto& [now, text] : cases) EXPECT_EQ(GuildMissionTimeLeft(rules, now), text);
}

TEST_F(GuildMemberTest, AMissionPaysOnceItsClaimGetsThrough) {
    ChangeGuild([](Server::Account& guild) {
        guild.SingleRow("p_guild")["mission_clear_count"] = 9;
        for (Server::Json& mission : guild["p_guild_mission"]) {
            if (mission["mission_id"] == 7302) mission["current_count"] = 3;
            if (mission["mission_id"] == 7303) mission.update({{"current_count", 5}, {"get_reward", 1}});
        }
    });
    OpenGuild();
    Tap("MainPanel/TabButton/MissionButton");
    Screenshot("Missions");
    const std::string bar = "Mission/CooperationMission/Achievement/ProgressBar/";
    EXPECT_TRUE(IsShown(bar + "Point33/Get") && !IsShown(bar + "Point66/Get"));
    EXPECT_EQ(TextIn(Row(missionRows, 0), "Line/ProgressBar/Label"), "3/10");
    EXPECT_EQ(TextIn(Row(missionRows, 0), "StateLabel"), "In progress");

    const Server::Json held = {
        {"p_guild_mission", server.host->ReceivedBy(Api("GuildDataGet")).reply["p_guild_mission"]}};
    const std::pair<Server::Fault, std::string> cases[] = {
        {lost, failed}, {{.lists = held, .refusal = 0}, "The reward could not be collected."}, {works, ""}};
    for (const auto& [fault, message] : cases) {
        EXPECT_THAT(TakeRewards(), ElementsAre());
        SetFault(Api("GuildMissionRewardGet"), fault);
        Tap(*Row(missionRows, 1).Find("GetButton"));
        EXPECT_EQ(TakeMessage(), message);
    }
    EXPECT_THAT(TakeRewards(), ElementsAre(Pair(Item::GuildCoin, 20)));
    EXPECT_EQ(TextIn(Row(missionRows, 1), "StateLabel"), "Done");
    EXPECT_TRUE(IsShown(bar + "Point66/Get") && !IsShown(bar + "Point100/Get"));
}

TEST_F(GuildMemberTest, EveryMissionIsFinishedByWhatTheGameCounts) {
    constexpr int box = 710218;
    for (int i = 0; i < 10; ++i)
        GiftBox::OnGiven(std::make_shared<Model::reward_item>(i < 5 ? box : Item::Gold, 1), false);
    CountMission({std::make_shared<Model::reward_item>(Item::FrogCoin, 5)});
    Data().SetGuildMissionMonsterKill(999);
    PlayUntil([] { return Data().GuildMissionMonsterKill() >= 1000; });
    Data().SyncSoon(); // which reports them
    Play(2);

    OpenGuild();
    Tap("MainPanel/TabButton/MissionButton");
    ASSERT_THAT(Column(missionRows, "Line/ProgressBar/Label"),
                ElementsAre("10/10", "5/5", "5/5", "1000/1000"));
    for (int i = 0; i < RowCount(missionRows); ++i) {
        Tap(*Row(missionRows, i).Find("GetButton"));
        EXPECT_EQ(TakeRewards().size(), 1u);
    }
}

TEST_F(GuildMemberTest, TheOtherMembersLeadToTheCommonGoalsToo) {
    const auto goalsReached = [&] {
        size_t count = 0;
        ChangeGuild([&](Server::Account& guild) {
            guild.SingleRow("p_guild")["mission_clear_count"] = 0;
            count = Server::RowsWith(guild["p_guild_history"], "event_type",
                                     Model::GUILD_HISTORY_EVENT::GUILD_GROUP_MISSION)
                        .size();
        });
        return count;
    };
    const size_t before = goalsReached();
    Skip(TimeSpan::FromDays(1));
    EXPECT_EQ(goalsReached(), before + 1);
}

TEST_F(GuildMemberTest, ASampleThatLeadsTheGuildSpendsItsFlagsOnTheTreasures) {
    ChangeGuild([](Server::Account& guild) {
        guild.SingleRow("p_guild")["guild_flag"] = 25;
        for (Server::Json& treasure : guild["p_guild_treasure"])
            treasure.update({{"treasure_level", 1}, {"next_level_cost", 20}});
    });
    Skip(TimeSpan::FromDays(1));
    OpenGuild();
    std::vector<int> levels;
    for (const auto& treasure : Data().p_guild_treasure_list) levels.push_back(treasure->treasure_level);
    EXPECT_THAT(levels, ElementsAre(2, 1, 1, 1, 1, 1));
    EXPECT_LT(Data().Guild->guild_flag, 20);
}

TEST_F(GuildMemberTest, AtTheEndOfTheWeekTheOldMissionsGoAndTheNewOnesComeWhateverGetsLost) {
    const DateTime reset = Data().GuildSystem->group_mission_reset_time;
    Restart(reset.AddMinutes(-1) - ServerNow());
    OpenGuild();
    Tap("MainPanel/TabButton/MissionButton");
    EXPECT_EQ(RowCount(missionRows), 4);
    SetFault(Api("GuildDataGet"), lost);
    Skip(TimeSpan::FromMinutes(2));
    EXPECT_EQ(RowCount(missionRows), 0);
    Tap("MainPanel/TabButton/LobbyButton");
    Tap("MainPanel/TabButton/MissionButton");
    EXPECT_EQ(RowCount(missionRows), 0);
    Skip(TimeSpan::FromMinutes(3));
    EXPECT_EQ(RowCount(missionRows), 0);
    const int asked = RequestCount(Api("GuildDataGet"));
    Play(30);
    EXPECT_EQ(RequestCount(Api("GuildDataGet")), asked) << "and nothing blocks the taps meanwhile";
    SetFault(Api("GuildDataGet"), works);
    Play(35);
    EXPECT_EQ(RowCount(missionRows), 4);
    EXPECT_EQ(Data().GuildSystem->group_mission_reset_time, reset.AddDays(7));
}

// ---- food gathering

struct GuildFoodTest : GuildMemberTest {
    const std::string food = "FoodGatheringPanel/", time = "ExpeditionStage/RemainTimer/Label";

    GuildFoodTest() {
        ChangeGuild([](Server::Account& guild) {
            guild.SingleRow("p_guild")["guild_exp"] = 10000;
        }); // two jobs a day
        OpenGuild();
        OpenFood();
    }
    void TapInRow(int row, const std::string& button) {
        Play(0.4);
        Tap(*Row(jobRows, row).Find("Buttons/" + button));
    }
    void ChangeJobs(const std::function<void(Server::Json&)>& change) {
        ChangeGuild([&](Server::Account& guild) {
            for (Server::Json& job : guild["p_guild_product"]) change(job);
        });
        PressBack();
        OpenFood();
    }
};

TEST_F(GuildFoodTest, JobsAreStartedWithinTheDaysAllowanceAndPayWhenTheyAreOver) {
    ChangeJobs([](Server::Json& job) {
        job.update({{"product_time", 5}, {"reward1_count", 45}, {"reward2_count", 4}});
    });
    EXPECT_FALSE(IsShown("MainPanel/TabButton"));
    EXPECT_EQ(TextOf(food + "FoodGatheringCount/Counter"), "[ffd54f]2[-]/2");
    EXPECT_EQ(TextIn(Row(jobRows, 0), time), "Waiting");
    TapInRow(0, "FoodGatheringButton");
    Screenshot("Food");
    EXPECT_THAT(TextIn(Row(jobRows, 0), time), testing::MatchesRegex("00:0[45]:.."));
    EXPECT_EQ(TextIn(Row(jobRows, 0), "State/FoodGathering/Label"), "Gathering: Mira");
    TapInRow(1, "FoodGatheringButton");
    EXPECT_EQ(TextOf(food + "FoodGatheringCount/Counter"), "[ffd54f]0[-]/2");
    EXPECT_FALSE(CanTap(*Row(jobRows, 2).Find("Buttons/FoodGatheringButton")));

    Skip(TimeSpan::FromMinutes(5));
    EXPECT_EQ(TextIn(Row(jobRows, 0), time), "Done");
    Screenshot("FoodDone");
    EXPECT_FALSE(Row(jobRows, 0).Find("State/GatheringSupport")->Showing()) << "nobody can help any more";
    const Server::Json held = {
        {"p_guild_product", server.host->ReceivedBy(Api("GuildExpeditionSet")).reply["p_guild_product"]},
        {"p_item", Server::Json::array()}};
    const BigInteger coins = Balance(Item::GuildCoin);
    const std::pair<Server::Fault, std::string> cases[] = {
        {lost, failed}, {{.lists = held, .refusal = 0}, ""}, {works, ""}};
    for (const auto& [fault, message] : cases) {
        EXPECT_THAT(TakeRewards(), ElementsAre());
        SetFault(Api("GuildExpeditionRewardGet"), fault);
        TapInRow(0, "FoodGatheringCompleteButton");
        EXPECT_EQ(TakeMessage(), message);
    }
    EXPECT_THAT(TakeRewards(), ElementsAre(Pair(Item::MemoryStone, 45), Pair(Item::GuildCoin, 4)));
    EXPECT_EQ(Balance(Item::GuildCoin), coins + 4);
    EXPECT_EQ(RowCount(jobRows), 3);

    Tap("BasePanel/Title/CloseButton");
    EXPECT_TRUE(IsShown("MainPanel/Lobby") && IsShown("MainPanel/TabButton"));
}

TEST_F(GuildFoodTest, OffersAreRenewedForDiamondsOrForFreeOnceItIsTime) {
    const BigInteger diamonds = Balance(Item::Dia);
    Tap(food + "Time/ReflashButton");
    EXPECT_EQ(TextOf("InitGatheringListPopup/Panel/Main/InfoText"), "Refresh the trips for 50 diamonds?");
    Confirm("InitGatheringListPopup");
    EXPECT_FALSE(IsShown("InitGatheringListPopup"));
    EXPECT_EQ(Balance(Item::Dia), diamonds - 50);
    SetBalance(Item::Dia, 49);
    Tap(food + "Time/ReflashButton");
    Confirm("InitGatheringListPopup");
    EXPECT_EQ(TakeMessage(), "You don't have enough diamonds to refresh the trips.");

    Guilds::OwnMember()->expedition_reset_time = ServerNow();
    Tap(food + "Time/ReflashButton");
    EXPECT_EQ(TakeMessage(), "The list can't be refreshed for free yet.");
    Skip(TimeSpan::FromHours(6));
    EXPECT_EQ(TextOf(food + "Time/Label"), "Free now");
    const Vec2 button = At(food + "Time/ReflashButton").WorldPosition();
    for (int i = 0; i < 2; ++i) Touch(button), Play(0.4);
    EXPECT_FALSE(IsShown("InitGatheringListPopup")) << "a double tap asks for no diamonds";
    EXPECT_EQ(LastForm(Api("GuildExpeditionList")).at("reset_flag"), 2);
    EXPECT_THAT(TextOf(food + "Time/Label"), testing::MatchesRegex("0[56]:..:.."));

    SetBalance(Item::Dia, 1000);
    Tap(food + "Time/ReflashButton");
    Skip(TimeSpan::FromHours(6));
    Confirm("InitGatheringListPopup");
    EXPECT_EQ(Balance(Item::Dia), 1000) << "it has become free while the question stood";
}

TEST_F(GuildFoodTest, AnImpatientTapOnTheGuildsTabChoosesNoneOfTheNextTabs) {
    PressBack();
    const Vec2 tab = At("MainPanel/TabButton/FoodGatheringButton").WorldPosition();
    for (int taps = 0; taps < 2; ++taps) {
        Touch(tab);
        Play(0.3);
    }
    EXPECT_TRUE(IsShown(food + "Time")) << "which belongs to the player's own jobs";
}

TEST_F(GuildFoodTest, ALostListIsNoEmptyOne) {
    PressBack();
    SetFault(Api("GuildExpeditionList"), lost);
    OpenFood();
    EXPECT_EQ(TakeMessage(), failed);
    EXPECT_FALSE(IsShown(food + "Expedition/Empty"));
    PressBack();
    SetFault(Api("GuildExpeditionList"), late);
    EXPECT_FALSE(MakesSound("MainPanel/TabButton/FoodGatheringButton")) << "that waits for the list";
    SetFault(Api("GuildExpeditionList"), works);
    EXPECT_GT(RowCount(jobRows), 0);
}

TEST_F(GuildFoodTest, AnOfferThatIsGoneOnTheServerOnlyBringsTheNewList) {
    Form another = LastForm(Api("GuildExpeditionList"));
    another["reset_flag"] = 1;
    LocalServer::Post(Api("GuildExpeditionList"), another);
    TapInRow(0, "FoodGatheringButton");
    EXPECT_EQ(TextIn(Row(jobRows, 0), time), "Waiting");
    TapInRow(0, "FoodGatheringButton");
    EXPECT_EQ(TextOf(food + "FoodGatheringCount/Counter"), "[ffd54f]1[-]/2");
}

TEST_F(GuildFoodTest, HelpWaitsForItsCoolDownAndThoseWhoHaveLeftBreakNoList) {
    const int me = Data().p_account->player_uid;
    int others = 0;
    ChangeJobs([&](Server::Json& job) {
        if (job["player_uid"] == me) return job.update({{"support_player_uid", -7}, {"unit_id", 0}});
        job["product_time"] = ++others == 3 ? 10 : 25 * 60;
        if (others == 4) job["player_uid"] = -7;
    });
    ASSERT_GE(others, 4);
    EXPECT_EQ(TextIn(Row(jobRows, 0), "State/GatheringSupport/Label"), "Helping: ");
    At(food + "TabButton/SupportButton").Get<TouchArea>()->Click();
    Row(jobRows, 0).Find("Buttons/GatheringSupportButton")->Get<TouchArea>()->Click();
    Play(0.5);
    EXPECT_EQ(RequestCount(Api("GuildExpeditionSupportSet")), 0) << "that tap was meant for the card before";
    EXPECT_EQ(RowCount(jobRows), others) << "whose trip has gone has begun another";
    EXPECT_EQ(TextOf(food + "SupportCoolTime/Label"), "Ready to help");
    EXPECT_THAT(TextIn(Row(jobRows, 0), time), testing::MatchesRegex("0[01]:..:..")) << "without whole days";
    Screenshot("Support");

    TapInRow(0, "GatheringSupportButton");
    EXPECT_EQ(TextIn(Row(jobRows, 0), "State/GatheringSupport/Label"), "Helping: Mira");
    EXPECT_FALSE(Row(jobRows, 1).Find("Buttons/GatheringSupportButton")->Showing());
    Skip(TimeSpan::FromHours(1));
    EXPECT_TRUE(Row(jobRows, 1).Find("Buttons/GatheringSupportButton")->Showing());
    EXPECT_FALSE(Row(jobRows, 2).Find("Buttons/GatheringSupportButton")->Showing());
    EXPECT_EQ(TextIn(Row(jobRows, 2), "State/GatheringSupport/Label"), "End");
}

TEST_F(GuildFoodTest, ATripThatBeganSinceTheScreenWasOpenedCanBeHelpedAtOnce) {
    ChangeJobs([](Server::Json& job) { job["product_state"] = 0; });
    ChangeGuild([](Server::Account& guild) {
        for (Server::Json& job : guild["p_guild_product"])
            job["product_state"] = int(job["player_uid"] != Data().p_account->player_uid);
    });
    Tap(food + "TabButton/SupportButton");
    ASSERT_GT(RowCount(jobRows), 0);
    SetFault(Api("GuildExpeditionList"), late);
    Tap(food + "TabButton/SupportButton");
    const ScrollView& list = *At(food + "Expedition/Scrollview").Get<ScrollView>();
    const int last = RowCount(jobRows) - 1;
    TapInRow(last, "GatheringSupportButton");
    const float offset = list.Offset();
    ASSERT_GT(offset, 0);
    SetFault(Api("GuildExpeditionList"), works);
    EXPECT_EQ(TextIn(Row(jobRows, last), "State/GatheringSupport/Label"), "Helping: Mira");
    EXPECT_EQ(list.Offset(), offset);

    SetFault(Api("GuildExpeditionList"), late);
    Tap(food + "TabButton/GatheringButton");
    EXPECT_EQ(list.Offset(), 0);
    const auto listed = Data().p_guild_product_list.at(0);
    server.host->SetFault(Api("GuildExpeditionList"), works);
    PlayUntil([&] { return Data().p_guild_product_list.at(0) != listed; });
    Tap(*Row(jobRows, 0).Find("Buttons/FoodGatheringButton"));
    EXPECT_EQ(TextIn(Row(jobRows, 0), "State/FoodGathering/Label"), "Gathering: Mira") << "as it arrives";
}

TEST_F(GuildFoodTest, WhoeverHelpedIsPaidByMailWhenTheStarterLeaves) {
    const int me = Data().p_account->player_uid;
    int others = 0;
    ChangeJobs([&](Server::Json& job) {
        const bool isFirst = job["player_uid"] != me && ++others == 1;
        job.update({{"product_time", isFirst ? 60 : 600}, {"reward1_count", 45}, {"reward2_count", 4}});
    });
    Tap(food + "TabButton/SupportButton");
    TapInRow(0, "GatheringSupportButton");
    Skip(TimeSpan::FromHours(1));
    TapInRow(1, "GatheringSupportButton");
    ChangeGuild([&](Server::Account& guild) {
        for (const Server::Json& job : Server::RowsWith(guild["p_guild_product"], "support_player_uid", me))
            Server::Leave(guild, guild.accounts.Get(Server::Int(job, "player_uid")));
    });
    TapInRow(0, "GatheringSupportCompleteButton");
    Screenshot("StarterLeft");
    EXPECT_EQ(TakeMessage(), "This member has left the guild. Your reward came by mail.");
    EXPECT_EQ(RowCount(jobRows), others - 2);
    ChangeAccount([](Server::Account& player) {
        int paid = 0;
        for (const Server::Json& mail : player["p_mail"])
            if (mail["mail_title"] == "MAIL_TITLE_FOOD" && mail["reward1_amount"] == "45" &&
                mail["reward2_amount"] == "4")
                ++paid;
        EXPECT_EQ(paid, 2);
    });
}
