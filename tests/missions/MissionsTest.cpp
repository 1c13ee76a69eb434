#include "RewardsTest.h"

#include "commerce/mission/MissionRules.h"
#include "core/Lookup.h"
#include "core/model/RuleIds.h"
#include "engine/Preferences.h"

struct MissionsTest : RewardsTest {
    static constexpr auto claim = "api/Mission/MissionRewardGetEX", daily = "DailyMission/Scrollview/Grid",
                          achievements = "Achievements/Scrollview/Grid", name = "Progress/Name",
                          achievementsTab = "TabButton/AchievementsButton", mark = "Menu/Popup/Mission/Icon";
    static constexpr int attackersSummoned = 810215;

    void SetCount(int mission_id, int count) {
        ChangeAccount([=](Server::Account& account) { SetMissionCount(account, mission_id, count); });
    }
    void OpenAchievements() {
        OpenFromMenu("Mission");
        Tap(achievementsTab);
    }
    static std::string CountOf(Object& row) {
        return TextIn(row, "Progress/Bar/MissionProgressCount/Current") + "/" +
               TextIn(row, "Progress/Bar/MissionProgressCount/Max");
    }
};

TEST(MissionRules, TargetsHaveALetterForTheirUnit) {
    EXPECT_EQ(GetMissionTargetCount(3, 0), "3");
    EXPECT_EQ(GetMissionTargetCount(3, 2), "3.0b");
    EXPECT_EQ(GetMissionTargetCount(3, 15), "3.0o");
    EXPECT_EQ(GetMissionTargetCount(3, 16), "3");
}

TEST(MissionRules, TheLevelToClaimGoesBeforeAnOpenOneAndThatBeforeTheLast) {
    const std::pair<std::vector<int>, int> cases[] = {
        {{2, 1, 0}, 2}, {{0, 1, 1}, 2}, {{2, 0, 0}, 2}, {{2, 2, 2}, 3}};
    for (const auto& [states, level] : cases) {
        Model::List<Model::p_mission> missions;
        for (const int state : states) {
            missions.push_back(std::make_shared<Model::p_mission>(
                Model::p_mission{.mission_id = 1,
                                 .mission_level = int(missions.size()) + 1,
                                 .get_reward = Model::REWARD_STATE(state)}));
        }
        EXPECT_EQ(ShownMissionLevel(missions, 1)->mission_level, level);
        EXPECT_FALSE(ShownMissionLevel(missions, 2));
    }
}

TEST_F(MissionsTest, AnAchievementMovesUpAndGoesOnLevelByLevelWithTheRewardThatItShows) {
    SetCount(attackersSummoned, 60);
    OpenAchievements();
    Screenshot("Achievements");
    EXPECT_TRUE(At(mark).Active());
    EXPECT_TRUE(IsShown("AchievementsButton/New"));
    EXPECT_FALSE(IsShown("DailyMissionButton/New"));
    Object& row = RowWith(achievements, name, "Summon screen: Attack x10");
    EXPECT_EQ(row.SiblingIndex(), 1);
    EXPECT_EQ(TextIn(row, "MissionItem/Label"), "100");

    Tap(*row.Find("RewardGetButton"));
    EXPECT_TRUE(IsRewardLineShown());
    EXPECT_EQ(TextIn(row, name), "Summon screen: Attack x50");
    EXPECT_EQ(CountOf(row), "60/50");
    Tap(*row.Find("RewardGetButton"));
    EXPECT_TRUE(ShowsIn(row, "State/NowProgressLabel"));
    EXPECT_EQ(ServerBalance(Item::Dia), 500);
    EXPECT_EQ(Data().mission_count.total_dia_get_count, 200);
    EXPECT_FALSE(At(mark).Active());
}

TEST_F(MissionsTest, TheSyncBringsTodaysKills) {
    Data().mission_count.CountMonsterKill(600);
    Sync();
    SetCount(810102, 10);
    SetCount(810103, 1);
    OpenFromMenu("Mission");
    ASSERT_EQ(RowCount(daily), 5);
    EXPECT_EQ(CountOf(At("DailyMissionComplete")), "2/5");
    const auto rule = FindFirst(Data().r_mission_list, &Model::r_mission::mission_id, Mission::DailyKills);
    Object& kills = RowWith(daily, name, "Defeat " + std::to_string(rule->target_count) + " monsters");
    const BigInteger before = Balance(Item::MemoryStone);
    Tap(*kills.Find("RewardGetButton"));
    EXPECT_TRUE(ShowsIn(kills, "Seal"));
    EXPECT_EQ(Balance(Item::MemoryStone) - before, rule->item_count);
    Play(4);
    Screenshot("DailyMissions");
}

TEST_F(MissionsTest, TheChosenTabStaysWhenTheListComesLateAndASyncBringsTheNextReward) {
    constexpr auto list = "api/Mission/MissionDataLoadEX";
    SetFault(list, late);
    OpenAchievements();
    SetFault(list, works);
    EXPECT_TRUE(IsShown(achievements));

    ScrollView& view = *At("Achievements/Scrollview").Get<ScrollView>();
    view.SetOffset(300);
    SetCount(attackersSummoned, 10);
    Sync();
    EXPECT_TRUE(ShowsIn(RowWith(achievements, name, "Summon screen: Attack x10"), "RewardGetButton"));
    EXPECT_EQ(view.Offset(), 300);
    const int asked = RequestCount(list);
    CloseAll();
    Sync();
    EXPECT_EQ(RequestCount(list), asked) << "nobody looks";
}

TEST_F(MissionsTest, AClaimThatFailsShowsAndCountsNothing) {
    SetCount(attackersSummoned, 10);
    OpenAchievements();
    for (const Server::Fault& fault : {lost, Refused(0), Refused(-2)}) {
        SetFault(claim, fault);
        Tap(*Row(achievements, 1).Find("RewardGetButton"));
        EXPECT_FALSE(IsRewardLineShown());
    }
    EXPECT_EQ(RequestCount(claim), tries + 2);
    EXPECT_EQ(Data().mission_count.total_dia_get_count, 0);
    CloseAll();

    SetFault("api/Mission/MissionDataLoadEX", lost);
    OpenFromMenu("Mission");
    EXPECT_TRUE(IsShown(daily));
}

TEST_F(MissionsTest, AVisitToTheCommunityIsDoneAtOnce) {
    for (const auto& [language, address] : {std::pair("en", "https://example.com/community"),
                                            std::pair("zh-TW", "https://example.com/community/tw")}) {
        Preferences::SetText("GameLang", language);
        SetFault("api/Mission/MissionCheckPlusEX", language == std::string("en") ? lost : works);
        OpenAchievements();
        Tap(*Row(achievements, 0).Find("GoCafeButton"));
        Screenshot("WebPage");
        EXPECT_EQ(TextOf("Page/Address"), address);
        EXPECT_EQ(At("Page/Address").Parent()->Get<Widget>()->Size(), (Vec2{1080 - 54, 1920 - 384}));
        PressBack();
        EXPECT_FALSE(IsShown("Page/Address"));
        EXPECT_TRUE(ShowsIn(Row(achievements, 0), "RewardGetButton"));
        PressBack();
    }
    OpenAchievements();
    Tap(*Row(achievements, 0).Find("RewardGetButton"));
    EXPECT_EQ(ServerBalance(Item::Dia), 350);
}
