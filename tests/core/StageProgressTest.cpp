/*
 * Walks a player through a small map of chapters, and checks which state wins when the player's
 * record and the copy in Preferences disagree. Clear finds the player's row in r_stage_list and
 * hands it to NextStage, which moves p_stage on and keeps the furthest point in p_info. The save
 * methods write copies that the load methods merge back, but not if they name a chapter missing
 * from r_stage_list. Hit points arrive later, when a test calls stageHpEnd, so what waits for them
 * is checked before and after that call.
 */
#include "StateTest.h"

#include "core/state/LocalCopy.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

struct StageProgressTest : StateTest {
    std::vector<std::string> reached; // ids of the chapters that the battle has entered

    StageProgressTest() {
        // The map: chapter 1-1 with two stages, 1-2 with three, and 2-1 with one. The player
        // starts at 1-1-1.
        AddChapter(1, 1, 101, 2);
        AddChapter(1, 2, 102, 3);
        AddChapter(2, 1, 201, 1);
        data.p_stage->continent_id = 1;
        data.p_stage->chapter = 1;
        data.p_stage->cur_stage = 1;
        hooks.stageEntered = {&data, [this](std::shared_ptr<Model::r_stage> stage) {
                                  reached.push_back(std::to_string(stage->chapter_id));
                              }};
    }
    void AddChapter(int continent, int chapter, int id, int stages) {
        auto row = std::make_shared<Model::r_stage>();
        row->continent_id = continent;
        row->chapter = chapter;
        row->chapter_id = id;
        row->stage = stages;
        data.r_stage_list.push_back(row);
    }
    // Continent, chapter and stage, such as "1-2-3".
    std::string Position() {
        const Model::p_stage& at = *data.p_stage;
        return std::to_string(at.continent_id) + "-" + std::to_string(at.chapter) + "-" +
               std::to_string(at.cur_stage);
    }
    /// Clears the player's stage, and returns the next one.
    std::string Clear() {
        std::shared_ptr<Model::r_stage> here;
        for (const auto& row : data.r_stage_list)
            if (row->continent_id == data.p_stage->continent_id && row->chapter == data.p_stage->chapter)
                here = row;
        // NEXT_CONTINENT comes with every new chapter in these tests, even within a continent, as
        // from 1-1-2 to 1-2-1.
        const EVENT_TYPE event = data.NextStage(here);
        return Position() + (event == NEXT_CONTINENT ? " new chapter" : "");
    }
};

TEST_F(StageProgressTest, GoesThroughChaptersAndContinentsToTheLastStage) {
    Listen(TUTORIAL_CHECK);
    EXPECT_EQ(Clear(), "1-1-2");
    EXPECT_EQ(Clear(), "1-2-1 new chapter");
    EXPECT_EQ(Clear(), "1-2-2");
    EXPECT_EQ(Clear(), "1-2-3");
    EXPECT_EQ(Clear(), "2-1-1 new chapter");
    EXPECT_THAT(events, testing::SizeIs(5));
    // 2-1-1 is the last stage of the map, so clearing it repeats it and raises no further event.
    EXPECT_EQ(Clear(), "2-1-1");
    EXPECT_THAT(events, testing::SizeIs(5));
    // The chapter in which the player starts is not announced, just those entered on the way.
    EXPECT_THAT(reached, ElementsAre("102", "201"));
    EXPECT_EQ(data.p_info->last_chapter_id, 201);
    EXPECT_THAT(server.calls, ElementsAre("sync", "sync", "sync")); // one for each new chapter
}

TEST_F(StageProgressTest, AnEarlierChapterKeepsTheFurthestStage) {
    // The player has been as far as stage 3 of chapter 102 and now plays chapter 101 again.
    // Entering 102 at stage 1 must not lower that record, nor cause an event or a sync.
    data.p_info->last_chapter_id = 102;
    data.p_info->stage = 3;
    Listen(TUTORIAL_CHECK);
    Clear();
    EXPECT_EQ(Clear(), "1-2-1 new chapter");
    EXPECT_EQ(data.p_info->stage, 3);
    EXPECT_THAT(events, IsEmpty());
    EXPECT_THAT(server.calls, IsEmpty());
}

TEST_F(StageProgressTest, BeginsTheChapterAnewOnceTheHitPointsAreThere) {
    data.p_stage->cur_stage = 2;
    data.StageDataSave();
    Listen(STAGE_REFRESH);
    data.StageMove();
    data.StageDataLoad(); // as a login would
    // StageMove has to renew the saved copy too. Otherwise the load would find stage 2 there,
    // further on than stage 1, and bring it back.
    EXPECT_EQ(Position(), "1-1-1");
    EXPECT_THAT(events, IsEmpty());
    server.stageHpEnd();
    EXPECT_THAT(events, ElementsAre(testing::Pair(STAGE_REFRESH, "1")));
}

TEST_F(StageProgressTest, ASavedStageWinsOnlyWhenItIsFurtherOnAndInTheGame) {
    AddChapter(1, 3, 103, 1);
    AddChapter(2, 2, 202, 3);
    struct {
        int continent, chapter, stage, player;
        // The position after loading, for player 7, whose own record stands at 1-2-2.
        const char* then;
    } const cases[] = {
        {1, 2, 3, 7, "1-2-3"}, {1, 2, 1, 7, "1-2-2"}, {1, 3, 1, 7, "1-3-1"},
        {2, 1, 1, 7, "1-2-2"}, {2, 2, 3, 7, "2-2-3"}, {1, 2, 3, 8, "1-2-2"}, // a copy of another player's
        {1, 4, 1, 7, "1-2-2"}, {1, 2, 4, 7, "1-2-2"}, {1, 3, 0, 7, "1-2-2"}, // stages that the game lacks
    };
    for (const auto& each : cases) {
        data.p_account->player_uid = each.player;
        data.p_stage->continent_id = each.continent;
        data.p_stage->chapter = each.chapter;
        data.p_stage->cur_stage = each.stage;
        // Changing the boss kills also writes the copy, with the position and the player that were
        // set above.
        data.StageBossKillChage(1);
        // The names and their order are compared exactly, because the load below depends on this
        // text.
        EXPECT_EQ(Preferences::GetText("p_stage"),
                  R"({"p_stage":[{"Continent_Id":)" + std::to_string(each.continent) + R"(,"Chapter":)" +
                      std::to_string(each.chapter) + R"(,"Cur_Stage":)" + std::to_string(each.stage) +
                      R"(,"boss_kill":1,"player_uid":)" + std::to_string(each.player) + "}]}");

        data.p_account->player_uid = 7;
        // A new record replaces the one just saved, so that the load compares two different
        // states.
        data.p_stage = std::make_shared<Model::p_stage>();
        data.p_stage->continent_id = 1;
        data.p_stage->chapter = 2;
        data.p_stage->cur_stage = 2;
        data.StageDataLoad();
        EXPECT_EQ(Position(), each.then);
    }
}

TEST_F(StageProgressTest, TheBattleIsCalledWhenTheHitPointsOfASavedStageAreThere) {
    data.p_stage->cur_stage = 2;
    data.StageDataSave();
    // The player's record goes back to stage 1 in an object of its own, while the copy in
    // Preferences stays at stage 2.
    data.p_stage = std::make_shared<Model::p_stage>(*data.p_stage);
    data.p_stage->cur_stage = 1;
    int calls = 0;
    hooks.stageHpLoaded = {&data, [&] { ++calls; }};
    data.StageDataLoad();
    // The position changes at once, but the battle hears of it after the hit points have arrived.
    EXPECT_EQ(Position(), "1-1-2");
    EXPECT_EQ(calls, 0);
    server.stageHpEnd();
    EXPECT_EQ(calls, 1);
}

TEST_F(StageProgressTest, SavedCountersMergeOneByOne) {
    data.p_info->play_time = 50;
    // Twenty nines do not fit into 64 bits, so the counter has to survive as text of any length.
    data.p_info->monster_kill = BigInteger::FromText("99999999999999999999");
    data.p_info->last_chapter_id = 102;
    data.p_info->stage = 1;
    data.InfoDataSave();

    data.p_info = std::make_shared<Model::p_info>();
    data.p_info->play_time = 80;
    data.p_info->last_chapter_id = 101;
    data.p_info->stage = 2;
    data.InfoDataLoad();
    // The larger value wins for each counter, 80 over 50 here. The stage belongs to its chapter,
    // though: chapter 102 brings its stage 1 along, although the other record has stage 2.
    EXPECT_EQ(data.p_info->play_time, 80);
    EXPECT_EQ(data.p_info->monster_kill.Text(), "99999999999999999999");
    EXPECT_EQ(data.p_info->last_chapter_id, 102);
    EXPECT_EQ(data.p_info->stage, 1);

    data.p_info->last_chapter_id = 999; // a chapter that the game lacks
    data.InfoDataSave();
    data.p_info->last_chapter_id = 101;
    data.InfoDataLoad();
    EXPECT_EQ(data.p_info->last_chapter_id, 101);

    // A copy cut off in the middle is ignored, and the counters stay as they are.
    Preferences::SetText("p_info", "{\"p_info\":[{\"player_uid\":7,\"play_ti");
    data.InfoDataLoad();
    EXPECT_EQ(data.p_info->play_time, 80);
}

TEST_F(StageProgressTest, CopiesDifferByWhatMatters) {
    // The compare functions return true for a difference that matters. A missing copy is no
    // difference, nor is another player_uid, my_report_count or nickname.
    const Model::p_stage& stage = *data.p_stage;
    Model::p_stage storedStage = stage;
    storedStage.player_uid = 99;
    EXPECT_FALSE(StageCompare(stage, nullptr));
    EXPECT_FALSE(StageCompare(stage, &storedStage));
    storedStage.boss_kill = 1;
    EXPECT_TRUE(StageCompare(stage, &storedStage));

    Model::p_info storedInfo = *data.p_info;
    storedInfo.my_report_count = 1;
    EXPECT_FALSE(InfoCompare(*data.p_info, &storedInfo));
    storedInfo.monster_kill = 1;
    EXPECT_TRUE(InfoCompare(*data.p_info, &storedInfo));

    Model::p_account storedAccount = *data.p_account;
    storedAccount.nickname = "another";
    EXPECT_FALSE(AccountCompare(*data.p_account, &storedAccount));
    storedAccount.next_exp = 1;
    EXPECT_TRUE(AccountCompare(*data.p_account, &storedAccount));

    const Model::p_item& gold = *data.item_list.Find(Item::Gold);
    Model::p_item storedGold = gold;
    storedGold.amountList = 1;
    EXPECT_TRUE(ItemCompare(gold, &storedGold));
}
