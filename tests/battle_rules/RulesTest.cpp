/*
 * Checks the battle's smaller rules: hits, walking times, monster strength, the pay of kills,
 * gifts, drops and the reward for time away. Most rules that depend on chance take the roll as an
 * argument, so the tests can stand on both sides of a threshold. The offline reward takes none, so
 * its drops are checked by totals and shares. Options are given between calculations within one
 * test and stay in force until its end.
 */
#include "BattleTest.h"

#include "battle/DropRules.h"
#include "battle/GiftRules.h"
#include "battle/HitRules.h"
#include "battle/KillRewards.h"
#include "battle/OfflineReward.h"
#include "battle/StageRules.h"

using enum State::PlAYER_TYPE;

using State::OPTION;
using testing::ElementsAre;

// ---- hits

TEST(HitRulesTest, AFullBlowGoesBeforeACriticalHit) {
    using enum Model::HitKind;
    // Rolls count in hundredths of a percent, and a roll equal to the chance still wins: 20 %
    // covers 1 to 2000. Steel skin takes its points from both chances, so 10 leaves 1000 and 4000.
    // A negative skin raises the critical chance from 0 to 50 %, but can't create a full blow.
    const struct {
        float fullBlow, critical;
        int steelSkin, blowRoll, criticalRoll;
        int hit;
    } cases[] = {
        {0, 0, 0, 1, 1, NORMAL_HIT},
        {100, 100, 0, 10000, 10000, FULL_BLOW},
        {20, 50, 0, 2000, 1, FULL_BLOW},
        {20, 50, 0, 2001, 5000, CRITICAL_HIT},
        {20, 50, 0, 2001, 5001, NORMAL_HIT},
        {20, 50, 10, 1001, 4000, CRITICAL_HIT},
        {20, 50, 10, 1001, 4001, NORMAL_HIT},
        {0, 0, -50, 1, 1, CRITICAL_HIT}, // without a chance no full blow, whatever the skin
    };
    for (const auto& each : cases) {
        Model::battle_unit unit(PLAYER);
        unit.fullBlow = each.fullBlow;
        unit.critical = each.critical;
        EXPECT_EQ(RollHit(unit, each.steelSkin, each.blowRoll, each.criticalRoll), each.hit)
            << each.blowRoll << " " << each.criticalRoll;
    }
}

TEST(HitRulesTest, EachKindOfHitHasItsDamage) {
    Model::battle_unit unit(PLAYER);
    unit.attack = 1;
    unit.cri_attack = 2;
    unit.fullBlowDamage = 3;
    unit.fullBlowDamageDouble = 6;
    unit.fullBlowDouble = 40;
    const auto damage = [&](int hit, int roll) {
        // Despite its name the field holds the kind of hit, not a yes or no.
        unit.isCritical = hit;
        return int(SwingDamage(unit, roll));
    };
    // A roll of 1 would win the double blow, but only a full blow looks at it. There a chance of
    // 40 includes roll 40 and excludes 41.
    EXPECT_EQ(damage(Model::NORMAL_HIT, 1), 1);
    EXPECT_EQ(damage(Model::CRITICAL_HIT, 1), 2);
    EXPECT_EQ(damage(Model::FULL_BLOW, 40), 6);
    EXPECT_EQ(damage(Model::FULL_BLOW, 41), 3);
}

// ---- stages

struct StageRulesTest : BattleTest {};

TEST_F(StageRulesTest, WalksGetShorterWithTheMoveSpeed) {
    // `legs` is one divided by the seconds. Walks stay between 0.12 and 2.01126 seconds, so a huge
    // speed can't bring the time to zero, and -5000 walks like 1000 even when sped up.
    const struct {
        float moveSpeed;
        bool isSpeedUp;
        float seconds, legs;
    } cases[] = {{1200, false, 1, 1},
                 {1200, true, 0.33674f, 2.96964f},
                 {1500, false, 0.79879f, 1.2519f},
                 {1100, false, 1.15221f, 0.868f},
                 {1e9f, false, 0.12f, 8.333334f},
                 {1000, false, 2.01126f, 0.4972f},
                 {-5000, true, 2.01126f, 0.4972f}};
    for (const auto& each : cases) {
        const float seconds = WalkSeconds(each.moveSpeed, each.isSpeedUp);
        EXPECT_NEAR(seconds, each.seconds, 0.0001f) << each.moveSpeed;
        EXPECT_NEAR(RunSpeed(seconds), each.legs, 0.001f) << each.moveSpeed;
    }
}

TEST_F(StageRulesTest, OptionsWeakenMonstersAndBossesButNoGoldMonsters) {
    MonsterHp hp = CalculateMonsterHp(10500);
    EXPECT_EQ(hp.bossHp, 10500);
    EXPECT_EQ(hp.npcHp, 1000);
    Give(OPTION::BOSS_HP_REDUCE, 25);
    Give(OPTION::MONSTER_HP_REDUCE, 100);
    hp = CalculateMonsterHp(10500);
    // The options divide instead of subtracting: 10500 / 1.25 is 8400 and 1000 / 2 is 500. So 100
    // % doesn't leave a monster without hit points.
    EXPECT_EQ(hp.bossHp, 8400);
    EXPECT_EQ(hp.npcHp, 500);
    EXPECT_EQ(hp.goldGiaHp, 1000);
}

TEST_F(StageRulesTest, OptionsLeaveOutMonstersButNeverTheBoss) {
    const Model::r_stage& chapter = *data.r_stage_list.front();
    Give(OPTION::MONSTER_APPEAR_REDUCE, 3.9f);
    // 3.9 counts as 3 of the ten fields. With 30 more nothing would be left, so the count stops at
    // the one for the boss.
    EXPECT_EQ(FieldCount(chapter), 7);
    Give(OPTION::MONSTER_APPEAR_REDUCE, 30);
    EXPECT_EQ(FieldCount(chapter), 1);
}

// ---- kills

struct KillRewardsTest : BattleTest {
    KillRewards rewards;

    /// The gold, the elixir and the coins of both that a kill pays. The default roll brings no luck.
    std::vector<int> Kill(State::PlAYER_TYPE type, int roll = 10000) {
        // Both updates run again before each roll, so that options and buffs given since the last
        // kill count.
        rewards.getGold = 100;
        rewards.GetGoldInfoUpdate();
        rewards.GetElixirInfoUpdate(*data.r_stage_list.front(), 4);
        const auto reward = rewards.Roll(type, roll, roll);
        return {int(reward.gold), int(reward.elixir), reward.goldCoins, reward.elixirCoins};
    }
};

TEST_F(KillRewardsTest, BossesAndGoldMonstersHaveOptionsOfTheirOwn) {
    EXPECT_THAT(Kill(MONSTER), ElementsAre(100, 26, 2, 2));
    Give(OPTION::MONSTER_KILL_GOLD_UP, 50);
    Give(OPTION::MONSTER_KILL_GETGOLD_ENHANCE, 10);
    Give(OPTION::BOSS_KILL_GOLD_UP, 100);
    Give(OPTION::GOLDGIA_KILL_GOLD_UP, 200);
    Give(OPTION::ELIXIR_GET_UP, 100);
    Give(OPTION::BOSS_KILL_ELIXIR_UP, 50);
    Give(OPTION::GOLDGIA_KILL_ELIXIR_UP, 25);
    // Gold is 100 x 1.5 x 1.1 = 165, which a boss doubles and a gold monster triples. Elixir is 26
    // x 2 = 52, then x 1.5 or x 1.25. The coins depend on the kind of monster alone.
    EXPECT_THAT(Kill(MONSTER), ElementsAre(165, 52, 2, 2));
    EXPECT_THAT(Kill(BOSS), ElementsAre(330, 78, 6, 6));
    EXPECT_THAT(Kill(GOLDGIA), ElementsAre(495, 65, 10, 10));
}

TEST_F(KillRewardsTest, LuckPaysTenfoldAndTheGoldBuffFourfold) {
    EXPECT_THAT(Kill(BOSS, 1), ElementsAre(100, 26, 6, 6));
    Give(OPTION::GET_GOLD_10_MULTIPLY, 5);
    // 5 % covers rolls up to 500. Before the option was given, even a roll of 1 brought no luck.
    EXPECT_THAT(Kill(BOSS, 501), ElementsAre(100, 26, 6, 6));
    EXPECT_THAT(Kill(BOSS, 500), ElementsAre(1000, 26, 20, 6));
    // A buff that ends at exactly the server's time still counts.
    data.p_buff->get_gold = data.serverTime->reset_time;
    EXPECT_THAT(Kill(BOSS, 500), ElementsAre(4000, 26, 20, 6));
    data.p_buff->get_gold = {};
    data.p_buff->get_gold_unlimit = 1;
    Give(OPTION::GET_ELIXIR_10_MULTIPLY, 100);
    // Gold and elixir have separate luck: the default roll misses the 5 % for gold but meets the
    // 100 % for elixir. The unlimited buff works without an end time.
    EXPECT_THAT(Kill(BOSS), ElementsAre(400, 260, 6, 20));
}

// ---- gifts and drops

struct DrawsTest : BattleTest {};

TEST_F(DrawsTest, GiftsAreDrawnFromThoseOfTheBattle) {
    data.r_gift_list = {
        New<Model::r_gift_list>({.gift_id = 1, .propability = 100, .gift_type = 3}),
        New<Model::r_gift_list>({.gift_id = 2, .propability = 30, .gift_type = 2, .buff_propability = 10}),
        New<Model::r_gift_list>({.gift_id = 3, .propability = 40, .gift_type = 2, .buff_propability = 90})};
    // Only gifts of type 2 take part, and their chances are laid end to end: 1 to 30, then 31 to
    // 70, with nothing above. The unlimited attack buff switches to the other column, 10 and 90,
    // which leaves no gap.
    const struct {
        int unlimited, roll, gift;
    } cases[] = {{0, 30, 2}, {0, 31, 3}, {0, 70, 3}, {0, 71, 0}, {1, 10, 2}, {1, 11, 3}, {1, 100, 3}};
    for (const auto& each : cases) {
        data.p_buff->attack_up_unlimit = each.unlimited;
        const auto gift = RollGift(each.roll);
        EXPECT_EQ(gift ? gift->gift_id : 0, each.gift) << each.roll;
    }
}

TEST_F(DrawsTest, AKillDropsByTheRateAndThenByTheShares) {
    data.r_drop_rate_list = {New<Model::r_drop_rate>({.drop_type = 2, .drop_rate = 100}),
                             New<Model::r_drop_rate>({.drop_type = 1, .drop_rate = 5})};
    data.r_offline_reward_list = {New<Model::r_offline_reward>({.reward_id = 1, .percentage = 25}),
                                  New<Model::r_offline_reward>({.reward_id = 2, .percentage = 35})};
    // The rate of type 1 decides: 5 lets a luck of 50 through but not 51. The shares then follow
    // each other up to 2500 and 6000, and a roll beyond them drops nothing.
    const struct {
        int luck, which, item;
    } cases[] = {{51, 1, 0}, {50, 2500, 1}, {50, 2501, 2}, {1, 6000, 2}, {1, 6001, 0}};
    for (const auto& each : cases) {
        const auto drop = RollDrop(each.luck, each.which);
        EXPECT_EQ(drop ? drop->reward_id : 0, each.item) << each.luck << " " << each.which;
    }
}

// ---- the offline time

struct OfflineRewardTest : BattleTest {
    OfflineRewardTest() {
        // The shares exceed 100 together, so with both items in the list each drop finds one.
        data.r_offline_reward_list = {
            New<Model::r_offline_reward>({.reward_id = 1, .percentage = 60, .count = 2}),
            New<Model::r_offline_reward>({.reward_id = 2, .percentage = 50, .count = 1})};
        data.r_drop_rate_list = {New<Model::r_drop_rate>({.drop_type = 1, .drop_rate = 100}),
                                 New<Model::r_drop_rate>({.drop_type = 2, .drop_rate = 0})};
    }
};

TEST_F(OfflineRewardTest, PaysAKillEveryTwoSecondsForEightHours) {
    // 121 seconds hold 60 whole kills, and anything above 28,800 seconds pays like eight hours. No
    // items come, as type 2, the offline rate, is 0.
    for (const auto& [seconds, kills] :
         {std::pair(121, 60), {7200, 3600}, {28800, 14400}, {1000000, 14400}}) {
        const auto reward = OfflineReward::Calculate(seconds, 10);
        EXPECT_EQ(reward.kills, kills);
        EXPECT_EQ(reward.gold, 10 * kills);
        EXPECT_EQ(reward.elixir, 26 * kills); // 20 x 1.3
        EXPECT_TRUE(reward.items.empty());
    }
}

TEST_F(OfflineRewardTest, GoldMonstersAndLuckTakeTheirShares) {
    Give(OPTION::GOLDGIA_APPEAR_UP, 10);
    Give(OPTION::GOLDGIA_KILL_GOLD_UP, 20);
    Give(OPTION::GOLDGIA_KILL_ELIXIR_UP, 100);
    data.p_buff->get_gold_unlimit = 1;
    auto reward = OfflineReward::Calculate(200, 50);
    // 200 seconds are 100 kills, ten of them gold monsters. Ordinary ones pay 50 x 4, gold
    // monsters 50 x 1.2.
    EXPECT_EQ(reward.gold, 90 * 200 + 10 * 60); // the buff is for ordinary monsters
    EXPECT_EQ(reward.elixir, 90 * 26 + 10 * 52);

    Give(OPTION::GET_GOLD_10_MULTIPLY, 10);
    reward = OfflineReward::Calculate(200, 50);
    // Luck is paid as a share, not rolled: 9 of 90 and 1 of 10 kills pay tenfold, which adds nine
    // more payments for each.
    EXPECT_EQ(reward.gold, (90 + 9 * 9) * 200 + (10 + 9) * 60);

    Give(OPTION::GOLDGIA_APPEAR_UP, 500);
    Give(OPTION::GET_GOLD_10_MULTIPLY, 500);
    // Both chances stop at 100 %, so all 100 kills are gold monsters that pay 60 tenfold.
    EXPECT_EQ(OfflineReward::Calculate(200, 50).gold, 10 * 100 * 60);
}

TEST_F(OfflineRewardTest, TheSecondGoldOptionRaisesTheFirst) {
    Give(OPTION::MONSTER_KILL_GOLD_UP, 50);
    Give(OPTION::MONSTER_KILL_GETGOLD_ENHANCE, 100);
    // One kill: the 50 % is itself doubled to 100 %, giving 2000. Multiplying both, as KillRewards
    // does, would give 3000.
    EXPECT_EQ(OfflineReward::Calculate(2, 1000).gold, 2000);
}

TEST_F(OfflineRewardTest, DropsAreListedOnceEach) {
    data.r_drop_rate_list.back()->drop_rate = 100;
    const auto reward = OfflineReward::Calculate(28800, 0);
    ASSERT_EQ(reward.items.size(), 2u);
    int drops = 0;
    // Item 1 comes in twos, so its count is halved to get back to the number of drops.
    for (const auto& item : reward.items) drops += int(item->item_count) / (item->item_id == 1 ? 2 : 1);
    EXPECT_EQ(drops, 14400);

    data.r_offline_reward_list.pop_back();
    const auto some = OfflineReward::Calculate(28800, 0).items;
    ASSERT_EQ(some.size(), 1u);
    // Without the second item 40 % of the drops find nothing. Over 14,400 rolls the share strays
    // by about 0.004, so 0.03 leaves ample room for chance.
    EXPECT_NEAR(double(some[0]->item_count) / 2 / 14400, 0.6, 0.03);
}
