/*
 * Checks how an arena duelist's battle figures come from a set of records instead of the player's
 * own options, and what a duel pays. The stat tests edit the arena's rate table in the shared
 * data, fill `records` and let BasicStatCal write into `duelist`. AnimaRiseOptionCal then runs on
 * that same duelist, so its expectations build on the first call.
 */
#include "battle/modes/Duelist.h"
#include "FightTest.h"
#include "battle/modes/ModeRules.h"

using State::OPTION;

/// A hero of 100 attack and 1000 hit points, who gains a tenth of that with each level.
struct DuelistTest : FightTest {
    // A copy of the player's record, so a test can change the duelist's level or critical damage
    // without touching the player's.
    DuelistRecords records{std::make_shared<Model::p_orvan>(*Data().p_orvan)};
    Model::battle_unit duelist{State::PlAYER_TYPE::DEFFENDER};

    DuelistTest()
        : FightTest("new") {}
};

TEST_F(DuelistTest, StrengthFollowsBothLevels) {
    Data().r_arena_stat_rate_list.front()->attack = 2;
    Data().r_arena_stat_rate_list.back()->attack = 4;
    // Player levels 1 and 49 take the table's first row, 250 the last. Hero level 10 adds eight
    // steps of 10 and one of 19 to the 100, hence 199; level 9 + 2 adds another 11.2, cut to 210.
    const struct {
        int heroLevel, byOptions, playerLevel, attack, hp;
    } cases[] = {{1, 0, 1, 200, 20'000},
                 {10, 0, 49, 2 * 199, 20 * 1990},  // eight steps, and one of 1.9
                 {9, 2, 250, 4 * 210, 36 * 2102}}; // the eleventh is 12 % larger
    for (const auto& each : cases) {
        records.p_orvan->orvan_level = each.heroLevel;
        records.player_level = each.playerLevel;
        records.p_option_list = {Option(OPTION::ORVAN_LEVEL_UP, float(each.byOptions))};
        BasicStatCal(duelist, records);
        EXPECT_EQ(duelist.attack, each.attack);
        EXPECT_NEAR(int(duelist.maxhp), each.hp, 36)
            << "single precision may cost a point before the arena's factor";
    }
}

TEST_F(DuelistTest, OnlyItsOwnOptionsAndTheOpponentsDefenceCount) {
    Data().r_arena_stat_rate_list.front()->attack = 10;
    Give(OPTION::ADD_ATTACK_ENHANCE, 900); // the player's, who isn't this duelist
    records.p_orvan->critical_damage = 50;
    records.opponent_option_list = {Option(OPTION::CRITICAL_DAMAGE_DEFFENCE, 100),
                                    Option(OPTION::ATTACK_UP, 900)};
    const std::pair<OPTION, float> options[] = {{OPTION::ATTACK_UP, 60},
                                                {OPTION::ADD_ATTACK_UP, 40},
                                                {OPTION::ADD_ATTACK_ENHANCE, 50},
                                                {OPTION::HP_UP, 10},
                                                {OPTION::CRITICAL_UP, 99},
                                                {OPTION::CRITICAL_DAMAGE_UP, 50},
                                                {OPTION::CRITICAL_DAMAGE_ENHANCE, 100},
                                                {OPTION::ARENA_FINISH_CRITICAL_DAMAGE_UP, 50},
                                                {OPTION::BLOW_DAMAGE_UP, 100},
                                                {OPTION::BLOW_DAMAGE_ENHANCE, 10},
                                                {OPTION::ATTACK_SPEED_UP, 800},
                                                {OPTION::ADD_ATTACK, 100},
                                                {OPTION::ANIMARISE_CRITICAL_DAMAGE_UP, 100},
                                                {OPTION::ANIMARISE_ATTACK_SPEED_UP, 712},
                                                {OPTION::ANIMARISE_BLOW_DAMAGE_UP, 100},
                                                {OPTION::ANIMA_RISE_DURATION_UP, 20}};
    for (const auto& [option, value] : options) records.p_option_list.push_back(Option(option, value));

    BasicStatCal(duelist, records);
    // 100 x 10 from the rate table, doubled by the 60 and 40 %, which add up, then x 1.5 by the
    // enhancement.
    EXPECT_EQ(duelist.attack, 3000);
    EXPECT_EQ(duelist.maxhp, 22'000);
    EXPECT_EQ(duelist.critical, 100);
    // The hero's own 50 and the option's 50 together make the first doubling. The opponent's
    // defence of 100 divides by 2; it isn't subtracted.
    EXPECT_EQ(duelist.cri_attack, 9000); // x2 x2 x1.5 / 2
    EXPECT_EQ(duelist.fullBlowDamageDouble, 2 * 19'800);
    EXPECT_FLOAT_EQ(duelist.battle_attackSpeed, 1.66f);

    AnimaRiseOptionCal(duelist, records);
    EXPECT_EQ(duelist.attack, 6000);
    EXPECT_EQ(duelist.cri_attack, 13'500); // x3 x1.5 / 2
    // The two blow options of 100 add up to x 3 on the 13,500.
    EXPECT_EQ(duelist.fullBlowDamage, 40'500);
    EXPECT_NEAR(duelist.battle_attackSpeed, 2.32, 0.001); // 2312 is 800 x 1.7 x 1.7
    EXPECT_FLOAT_EQ(AnimaRiseSeconds(records), 18);
}

TEST_F(DuelistTest, TheOptionRaisesOnlyTheSecondReward) {
    Give(OPTION::ARENA_ESSENCE_GET_UP, 900);
    const auto rewards = RollDuelRewards();
    // The rewards are rolled at random, so only bounds can be checked.
    EXPECT_LE(rewards[0].item_count, 10);
    EXPECT_GE(rewards[1].item_count, 30);
    EXPECT_LE(rewards[2].item_count, 15);
}
