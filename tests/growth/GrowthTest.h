#pragma once

#include "battle/BattleUnit.h"
#include "core/model/ItemIds.h"
#include "main_scene/MainSceneTest.h"

/// A new player, after the battle has posted the hero's stats.
struct GrowthTest : MainSceneTest {
    std::shared_ptr<Model::battle_unit> hero = std::make_shared<Model::battle_unit>();

    GrowthTest() {
        data.AllOption();
        Post(ORVAN_INFO_UPDATE, {hero});
    }

    BigInteger Gold() { return data.GetMarkItemAmount(Item::Gold); }
    void SetGold(const BigInteger& gold) {
        data.item_list.Find(Item::Gold)->amountList = gold;
        Post(GET_GOLD);
    }
    /// Raises one of the player's stats by this many points or per cent.
    void Give(State::OPTION option, int value) {
        data.p_unit_option_list.push_back(
            std::make_shared<Model::p_option>(option, 1'000'000L * value, 0, 0));
        data.AllOption();
        Post(ORVAN_INFO_UPDATE_OPTION, {hero, option});
    }
};
