#include "growth/orvan/EnhanceRules.h"
#include "growth/skill/SkillRules.h"

#include <gtest/gtest.h>

static BigInteger Power(int base, int exponent) { return exponent ? Power(base, exponent - 1) * base : 1; }

TEST(EnhanceRulesTest, PricesGrowByTheFactorOfEachSection) {
    const Model::r_orvan_enhance enhance{.cost = 1, .ev_section = {30, 60, 100}, .glowth = {2, 3, 5}};
    const struct {
        BigInteger price;
        int twos, threes, fives;
    } cases[] = {
        {EnhanceSoulStones(enhance, 0), 0, 0, 0},     {EnhanceSoulStones(enhance, 9), 9, 0, 0},
        {EnhanceSoulStones(enhance, 10), 11, 0, 0},   {EnhanceSoulStones(enhance, 28), 30, 0, 0},
        {EnhanceSoulStones(enhance, 29), 32, 0, 0},   {EnhanceSoulStones(enhance, 30), 32, 1, 0},
        {EnhanceSoulStones(enhance, 40), 32, 12, 0},  {EnhanceSoulStones(enhance, 59), 32, 33, 0},
        {EnhanceSoulStones(enhance, 99), 32, 33, 44}, {EvolutionSoulStones(enhance, 0), 10, 0, 0},
        {EvolutionSoulStones(enhance, 2), 29, 3, 0},  {EvolutionSoulStones(enhance, 8), 29, 30, 39},
    };
    for (const auto& each : cases)
        EXPECT_EQ(each.price, Power(2, each.twos) * Power(3, each.threes) * Power(5, each.fives))
            << "case " << &each - cases;

    const Model::r_orvan_evolution evolution{.cost = 7, .ev_section = {5, 9}, .glowth = {2, 3}};
    EXPECT_EQ(EvolutionEssence(evolution, 0), 7);
    EXPECT_EQ(EvolutionEssence(evolution, 4), 7 * 16);
    EXPECT_EQ(EvolutionEssence(evolution, 8), 7 * 16 * 81);
}

TEST(SkillRulesTest, AnOfferIsAsManyLevelsAsTheBalancePaysFor) {
    const struct {
        const char* what;
        float cost;
        int mark, level, discount, balance, batch;
        int levels, price;
    } cases[] = {
        {"learning", 100, 0, 0, 0, 100, 1, 1, 100},
        {"learning and two more", 100, 0, 0, 0, 475, 10, 3, 100 + 150 + 225},
        {"the second doesn't fit", 100, 0, 1, 0, 200, 10, 1, 150},
        {"none fits", 100, 0, 2, 0, 224, 10, 1, 225},
        {"the batch ends it", 100, 0, 1, 0, 9999, 2, 2, 150 + 225},
        {"learning is lowered once, a step twice", 1000, 0, 0, 25, 9999, 2, 2, 800 + 960},
        {"so is a later step", 1000, 0, 2, 25, 1440, 1, 1, 1440},
        {"fractions are dropped", 2.5f, 0, 0, 0, 0, 1, 1, 2},
        {"thousands", 1.5f, 2, 0, 0, 0, 1, 1, 1'500'000},
    };
    for (const auto& each : cases) {
        SkillPrices prices;
        const Model::r_orvan_skill skill{.cost = each.cost, .cost_mark = each.mark, .cost_glowth = 1.5f};
        prices.Set(skill, each.level, Num::Percent(90'000'000)); // must have no effect after the next Set
        prices.Best(9999, 3);
        prices.Set(skill, each.level, Num::Percent(each.discount * 1'000'000));
        const auto offer = prices.Best(each.balance, each.batch);
        EXPECT_EQ(offer.levels, each.levels) << each.what;
        EXPECT_EQ(offer.price, each.price) << each.what;
    }
}

TEST(SkillRulesTest, OfTwoConditionsTheLevelDecides) {
    const Model::r_orvan_skill both{.need_level = 20, .need_enhance = 5}, enhance{.need_enhance = 5};
    EXPECT_TRUE(IsSkillOpen(both, {.orvan_level = 20}));
    EXPECT_FALSE(IsSkillOpen(both, {.orvan_level = 19, .orvan_enhance = 5}));
    EXPECT_TRUE(IsSkillOpen(enhance, {.orvan_enhance = 5}));
    EXPECT_FALSE(IsSkillOpen(enhance, {.orvan_level = 99, .orvan_enhance = 4}));
}
