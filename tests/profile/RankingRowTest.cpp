#include "GameTest.h"

#include "shell/widgets/StageRankingItemCtr.h"

struct RankingRowTest : GameTest {
    RankingRowTest()
        : GameTest("member") {}

    std::string ShownTexts() {
        std::string all = At("ObjMyRank/RankBGTop").Active() ? SpriteOf("ObjMyRank/RankBGTop/RankIcon")
                                                             : TextOf("ObjMyRank/RankBGStandard/LabelRank");
        for (const std::string label : {"LevelBG/Label", "LabelNickName", "LabelGuildName", "StageBG/Label"})
            all += "|" + TextOf("ObjMyRank/" + label);
        return all;
    }
};

TEST_F(RankingRowTest, ItShowsGuildsMembersAndPlayersOfTheRaidAndNothingOfWhoWasThereBefore) {
    StageRankingItemCtr& row = *At("Ranking/Popup/ObjMyRankBG/ObjMyRank").Get<StageRankingItemCtr>();
    Model::b_guild_raid_ranking guild;
    guild.rank = 3, guild.guild_level = 7, guild.round_no = 12, guild.guild_name = "Owls",
    guild.remainHp = "12345";
    row.Init(guild);
    EXPECT_EQ(ShownTexts(), "rank3_icon|Lv.7|Owls|Round 12|HP left 12.34a");

    Model::p_guild_raid_attack_all attacks;
    attacks.player_uid = Data().p_account->player_uid, attacks.attack_count = 2, attacks.damage = "900";
    row.Init(4, attacks);
    EXPECT_THAT(ShownTexts(), testing::MatchesRegex(R"(4\|Lv.20.\|.+\|Battles : 2 total\|900)"));
    attacks.player_uid = -1; // has left the guild
    row.Init(5, attacks);
    EXPECT_EQ(ShownTexts(), "5|||Battles : 2 total|900");

    const auto player = std::make_shared<Model::b_guild_raid_ranking_user>();
    player->rank = 1, player->player_level = 90, player->nick_name = "Bo", player->damage = "5";
    row.Init(player);
    EXPECT_EQ(ShownTexts(), "rank1_icon|Lv.90|Bo||5");
    row.Init(nullptr);
    EXPECT_EQ(ShownTexts(), "-|Lv." + std::to_string(Data().p_account->player_level) + "|Mira||0");
}
