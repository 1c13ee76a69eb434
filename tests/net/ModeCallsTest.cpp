#include "CallTest.h"
#include "server/Calls.h"

#include <nlohmann/json.hpp>

using testing::ElementsAre;

struct ModeCallsTest : CallTest {
    /// Fights a duel. Returns the player's new rank.
    std::string Duel(int defender, bool isWon) {
        Data().arena_battle_uid = std::stoi(RESULT_OF(ArenaJoin(defender, end)));
        return RESULT_OF(ArenaResult(defender, isWon, 7, 8, 90, end));
    }
};

TEST_F(ModeCallsTest, AWonDuelTakesTheBetterPlaceWhichPaysAtTheEndOfTheDay) {
    RESULT_OF(GetArenaData(end));
    EXPECT_EQ(data.arenaAllRanking, 25);
    EXPECT_EQ(Duel(900003, false), "25");
    Pass(TimeSpan::FromMinutes(1));
    EXPECT_EQ(Duel(900003, true), "3");
    EXPECT_EQ(RESULT_OF(ArenaResult(900003, 1, 70, 80, 900, end)), "0") << "a duel counts once";
    EXPECT_EQ(data.GetMarkItemAmount(Item::ArenaCoin), 7);
    EXPECT_EQ(data.GetMarkItemAmount(Item::ArenaTicket), 3) << "tickets";
    EXPECT_EQ(data.p_arena_orvan->orvan_level, 1800);
    EXPECT_EQ(data.p_arena_unit_list.size(), 4u) << "of both sides";
    EXPECT_EQ(data.p_unit_list.size(), 2u);

    RESULT_OF(GetArenaRecordData(end));
    ASSERT_EQ(data.p_arena_record_list.size(), 2u);
    EXPECT_EQ(data.p_arena_record_list[0]->after_ranking, 3) << "the newest first";

    Pass(TimeSpan::FromDays(1));
    RESULT_OF(GetArenaData(end));
    RESULT_OF(LoadMail(end));
    EXPECT_EQ(data.p_mail_list.back()->mail_title, "Arena, rank 3 in the tier");
}

TEST_F(ModeCallsTest, OnlyWhatWasFoughtForIsPaidOrSwept) {
    EXPECT_EQ(RESULT_OF(GolemDungeonSweep(320001, 1, 2, 90, 99, 5, end)), "0");
    const int battle = std::stoi(RESULT_OF(GolemDungeonJoin(320001, 2, end)));
    EXPECT_EQ(RESULT_OF(GolemDungeonResult(battle + 1, 320001, 9, 1, 90, 99, 5, end)), "0");
    EXPECT_EQ(RESULT_OF(GolemDungeonResult(battle, 320001, 9, 1, 90, 99, 5, end)), "1");
    EXPECT_EQ(RESULT_OF(GolemDungeonResult(battle, 320001, 9, 1, 90, 99, 5, end)), "0");

    const std::vector<Model::reward> rewards = {{710115, 30}, {710116, 20}, {710117, 10}};
    EXPECT_EQ(RESULT_OF(JoinExpedition(350102, Item::ExpeditionTicket, 2, end)), "0");
    EXPECT_EQ(RESULT_OF(ExpeditionResult(350101, rewards[0], 0, end)), "1");
    EXPECT_EQ(RESULT_OF(SweepExpedition(350101, Item::ExpeditionTicket, 1, rewards, end)), "0")
        << "that was no win";
    EXPECT_EQ(RESULT_OF(ExpeditionResult(350101, rewards[0], 1, end)), "1");
    EXPECT_EQ(RESULT_OF(SweepExpedition(350101, Item::ExpeditionTicket, 1, rewards, end)), "1");
    EXPECT_EQ(data.GetMarkItemAmount(710115), 190); // 100 before
    EXPECT_EQ(data.GetMarkItemAmount(710117), 110);
}

TEST_F(ModeCallsTest, AFreeUnitExploresInAnOpenSlotUntilItsTimeIsUp) {
    Change([](Server::Account& account) { Server::AddUnit(account, 111002, 1); });
    EXPECT_EQ(RESULT_OF(StartExplore(1, 0, 111001, 7200, end)), "0") << "a partner in the battle";
    EXPECT_EQ(RESULT_OF(StartExplore(2, 0, 111002, 7200, end)), "0") << "a locked slot";
    EXPECT_EQ(RESULT_OF(BuyExploreSlot(2, end)), "0") << "too few diamonds";
    EXPECT_EQ(RESULT_OF(StartExplore(1, 0, 111002, 7200, end)), "1");
    EXPECT_EQ(data.p_explore_list.front()->unit_id, 111002) << "the slots keep their order";
    EXPECT_EQ(RESULT_OF(SeeExploreAd(1, end)), "1");
    EXPECT_EQ(RESULT_OF(SeeExploreAd(1, end)), "0");

    EXPECT_EQ(RESULT_OF(GetExploreReward(1, 200, 4, Item::FrogCake, 2, end)), "0");
    Pass(TimeSpan::FromHours(1));
    EXPECT_EQ(RESULT_OF(GetExploreReward(1, 200, 4, Item::FrogCake, 2, end)), "1");
    EXPECT_EQ(data.p_unit_list.Find(111002)->is_join, 0);
    EXPECT_EQ(data.GetMarkItemAmount(Item::MemoryStone), 200); // was sent as a balance
    EXPECT_EQ(data.GetMarkItemAmount(Item::FrogCoin), 7);      // was sent as a gain
    EXPECT_EQ(data.GetMarkItemAmount(Item::FrogCake), 2);
}

TEST_F(ModeCallsTest, EachBuilderHasOneJobPreparedOrUnderWay) {
    const auto jobs = [this] {
        std::vector<std::string> all;
        for (const auto& job : data.p_build_effect_list)
            all.push_back(std::to_string(job->builder_id) + (job->complete == 2 ? " prepared" : " building"));
        return all;
    };
    EXPECT_EQ(RESULT_OF(BuyBuilder(541001, 0, end)), "0") << "the player's level";
    Change([](Server::Account& account) { account.SingleRow("p_account")["player_level"] = 170; });
    RESULT_OF(BuyBuilder(541001, 0, end));
    RESULT_OF(BuyBuilder(541002, 0, end));
    EXPECT_EQ(RESULT_OF(ChangeBuildGetEffect(541001, 0, 0, end)), "1");
    EXPECT_EQ(RESULT_OF(ChangeBuildGetEffect(541001, 0, 0, end)), "0") << "one is free";
    RESULT_OF(StartBuild(541001, 710115, 25, 3600, end));
    EXPECT_EQ(Sent("api/HideOut/StartBuildEX").at("time"), "3600");
    RESULT_OF(AdViewBuild(541001, end));
    EXPECT_THAT(jobs(), ElementsAre("541002 prepared", "541001 building"));

    EXPECT_EQ(RESULT_OF(CompleteBuild(541001, end)), "0");
    Pass(TimeSpan::FromMinutes(30));
    const int effect = data.p_build_effect_list.back()->effect_id;
    EXPECT_EQ(RESULT_OF(CompleteBuild(541001, end)), "1");
    // The finished job is still there: the caller removes it.
    EXPECT_THAT(jobs(), ElementsAre("541002 prepared", "541001 building", "541001 prepared"));
    ASSERT_EQ(data.p_build_option_list.size(), 1u);
    EXPECT_EQ(int(data.p_build_option_list[0]->option_id), effect);
}
