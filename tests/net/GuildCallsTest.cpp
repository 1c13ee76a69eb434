#include "CallTest.h"

struct GuildCallsTest : CallTest {
    /// Answers with these lists and waits for the end of a guild data fetch.
    void Fetch(const Server::Json& lists, const std::string& missing = {}) {
        server->host->Fail("api/Guild/GuildDataGetEX", {.missingTable = missing, .lists = lists});
        bool ended = false;
        calls.GuildDataGet(Call<>(&screen, [&] { ended = true; }));
        Until([&] { return ended; });
    }
};

static Server::Json Guild(const std::string& name) {
    return {{"guild_uid", 7},
            {"guild_name", name},
            {"guild_master_uid", 1},
            {"guild_level", 1},
            {"guild_exp", 0},
            {"guild_flag", 0},
            {"current_member_count", 1},
            {"max_member_count", 20},
            {"vice_guild_master_count", 0},
            {"vice_guild_master_permission", 0},
            {"join_level_type", 0},
            {"join_type", 0},
            {"mission_clear_count", 0},
            {"box_product_bonus", 0},
            {"support_product_bonus", 0},
            {"guild_coin_ratio_bonus", 0},
            {"guild_create_time", "2021-01-01 00:00:00"},
            {"guild_comment", ""},
            {"guild_notice", ""},
            {"live_flag", 1},
            {"server_state", 1}};
}

TEST_F(GuildCallsTest, AReplyWithoutAGuildEndsTheMembershipButOneThatLacksATableChangesNothing) {
    const auto rules = data.GuildSystem;
    ASSERT_TRUE(rules);
    Fetch({{"p_guild", {Guild("First"), Guild("Last")}}});
    ASSERT_TRUE(data.Guild);
    EXPECT_EQ(data.Guild->guild_name, "Last");

    Fetch({{"p_guild", Server::Json::array()}}, "p_member_costume");
    EXPECT_TRUE(data.Guild);

    const auto none = Server::Json::array();
    Fetch({{"p_guild", none}, {"b_guild_system", none}});
    EXPECT_FALSE(data.Guild);
    EXPECT_TRUE(data.GuildSystem) << "the rules stay";
}
