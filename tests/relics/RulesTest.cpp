#include "core/state/DataManager.h"
#include "engine/UiTest.h"
#include "gear/ancient/AncientRules.h"
#include "gear/artifact/ArtifactRules.h"
#include "gear/jewel/JewelRules.h"

#include <gmock/gmock.h>

using State::OPTION;

struct RelicRulesTest : UiTest {
    static constexpr long one = 1'000'000;
    static constexpr int artifact = 7, set = 100;
    Model::r_option percent, whole;

    template <class T> static T& Add(Model::List<T>& list) {
        return *list.emplace_back(std::make_shared<T>());
    }

    RelicRulesTest() {
        percent.option_id = OPTION::ATTACK_UP;
        percent.option_value = 1;
        whole.option_id = OPTION::MOVE_SPEED_UP;
        whole.option_value = 0;
        Add(Data().r_option_list) = percent;
    }

    static void AddStep(int maxLevel, float growth, float bonus = 0, int highElixir = 1) {
        const int upgrade = int(Data().r_artifact_list.size());
        Model::r_artifact& step = Add(Data().r_artifact_list);
        step.artifact_id = artifact;
        step.upgrade = upgrade;
        step.glowth_max_level = maxLevel;
        step.hold_effect_glowth = growth;
        step.upgrade_effect_value = bonus;
        step.cost_1 = 100;
        step.cost_1_glowth = 1.5f;
        step.cost_2 = highElixir;
    }
    static Model::p_artifact Artifact(int upgrade, int level) {
        Model::p_artifact own;
        own.artifact_id = artifact;
        own.artifact_upgrade = upgrade;
        own.artifact_level = level;
        return own;
    }
    static Model::p_ancient_equip Piece(int level, int copies = 0) {
        Model::p_ancient_equip own;
        own.ancient_equip_set_id = set;
        own.enhance_lv = level;
        own.amount = copies;
        return own;
    }
};

TEST_F(RelicRulesTest, AJewelGrowsByStepsOrByAFactorThatAlwaysAddsSomething) {
    const struct {
        int type;
        float growth;
        int level;
        long value;
    } cases[] = {{1, 2, 1, 5 * one}, {1, 2, 4, 11 * one}, {0, 2, 4, 40 * one}, {0, 1, 4, 5 * one + 3}};
    for (const auto& each : cases) {
        Model::r_treasure jewel;
        jewel.hold_effect_value = 5;
        jewel.hold_effect_type = each.type;
        jewel.hold_effect_glowth = each.growth;
        EXPECT_EQ(JewelValue(jewel, each.level), each.value);
    }
}

TEST_F(RelicRulesTest, EachLevelOfAnArtifactCountsByTheLowestStepThatHoldsIt) {
    AddStep(100, 1, 10);
    AddStep(150, 2, 50);
    EXPECT_EQ(ArtifactValue(Artifact(1, 120)), 200 * one);
    EXPECT_EQ(ArtifactValue(Artifact(1, 30)), 90 * one);
    EXPECT_EQ(ArtifactValue(Artifact(0, 120)), 110 * one) << "steps that aren't reached add nothing";
    EXPECT_EQ(ArtifactValue(Artifact(1, 0)), 60 * one);
}

TEST_F(RelicRulesTest, AnArtifactsOfferIsWhatTheBalanceCoversOfTheBatchAndOneLevelAtLeast) {
    AddStep(100, 1.5f, 0, 5);
    AddStep(150, 2, 0, 8);
    const struct {
        int level;
        LevelUpType type;
        int batch, balance, levels, price;
    } cases[] = {
        {1, WithElixir, 1, 1000, 1, 225},    {1, WithElixir, 10, 1000, 2, 562},
        {1, WithElixir, 10, 0, 1, 225},      {97, WithHighElixir, 10, 1000, 10, 71},
        {97, WithHighElixir, 10, 30, 4, 23}, {148, WithHighElixir, 100, 1000, 2, 16},
    };
    for (const auto& each : cases) {
        const LevelOffer offer = ArtifactOffer(Artifact(1, each.level), each.type, each.batch, each.balance);
        EXPECT_EQ(offer.levels, each.levels) << each.price;
        EXPECT_EQ(offer.price, each.price);
    }
    EXPECT_EQ(ArtifactGain(Artifact(1, 95), 10), 17.5f);
    EXPECT_EQ(ArtifactGain(Artifact(1, 100), 1), 2);
}

TEST_F(RelicRulesTest, EachScreenWritesItsNumbersInItsOwnWay) {
    const std::pair<std::string, const char*> texts[] = {
        {JewelValueText(percent, 7'250'000), "7.250%"},
        {JewelValueText(whole, 7'250'000), "7"},
        {JewelValueText(percent, 12'340 * one), "12.34a%"},
        {JewelGainText(percent, 2'500'000, 37), "+2.5%(37)"},
        {ArtifactValueText(percent, 200 * one), "200.000%"},
        {ArtifactValueText(whole, 7'250'000), "7.25"},
        {ArtifactValueText(whole, 12'340 * one), "12.34a"},
        {ArtifactGainText(whole, 17.5f), "17.5"},
        {ArtifactGainText(whole, 0.5f), "0.500"},
        {ArtifactGainText(percent, 17.5f), "17.500%"},
        {AdvanceBonusText(percent, 12.5f), "12.50%"},
        {AdvanceBonusText(whole, 12.5f), "12"},
    };
    for (const auto& [text, expected] : texts) EXPECT_EQ(text, expected);
}

TEST_F(RelicRulesTest, ASetGivesAnEffectForEveryTwoPiecesByTheMeanOfItsBestLevels) {
    Model::r_ancient_equip_set& row = Add(Data().r_ancient_equip_set_list);
    row.ancient_equip_set_id = set;
    row.set_effect1 = row.set_effect2 = row.set_effect3 = OPTION::ATTACK_UP;
    row.set_effect1_glowth = 1;
    row.set_effect2_glowth = 10;
    row.set_effect3_glowth = 100;
    Model::r_ancient_power& power = Add(Data().r_ancient_power_list);
    power.set_effect1_need_level = power.set_effect2_need_level = power.set_effect3_need_level =
        power.set_effect4_need_level = power.set_effect5_need_level = 1;

    const struct {
        int level; // of one more piece
        std::vector<BigInteger> values;
    } steps[] = {{4, {}}, {3, {3}}, {9, {6}}, {7, {8, 50}}, {1, {8, 50}}, {1, {8, 50, 400}}};
    for (const auto& step : steps) {
        Add(Data().p_ancient_equip_list) = Piece(step.level);
        AncientOptionCal();
        std::vector<BigInteger> values;
        for (const auto& option : Data().p_ancient_equip_set_option_list)
            values.push_back(option->valueList / one);
        EXPECT_EQ(values, step.values) << Data().p_ancient_equip_list.size() << " pieces";
    }
    EXPECT_TRUE(Data().p_ancient_power_option_list.empty());
}

TEST_F(RelicRulesTest, AnAncientPiecesOfferIsLimitedByCopiesBalanceAndHighestLevel) {
    Model::r_ancient_equip piece;
    piece.upgrade_count = 2;
    piece.upgrade_max = 6;
    piece.cost_1 = 100;
    piece.cost_glowth = 1.5f;
    const struct {
        int level, copies;
        LevelUpType type;
        int balance, levels, price;
    } cases[] = {
        {1, 99, WithElixir, 250, 2, 250},  {5, 99, WithElixir, 10, 1, 505},  {1, 7, WithElixir, 9999, 3, 475},
        {4, 99, WithElixir, 9999, 2, 842}, {1, 0, WithElixir, 9999, 1, 100}, {1, 7, WithHighElixir, 99, 3, 3},
        {4, 99, WithHighElixir, 99, 2, 2}, {1, 99, WithHighElixir, 4, 4, 4}, {1, 99, WithHighElixir, 0, 1, 1},
    };
    for (const auto& each : cases) {
        const LevelOffer offer =
            AncientOffer(piece, Piece(each.level, each.copies), each.type, 10, each.balance);
        EXPECT_EQ(offer.levels, each.levels) << each.price;
        EXPECT_EQ(offer.price, each.price);
    }
}
