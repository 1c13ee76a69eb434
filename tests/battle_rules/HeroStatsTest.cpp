/*
 * Checks the step from the player's records and options to the hero's battle figures. A test
 * changes the shared data, calls Calculate, and reads the results from `hero`; the temporary
 * effects passed in choose the mode, the anima rise, fever or paralysis. The expected values fix
 * the order of the factors and the places where fractions are cut, so reordering the calculation
 * shows up here.
 */
#include "BattleTest.h"

#include "battle/HeroStats.h"
#include "core/state/HeroGrowth.h"

using State::OPTION;

struct HeroStatsTest : BattleTest {
    Model::battle_unit hero;

    // Returns the fixture's own `hero`, so a later call overwrites what an earlier result refers
    // to.
    const Model::battle_unit& Calculate(TemporaryEffects effects = {}) {
        CalculateHeroStats(hero, effects);
        return hero;
    }
    void SetSteps(int enhance, int evolution) {
        data.p_orvan->orvan_enhance = enhance;
        data.p_orvan->orvan_evolution = evolution;
    }
};

TEST_F(HeroStatsTest, WithoutOptionsTheServersNumbersHold) {
    Calculate();
    EXPECT_EQ(hero.attack, 1000);
    EXPECT_EQ(hero.cri_attack, 2000);
    EXPECT_EQ(hero.fullBlowDamage, 2000);
    EXPECT_EQ(hero.fullBlowDamageDouble, 4000);
    EXPECT_EQ(hero.maxhp, 5000);
    EXPECT_EQ(hero.battle_attackSpeed, 1);
    EXPECT_EQ(hero.moveSpeed, 1200);
}

// The fractions are dropped after each factor, not at the end: carried through, they would make
// the attack 8618 instead of 8614. Options of one stage add up first, as 10 and 5.5 % do.
TEST_F(HeroStatsTest, EachStepOfTheWayTruncates) {
    data.r_orvan_stat->attack = 1003;
    SetSteps(2, 1);
    Give(OPTION::ATTACK_UP, 10);
    Give(OPTION::ADD_ATTACK_UP, 5.5f);
    Give(OPTION::ADD_ATTACK_ENHANCE, 7);
    Give(OPTION::FINAL_ATTACK_UP, 3);
    Give(OPTION::CRITICAL_DAMAGE_UP, 50.9f);
    Give(OPTION::CRITICAL_DAMAGE_ENHANCE, 9);
    Give(OPTION::FINAL_CRITICAL_DAMAGE_UP, 11);
    Give(OPTION::BLOW_DAMAGE_UP, 33);
    Give(OPTION::BLOW_DAMAGE_ENHANCE, 1);
    Give(OPTION::HP_UP, 12.5f);
    Calculate();
    // 1003 x 1.5^2 = 2256, x 3 = 6768, + 15.5 % = 7817, + 7 % = 8364, + 3 % = 8614
    EXPECT_EQ(hero.attack, 8614);
    // The option's 50.9 counts as 50 whole points on top of the hero's 100.
    EXPECT_EQ(hero.criticalDamage, 150);
    // x 2.5 = 21535, + 9 % = 23473, + 11 % = 26055
    EXPECT_EQ(hero.cri_attack, 26055);
    // + 33 % = 34653, + 1 % = 34999
    EXPECT_EQ(hero.fullBlowDamage, 34999);
    EXPECT_EQ(hero.fullBlowDamageDouble, 69998);
    EXPECT_EQ(hero.maxhp, 5625);
}

TEST_F(HeroStatsTest, SomeOptionsCountOnlyDuringTheAnimaRise) {
    Give(OPTION::ADD_ATTACK, 50);
    Give(OPTION::ANIMARISE_CRITICAL_DAMAGE_UP, 100);
    Give(OPTION::ANIMARISE_BLOW_DAMAGE_UP, 100);
    Give(OPTION::ANIMARISE_ATTACK_SPEED_UP, 800);
    Give(OPTION::ANIMARISE_MOVE_SPEED_UP, 300);
    EXPECT_EQ(Calculate().attack, 1000);
    EXPECT_EQ(hero.cri_attack, 2000);
    // 1000 x 1.5 is 1500. The critical bonus grows to 100 + 100, so x 3 gives 4500, and the blow
    // option doubles that to 9000.
    Calculate({.isAnimaRise = true});
    EXPECT_EQ(hero.attack, 1500);
    EXPECT_EQ(hero.cri_attack, 4500);
    EXPECT_EQ(hero.fullBlowDamage, 9000);
    EXPECT_EQ(hero.moveSpeed, 1500);
    EXPECT_FLOAT_EQ(hero.battle_attackSpeed, 1.66f);
}

TEST_F(HeroStatsTest, ChancesEndAtAHundredPercent) {
    Give(OPTION::CRITICAL_UP, 60);
    Give(OPTION::BLOW_UP, 250);
    // Unlike the two capped chances, this one shows that hundredths and thousandths of a percent
    // survive the conversion in Give.
    Give(OPTION::BLOW_DAMAGE_DOUBLE, 12.345f);
    data.p_orvan->critical_rate = 50;
    Calculate();
    EXPECT_EQ(hero.critical, 100);
    EXPECT_EQ(hero.fullBlow, 100);
    EXPECT_FLOAT_EQ(hero.fullBlowDouble, 12.345f);
}

TEST_F(HeroStatsTest, AttackSpeedFollowsALogarithm) {
    // Doubling 800 adds 0.66 and halving it takes 0.66 away. Fever 50 halves the result, 1.66 to
    // 0.83. The speed never drops below 0.1, which also covers -5, a number without a logarithm.
    const struct {
        int attackSpeed, fever;
        float speed;
    } cases[] = {{800, 0, 1},       {1600, 0, 1.66f}, {400, 0, 0.34f},
                 {1600, 50, 0.83f}, {200, 0, 0.1f},   {-5, 0, 0.1f}};
    for (const auto& each : cases) {
        data.p_orvan->attack_speed = each.attackSpeed;
        EXPECT_FLOAT_EQ(Calculate({.fever = each.fever}).battle_attackSpeed, each.speed) << each.attackSpeed;
    }
}

TEST_F(HeroStatsTest, TellsTheAttackAfterTheNextStep) {
    // The next step is an enhancement of x 1.5, except at 20 with one evolution, where the
    // evolution of x 3 comes first.
    const struct {
        int enhance, evolution;
        double factor; // of the attack
    } cases[] = {{0, 0, 1.5}, {19, 1, 1.5}, {20, 1, 3}, {99, 10, 1.5}};
    for (const auto& each : cases) {
        SetSteps(each.enhance, each.evolution);
        Calculate();
        EXPECT_NEAR(double(hero.nextAttack) / double(hero.attack), each.factor, 0.001) << each.enhance;
    }
    // Still the forecast from step 99, which is the attack at step 100. There the last step is
    // taken, so the forecast must equal the attack itself.
    const BigInteger before = hero.nextAttack;
    SetSteps(100, 10);
    EXPECT_EQ(Calculate().nextAttack, before);
}

TEST_F(HeroStatsTest, TheGuildRaidMeasuresByItsBoss) {
    data.p_guild_raid_boss = New<Model::p_guild_raid_boss>({.number = 3, .defense = 10});
    data.r_guild_raid_boss_list = {
        New<Model::r_guild_raid_boss>({.raid_boss_id = 181221, .number = 3, .hp = 2.9f}),
        New<Model::r_guild_raid_boss>({.raid_boss_id = 181221, .number = 2, .hp = 1})};
    data.r_orvan_stat->hp = 1500;
    Give(OPTION::GUILDRADE_FAINAL_CRI_ATTACK_UP, 50);
    Give(OPTION::EXPEDITION_FINAL_CRITICAL_DAMAGE_UP, 100);
    Calculate({.mode = Mode::GuildRaid});
    // The first 999 points are divided once and the rest twice. The divisor is the whole part of
    // the boss's 2.9.
    EXPECT_EQ(hero.maxhp, 499 + 125); // 999 / 2, 501 / 2 / 2
    EXPECT_EQ(hero.attack, 99);       // 999 / 10, 1 / 10 / 10
    // The guild raid option lifts 2000 to 3000 before the division: 999 / 10 is 99 and 2001 / 10 /
    // 10 is 20. The expedition's option stays out.
    EXPECT_EQ(hero.cri_attack, 99 + 20);
    Calculate({.mode = Mode::GuildRaid, .paralysis = 50});
    EXPECT_EQ(hero.attack, 49);
    EXPECT_EQ(hero.maxhp, 624);
    // The row of number 3 still applies; the other row, with its 1, would leave all 1500.
    data.p_guild_raid_boss->number = 4; // beyond the table's end
    EXPECT_EQ(Calculate({.mode = Mode::GuildRaid}).maxhp, 624);

    // The whole part is now 0, which must mean no reduction instead of a division by zero.
    data.r_guild_raid_boss_list.front()->hp = 0.5f;
    EXPECT_EQ(Calculate({.mode = Mode::GuildRaid}).maxhp, 1500);
    EXPECT_EQ(Calculate({.mode = Mode::Expedition}).cri_attack, 4000);
}

TEST_F(HeroStatsTest, LevelsOfAllSourcesAddUpOneByOne) {
    Give(OPTION::ORVAN_LEVEL_UP, 2.9f);
    Give(OPTION::ORVAN_LEVEL_UP, 3.9f);
    // 1 + 2 + 3, as each source is cut to whole levels. Adding 2.9 and 3.9 first would give 7.
    EXPECT_EQ(LevelWithOptions(), 6);
}
