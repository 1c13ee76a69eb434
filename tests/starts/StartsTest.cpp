#include "GameTest.h"

struct LateStart : GameTest, testing::WithParamInterface<std::string> {
    LateStart()
        : GameTest(GetParam()) {}
};

TEST_P(LateStart, ComesToARunningBattleWithEveryModeOpen) {
    EXPECT_TRUE(IsAllClosed());
    Tap("ButtonContents");
    for (const std::string entry : {"Guild", "Arena", "Expedition", "Explore"})
        EXPECT_FALSE(IsShown("Contents/List/" + entry + "/Lock")) << entry;
    Screenshot("Start_" + GetParam());

    frameRate = 10;
    PlayUntil([] { return Data().p_stage->cur_stage == 2; }, 60);
    EXPECT_EQ(Data().p_account->player_level, 200);
    EXPECT_EQ(Data().p_account->nickname, "Mira");
    EXPECT_EQ(Data().p_account->guild_name, GetParam() == "member" ? "Tidewrights" : "");

    ChangeAccount([](Server::Account& account) { // the sample players don't get the start's items
        EXPECT_EQ(account.accounts.Get(900001).Item(Item::Dia), 300);
    });
}

INSTANTIATE_TEST_SUITE_P(Starts, LateStart, testing::Values("grown", "member"));

/// This happens after a change to another server, or when the local server's folder was deleted.
TEST_F(GameTest, ANewPlayerOnAnotherServerTakesNothingOverFromTheFormerOne) {
    Data().p_stage->cur_stage = 9;
    Data().StageDataSave();
    server.host.reset();
    std::filesystem::remove_all(server.folder.path);
    server.Restart();
    Restart();
    EXPECT_EQ(Data().p_stage->cur_stage, 1);
}
