/*
 * Checks how option values from units, artifacts, buildings and guild treasures add up and how the
 * sums enter the raid damage. Each test fills the source lists of the data manager by hand.
 * AllOption then gathers them into p_option_list, which OptionValueSum reads, so it has to run
 * again after a source changes. Guild treasures need no such call.
 */
#include "StateTest.h"

#include "core/state/OptionSums.h"

using Common::OptionValueSum;
using State::OPTION;

struct OptionSumsTest : StateTest {
    static std::shared_ptr<Model::p_option> Option(OPTION option, BigInteger value) {
        return std::make_shared<Model::p_option>(option, value, 0, 0);
    }
    void JoinGuild() {
        data.Guild = std::make_shared<Model::p_guild>();
        auto kind = std::make_shared<Model::r_guild_treasure>();
        kind->treasure_id = 7101;
        kind->effect_id = OPTION::ATTACK_UP;
        data.r_guild_treasure_list = {kind};
        // Both treasures are of the same kind, so their values add up to 7 for ATTACK_UP.
        for (int value : {3, 4}) {
            auto treasure = std::make_shared<Model::p_guild_treasure>();
            treasure->treasure_id = 7101;
            treasure->treasure_value = value;
            data.p_guild_treasure_list.push_back(treasure);
        }
        auto member = std::make_shared<Model::p_guild_member>();
        member->player_uid = 50;
        data.p_guild_member_list = {member};
    }
};

TEST_F(OptionSumsTest, SumsAreThoseOfTheLastAllOption) {
    data.p_unit_option_list = {Option(OPTION::ATTACK_UP, 5), Option(OPTION::HP_UP, 1)};
    data.p_artifact_option_list = {Option(OPTION::ATTACK_UP, 7)};
    EXPECT_EQ(OptionValueSum(OPTION::ATTACK_UP), 0);
    EXPECT_EQ(data.AllOption().size(), 3u);
    EXPECT_EQ(OptionValueSum(OPTION::ATTACK_UP), 12);
    EXPECT_EQ(OptionValueSum(OPTION::HP_UP), 1);
    EXPECT_EQ(OptionValueSum(OPTION::CRITICAL_UP), 0);

    data.p_unit_option_list.clear();
    // Emptying a source changes nothing until AllOption gathers again, whereas emptying
    // p_option_list itself counts at once.
    EXPECT_EQ(OptionValueSum(OPTION::ATTACK_UP), 12);
    data.AllOption();
    EXPECT_EQ(OptionValueSum(OPTION::ATTACK_UP), 7);
    data.p_option_list.clear();
    EXPECT_EQ(OptionValueSum(OPTION::ATTACK_UP), 0);
}

TEST_F(OptionSumsTest, TheGuildsTreasuresCountOnTopOfOnesOwnStatsOnly) {
    JoinGuild();
    // Treasure values are whole units and sums are millionths: (3 + 4) * 1,000,000.
    EXPECT_EQ(OptionValueSum(OPTION::ATTACK_UP), 7'000'000);
    EXPECT_EQ(OptionValueSum(OPTION::HP_UP), 0);

    const auto saved = Option(OPTION::ATTACK_UP, 5); // a guild member's saved stats include the treasures
    saved->player_uid = 50;
    EXPECT_EQ(OptionValueSum(OPTION::ATTACK_UP, {saved}), 5);
    // An empty list passed in is not the same as no list: here the treasures are left out.
    EXPECT_EQ(OptionValueSum(OPTION::ATTACK_UP, {}), 0);

    data.Guild = nullptr;
    EXPECT_EQ(OptionValueSum(OPTION::ATTACK_UP), 0);
}

TEST_F(OptionSumsTest, BuildingsGiveWholeUnits) {
    auto option = std::make_shared<Model::r_option>();
    option->option_id = OPTION::HP_UP;
    option->option_value = 1;
    data.r_option_list = {option};
    auto effect = std::make_shared<Model::p_build_effect_value>();
    effect->effect_id = OPTION::HP_UP;
    effect->effect_value = 15;
    data.p_build_effect_value_list = {effect};
    data.BuildOption();
    // The second call must replace what the first one built, or the sum would be 30 units instead
    // of 15.
    data.BuildOption();
    data.AllOption();
    EXPECT_EQ(OptionValueSum(OPTION::HP_UP), 15'000'000);
    EXPECT_EQ(data.p_build_option_list.at(0)->option_value, 1);
}

TEST_F(OptionSumsTest, TheRaidBossTakesMoreOfHigherDamage) {
    // The results fit a split of the damage at 999, with the part above it divided by the defense
    // twice: 999 / 10 + 4001 / 100 = 139.91, so 139. Penetration lowers the defense first: 10 - 8
    // = 2 gives 999 / 2 + 4001 / 4 = 1499.75, so 1499. Paralysis takes 30% off, and the result is
    // at least 1 even without damage.
    struct {
        int defense, penetration, damage, paralysis, result;
    } const cases[] = {
        {10, 0, 500, 0, 50},     {10, 0, 5000, 0, 139},       {1, 0, 123'456'789, 0, 123'456'789},
        {10, 10, 5000, 0, 5000}, {10, 8, 5000, 0, 1499},      {1, 0, 1000, 30, 700},
        {10, 0, 0, 30, 1},       {1, 0, 999'999, 0, 999'999},
    };
    data.p_guild_raid_boss = std::make_shared<Model::p_guild_raid_boss>();
    for (const auto& each : cases) {
        data.p_guild_raid_boss->defense = each.defense;
        data.p_unit_option_list = {
            Option(OPTION::GUILDRAID_DEFENSE_PENETRATION, each.penetration * 1'000'000)};
        // Needed in every round, as the new penetration reaches the sums only through here.
        data.AllOption();
        EXPECT_EQ(Common::GuildRaidDmageCorrection(each.damage, each.paralysis), each.result)
            << &each - cases;
    }
}
