#include "GameTest.h"

#include "shell/UIManager.h"

#include <set>

/// A new player who has just cleared two chapters.
struct ChaptersTest : GameTest {
    static constexpr auto chapters = "Stage/ChapterScroll/Grid", continents = "Stage/ContinentScroll/Grid",
                          episodes = "StoryList/ScrollView/Grid";
    static constexpr auto claim = "api/Profile/GetStageRewardEX", move = "api/Profile/SaveMoveStageEX",
                          storyReward = "api/Story/StoryRewardEX", ranking = "api/Ranking/LoadStageRankingEX";

    ChaptersTest() {
        frameRate = 10;
        SetBalance(Item::Gold, BigInteger(1'000'000'000'000));
        Tap("LevelUp/LevelUpButton_Max");
        for (const int chapter : {2, 3}) {
            Data().p_stage->cur_stage = 10; // the chapter's last
            PlayUntil([&] { return Data().p_stage->chapter == chapter; });
            Play(2);
        }
        Tap("TopRightInfo/ButtonRetreat"); // the battle stays in that chapter
    }

    void OpenChapters() {
        Tap("TopInfo/OrvanIconSprite");
        Tap("Profile/Button/StageButton");
    }
    void OpenFromMenu(const std::string& entry) {
        if (!IsShown("UI/Menu")) Tap("TopRightInfo/ButtonMenu");
        Tap("Menu/Popup/" + entry);
    }
    Object& Button(int chapter) { return *Row(chapters, chapter - 1).Find("BackButton"); }
    /// The caption of a chapter's button, or what its row says in place of one.
    std::string StateOf(int chapter) {
        const char* label = Button(chapter).Active() ? "BackButton/Label" : "Now";
        return TextIn(Row(chapters, chapter - 1), label);
    }
};

TEST_F(ChaptersTest, ARewardIsTakenOnceAndThenTheBattleCanGoBackAndForth) {
    EXPECT_TRUE(IsShown("TopInfo/OrvanIconSprite/New"));
    OpenChapters();
    EXPECT_EQ(StateOf(1) + ", " + StateOf(3) + ", " + StateOf(4), "Receive, In progress, Not reached");
    const BigInteger diamonds = Balance(Item::Dia);
    for (const auto& fault : {lost, Refused(0), works}) {
        EXPECT_EQ(Balance(Item::Dia), diamonds);
        SetFault(claim, fault);
        Tap(Button(1));
    }
    Screenshot("Chapters");
    EXPECT_EQ(Balance(Item::Dia), diamonds + 100);
    EXPECT_EQ(TextIn(Row(chapters, 0), "Label"), "Chapter 1\n1-10");
    EXPECT_TRUE(IsShown("Profile/Button/StageButton/RedDot"));
    Tap(Button(2));
    EXPECT_FALSE(IsShown("TopInfo/OrvanIconSprite/New"));

    const Server::Json nowhere = {
        {"continent_id", 999001}, {"chapter", 1}, {"cur_stage", 1}, {"boss_kill", 1}, {"player_uid", 1}};
    for (const auto& fault :
         {lost, Refused(0), {.lists = {{"p_stage", Server::Json::array({nowhere})}}}, works}) {
        EXPECT_EQ(Data().p_stage->chapter, 3);
        SetFault(move, fault);
        Tap(Button(1));
        SayYes();
    }
    ExpectErrors(2); // the position can't be read, neither at first nor when it's asked for again
    Play(1);
    EXPECT_EQ(TextOf("StagetInfoCtr/Continent/Label"), "Fennmoor-1");
    EXPECT_EQ(StateOf(1) + ", " + StateOf(3), "In progress, Travel");
    Tap(Button(3));
    SayYes();
    Play(1);
    EXPECT_EQ(TextOf("StagetInfoCtr/Continent/Label"), "Fennmoor-3");

    ChangeAccount([](Server::Account& player) {
        player.SingleRow("p_stage")["boss_kill"] = 1; // as if the server hadn't heard of the retreat yet
    });
    Tap(Button(2));
    SayYes();
    EXPECT_EQ(TextOf("StagetInfoCtr/StageLabel"), "Stage 1 · ∞");
    Restart();
    EXPECT_EQ(TextOf("StagetInfoCtr/Continent/Label"), "Fennmoor-2");
}

TEST_F(ChaptersTest, EachReceiveCountsWhileAnotherAnswerIsLate) {
    OpenChapters();
    const BigInteger diamonds = Balance(Item::Dia);
    SetFault(claim, late);
    for (const int chapter : {1, 2}) Tap(Button(chapter));
    SetFault(claim, works);
    EXPECT_EQ(Balance(Item::Dia), diamonds + 200);
}

TEST_F(ChaptersTest, AClearedChapterPaysAndOpensItsEpisodeThoughTheProgramWasKilledBeforeItReportedIt) {
    ChangeAccount([](Server::Account& player) {
        player.SingleRow("p_info").update({{"last_chapter_id", 31010101}, {"stage", 9}});
        for (Server::Json& story : player["p_story"]) story["reward_type"] = 0;
        // That of a later continent's first chapter is taken already.
        player["p_stage_reward"].push_back(
            {{"player_uid", player.uid}, {"continent_id", 310102}, {"chapter_id", 1}, {"get_reward", 1}});
    });
    Restart();
    const BigInteger diamonds = Balance(Item::Dia);
    OpenChapters();
    EXPECT_EQ(StateOf(1), "Receive");
    const Vec2 button = Button(1).WorldPosition();
    for (int i = 0; i < 2; ++i) Touch(button), Play(0.4);
    EXPECT_EQ(StateOf(1), "Travel");
    EXPECT_FALSE(IsShown("PF_CommonYesNo")) << "a double tap doesn't travel";
    EXPECT_EQ(Balance(Item::Dia), diamonds + 100);
    PressBack();
    OpenFromMenu("Story");
    Tap("Select/Main");
    for (const int chapter : {1, 2, 3})
        EXPECT_EQ(Row(episodes, chapter - 1).Find("Lock")->Active(), chapter == 3) << chapter;
}

TEST_F(ChaptersTest, LaterContinentsAreLockedAndTheirListClosesWithTheProfile) {
    OpenChapters();
    Tap("Stage/ButtonChange");
    Tap(Row(continents, 1));
    EXPECT_EQ(TextOf("Stage/Banner/Title/Label"), "Fennmoor");
    Ui().profileCtr->Close();
    EXPECT_TRUE(IsAllClosed());

    Data().p_info->last_chapter_id = 31010201;
    OpenChapters();
    Tap("Stage/ButtonChange");
    Screenshot("Continents");
    Tap(Row(continents, 1));
    EXPECT_FALSE(IsShown(continents));
    EXPECT_EQ(TextOf("Stage/Banner/Title/Label"), "Amberdune");
    EXPECT_EQ(StateOf(1) + ", " + StateOf(2), "Travel, Not reached");
}

TEST_F(ChaptersTest, OpenListsFollowTheBattle) {
    Model::p_stage& position = *Data().p_stage;
    Tap("TopRightInfo/ButtonRetreat"); // the battle goes on
    OpenFromMenu("Story");
    Tap("Select/Main");
    ScrollView& list = *At("StoryList/ScrollView").Get<ScrollView>();
    list.SetOffset(100);
    const Object& lock = *Row(episodes, 2).Find("Lock");
    EXPECT_TRUE(lock.Active());
    position.cur_stage = 15; // chapter 3's last
    PlayUntil([&] { return !lock.Active(); }, 60);
    EXPECT_EQ(list.Offset(), 100);
    for (int presses = 0; presses < 3; ++presses) PressBack();

    OpenChapters();
    position.chapter = 5; // the continent's last
    position.cur_stage = 20;
    Tap("Stage/ButtonChange");
    const Object& next = *Row(continents, 1).Find("Lock");
    EXPECT_TRUE(next.Active());
    PlayUntil([&] { return !next.Active(); }, 60);
    EXPECT_TRUE(IsShown(continents));
    EXPECT_EQ(TextOf("Stage/Banner/Title/Label"), "Fennmoor");
    EXPECT_EQ(StateOf(5), "Receive");
}

TEST_F(ChaptersTest, TheFirstLookAtAnEpisodeTakesItsReward) {
    OpenFromMenu("Story");
    Screenshot("Story");
    EXPECT_TRUE(IsShown("Select/Main/New"));
    EXPECT_FALSE(IsShown("Select/Side/New"));
    Tap("Select/Main");
    ASSERT_EQ(RowCount(episodes), 10);
    Tap(Row(episodes, 2));
    EXPECT_FALSE(IsShown("StoryPopup")); // locked

    const BigInteger diamonds = Balance(Item::Dia);
    for (const auto& fault : {lost, late, late}) {
        SetFault(storyReward, fault);
        Tap(Row(episodes, 0));
        Screenshot("Episode");
        EXPECT_TRUE(IsShown("StoryPopup"));
        EXPECT_EQ(Row("StoryPopup/ScrollView/Table", 1).Get<Sprite>()->SpriteName(), "820101_2");
        PressBack();
        EXPECT_TRUE(Row(episodes, 0).Find("New")->Active());
    }
    SetFault(storyReward, works);
    Screenshot("Episodes");
    EXPECT_EQ(RequestCount(storyReward), tries + 1);
    EXPECT_EQ(Balance(Item::Dia), diamonds + 50);
    EXPECT_TRUE(Row(episodes, 0).Find("Get")->Active());

    Tap(Row(episodes, 1));
    Tap("StoryPopup/CloseButton");
    Tap("UI/Story/CloseButton");
    Tap("Select/Side");
    EXPECT_EQ(RowCount(episodes), 3);
    PressBack();
    PressBack();
    EXPECT_FALSE(IsShown("UI/Story"));
    EXPECT_FALSE(IsShown("Menu/Popup/Story/Icon"));

    // Every episode needs a chapter of its own, and never the last one, which nobody can leave behind.
    std::set<int> taken{Data().r_stage_list.back()->chapter_id};
    for (const auto& story : Data().r_story_list)
        EXPECT_TRUE(taken.insert(story->need_stage_id).second) << story->story_id;
}

TEST_F(ChaptersTest, TheRankingOpensOnceWhenItsRequestGetsThroughAndShowsThePlayersStage) {
    Sync();
    SetFault(ranking, lost);
    for (int tap = 0; tap < 3; ++tap) OpenFromMenu("Ranking");
    EXPECT_FALSE(IsShown("UI/Ranking"));
    const int failed = RequestCount(ranking);
    SetFault(ranking, works);
    Play(3);
    Screenshot("Ranking");
    EXPECT_EQ(RequestCount(ranking), failed + 1);
    EXPECT_EQ(TextOf("ObjMyRank/LabelNickName"), "Mira");
    EXPECT_EQ(TextOf("ObjMyRank/StageBG/Label"), "Fennmoor 3 - 1");
    const Object& first = Row("Ranking/Popup/ScrollView/Grid", 0);
    EXPECT_TRUE(first.Find("RankBGTop")->Active());
    EXPECT_NE(first.Find("StageBG/Label")->Get<Label>()->Text(), "-");

    Tap("Ranking/Popup/MenuTap/Guild");
    EXPECT_EQ(SpriteOf("Ranking/Popup/MenuTap/Stage"), "btn_head_on_L");
    Data().p_stage_my_rank->my_ranking_count = 25;
    Data().p_stage_my_rank->total_ranking_count = 100;
    Tap("Ranking/Popup/MenuTap/Stage");
    EXPECT_EQ(TextOf("ObjMyRankBG/LabelRankPercent"), "Top 25%");
}
