/*
 * Checks how account experience turns into levels, on a small table where level n starts at (n -
 * 1) * 100. The fixture stands in for the yes/no popup: it notes each question and keeps the
 * callback, so a test decides if and when the player agrees.
 */
#include "StateTest.h"

using testing::ElementsAre;
using testing::Pair;

struct AccountLevelTest : StateTest {
    std::vector<std::string> asked;
    // Empty until a question has been asked, and replaced by each new one.
    Callback<> yes;

    AccountLevelTest() {
        for (int level = 1; level <= 11; ++level) {
            auto row = std::make_shared<Model::r_account_level>();
            row->account_lv = level;
            row->account_exp = (level - 1) * 100;
            data.r_account_level_list.push_back(row);
        }
        data.linkUrlNew = std::make_shared<Model::bl_LinkUrlNew>();
        hooks.askYesNo = {&data, [this](std::string message, std::string, std::string, Callback<> then) {
                              asked.push_back(message);
                              yes = then;
                          }};
        // One level below the rise to 10, which is the one that brings up the review question.
        SetLevel(9);
    }
    void SetLevel(int level) {
        data.p_account->player_level = level;
        data.p_account->player_exp = (level - 1) * 100;
        // The bounds follow from the level, so they are worked out after it is set.
        data.p_account->NextExpSetting();
    }
};

TEST_F(AccountLevelTest, RisesByOneLevelAtMostAndSyncsWithTheNextSecond) {
    Listen(GET_EXP);
    SetLevel(8);
    // 700 + 99 = 799, one short of the 800 where level 9 starts.
    data.AddAccountExp(99);
    EXPECT_EQ(data.p_account->player_level, 8);
    // 799 + 300 = 1099 would be enough for level 11, but one gain lifts the player by one level
    // only.
    data.AddAccountExp(300);
    EXPECT_EQ(data.p_account->player_level, 9);
    EXPECT_EQ(data.updateTime, data.b_data_save_time.delaytime_sec);
    SetLevel(11);
    // Level 11 is the last, so the gain is dropped and no third GET_EXP is posted.
    data.AddAccountExp(100);
    EXPECT_EQ(data.p_account->player_exp, 1000);
    EXPECT_THAT(events, ElementsAre(Pair(GET_EXP, "99"), Pair(GET_EXP, "300")));
    EXPECT_FALSE(Preferences::Has("p_account")); // it would hold the sign-in secret
}

TEST_F(AccountLevelTest, AsksForAReviewUntilThePlayerAgrees) {
    data.AddAccountExp(100);
    EXPECT_THAT(asked, ElementsAre("REVIEW_POPUP2"));
    SetLevel(9);
    // The first question got no answer, so it is asked again. After the yes, a third rise asks
    // nothing and the count stays at 2.
    data.AddAccountExp(100);
    yes();
    SetLevel(9);
    data.AddAccountExp(100);
    EXPECT_EQ(asked.size(), 2u);
}

TEST_F(AccountLevelTest, TheGuildsTreasureShortensTheWay) {
    struct {
        int level, treasure;
        long from, to;
    } const cases[] = {
        {2, 0, 100, 200},   {2, 30, 100, 170},   {2, 500, 100, 101},
        {2, -30, 100, 200}, {11, 0, 1000, 1001}, {99, 0, 0, 1},
    };
    auto treasure = std::make_shared<Model::p_guild_treasure>();
    treasure->treasure_id = 7105;
    data.p_guild_treasure_list = {treasure};
    for (const auto& each : cases) {
        data.p_account->player_level = each.level;
        treasure->treasure_value = each.treasure;
        data.p_account->NextExpSettingAddTreasure(data.p_guild_treasure_list);
        EXPECT_EQ(data.p_account->cur_exp, each.from) << each.level;
        EXPECT_EQ(data.p_account->next_exp, each.to) << each.level;
        EXPECT_EQ(data.p_account->maxLevel, 11);
    }

    // Outside the guild its treasures don't count.
    data.p_account->player_level = 2;
    treasure->treasure_value = 30;
    data.p_account->SetLevelBounds();
    EXPECT_EQ(data.p_account->next_exp, 200);
    // With a guild, and the player among its members, the same treasure counts again.
    data.Guild = std::make_shared<Model::p_guild>();
    data.p_guild_member_list = {std::make_shared<Model::p_guild_member>()};
    data.p_guild_member_list[0]->player_uid = data.p_account->player_uid;
    data.p_account->SetLevelBounds();
    EXPECT_EQ(data.p_account->next_exp, 170);
}
