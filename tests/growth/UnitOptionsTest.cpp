#include "growth/unit/UnitOptions.h"

#include "core/state/DataManager.h"
#include "engine/World.h"

#include <gmock/gmock.h>

using State::OPTION;

/// One unit with every kind of effect. Values are per cent, in millionths.
struct UnitOptionsTest : testing::Test {
    DataManager& data = Data();
    std::shared_ptr<Model::p_unit> owned = std::make_shared<Model::p_unit>(
        Model::p_unit{.unit_id = 111001, .enhance_lv = 1, .link = 0, .is_join = 0});

    UnitOptionsTest() {
        for (State::OPTION id : {OPTION::ATTACK_UP, OPTION::CRITICAL_UP, OPTION::HP_UP})
            data.r_option_list.push_back(std::make_shared<Model::r_option>(
                Model::r_option{.option_id = id, .option_value = 1, .option_battle = 2}));
        Model::r_unit unit{.unit_id = 111001};
        unit.get_effect = {OPTION::ATTACK_UP, OPTION::CRITICAL_UP, OPTION::HP_UP, OPTION::NONE};
        unit.get_effect_value = {5, 1, 10, 0};
        unit.get_effect_glowth = {0.5f, 0.1f, 1, 0};
        unit.get_effect_exceed = {0, 0, 1, 0};
        unit.join_effect = {OPTION::NONE, OPTION::ATTACK_UP};
        unit.join_effect_value = {0, 2};
        unit.join_effect_glowth = {0, 1};
        unit.join_effect_glowth_type = {0, 1};
        data.r_unit_list.push_back(std::make_shared<Model::r_unit>(unit));
        data.r_unit_list.push_back(std::make_shared<Model::r_unit>(Model::r_unit{.unit_id = 111002}));
        data.p_unit_list.Set(111001, owned);
    }
    ~UnitOptionsTest() override { World::Reset(); }

    std::vector<std::pair<int, int>> Options() {
        UnitOptionCal();
        std::vector<std::pair<int, int>> options;
        for (const auto& option : data.p_unit_option_list)
            options.emplace_back(option->option_id, int(option->valueList));
        return options;
    }
};

TEST_F(UnitOptionsTest, GrowWithTheLevelByTheirKind) {
    using Rows = std::vector<std::pair<int, int>>;
    constexpr int m = 1'000'000;
    const struct {
        int level, link, join;
        Rows rows;
    } cases[] = {
        {1, 0, 0, {{OPTION::ATTACK_UP, 5 * m}, {OPTION::CRITICAL_UP, 1 * m}}},
        {100, 0, 0, {{OPTION::ATTACK_UP, 54 * m + m / 2}, {OPTION::CRITICAL_UP, 10 * m + 9 * m / 10}}},
        {100,
         1,
         0,
         {{OPTION::ATTACK_UP, 54 * m + m / 2},
          {OPTION::CRITICAL_UP, 10 * m + 9 * m / 10},
          {OPTION::HP_UP, 10 * m}}},
        {150,
         1,
         0,
         {{OPTION::ATTACK_UP, 79 * m + m / 2},
          {OPTION::CRITICAL_UP, 10 * m + 9 * m / 10},
          {OPTION::HP_UP, 60 * m}}},
        // A factor of 1 still adds a millionth per level.
        {11,
         0,
         1,
         {{OPTION::ATTACK_UP, 10 * m}, {OPTION::CRITICAL_UP, 2 * m}, {OPTION::ATTACK_UP, 2 * m + 10}}},
        {11, 0, 2, {{OPTION::ATTACK_UP, 10 * m}, {OPTION::CRITICAL_UP, 2 * m}}},
    };
    for (const auto& each : cases) {
        owned->enhance_lv = each.level;
        owned->link = each.link;
        owned->is_join = each.join;
        EXPECT_EQ(Options(), each.rows) << "level " << each.level << " join " << each.join;
    }
    EXPECT_EQ(data.p_unit_option_list.front()->option_battle, 2);
}

TEST_F(UnitOptionsTest, AnUnknownStatIsLeftOut) {
    data.r_option_list.erase(data.r_option_list.begin());
    EXPECT_THAT(Options(), testing::ElementsAre(std::pair(int(OPTION::CRITICAL_UP), 1'000'000)));
    data.p_unit_list.clear();
    EXPECT_TRUE(Options().empty());
}
