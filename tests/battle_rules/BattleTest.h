/*
 * Sets up the shared game data as a plain player for the rule tests, whose expected numbers rest
 * on the figures chosen here. Tests then change single records directly or add options through
 * Give. Google Test builds a new fixture for each test, and the destructor resets the world after
 * it.
 */
#pragma once

#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/Preferences.h"
#include "engine/World.h"

#include <gmock/gmock.h>

/// A player in the first chapter, with nothing that would raise any number.
struct BattleTest : testing::Test {
    DataManager& data = Data();

    BattleTest() {
        Preferences::DeleteAll();
        // Neutral figures: attack speed 800 counts as 1, critical damage 100 doubles a hit, and
        // move speed 1200 walks a stretch in one second.
        data.p_orvan = New<Model::p_orvan>(
            {.orvan_level = 1, .attack_speed = 800, .critical_damage = 100, .move_speed = 1200});
        data.r_orvan_stat = New<Model::r_orvan_stat>({.attack = 1000, .hp = 5000});
        data.r_orvan_enhance = New<Model::r_orvan_enhance>({.add_attack_rate = 1.5f});
        data.r_orvan_evolution = New<Model::r_orvan_evolution>({.add_attack_rate = 3});
        data.p_buff = New<Model::p_buff>({.player_uid = 7});
        data.serverTime = New<Model::p_reset>({.reset_time = DateTime(2024, 5, 1)});
        data.p_stage =
            New<Model::p_stage>({.continent_id = 310101, .chapter = 1, .cur_stage = 1, .boss_kill = 1});
        data.r_stage_list = {New<Model::r_stage>(
            {.continent_id = 310101, .chapter = 1, .stage = 10, .field = 10, .get_soulstone = 20})};
    }
    ~BattleTest() override { World::Reset(); }

    template <class Record> static std::shared_ptr<Record> New(Record record) {
        return std::make_shared<Record>(std::move(record));
    }
    /// Gives the player some percent, or points, of a stat.
    void Give(State::OPTION option, float value) {
        // Each call appends an entry, so giving the same option twice adds up. AllOption has to
        // follow every change of the list.
        data.p_unit_option_list.push_back(std::make_shared<Model::p_option>(
            option, Num::OptionValueConversionBigInt_Multiply(value), 0, 0));
        data.AllOption();
    }
    void TakeAll() {
        data.p_unit_option_list.clear();
        data.AllOption();
    }
};
