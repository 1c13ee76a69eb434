/*
 * Derives from a level's row, the player's options and a number of kills what the dungeon screens
 * show and pay. Rewards pass through three steps: the rates of the level, their product with kills
 * and runs, and the shortened list for display. The steps rely on the order of the three rewards.
 */
#include "modes/dungeon/DungeonRules.h"

#include "battle/OptionRules.h"
#include "core/Lookup.h"
#include "core/model/RuleIds.h"
#include "core/state/DataManager.h"
#include "net/DataUpdateManager.h"

using State::OPTION;

std::shared_ptr<Model::p_dungeon> DungeonRecord(const Model::r_dungeon& level) {
    return FindFirst(Data().p_dungeon_list, [&](const auto& each) {
        // A record without kills is treated as none, so callers can test the pointer alone to see
        // whether a sweep is possible.
        return each.dungeon_id == level.dungeon_id && KillsOf(each).All() > 0;
    });
}

bool IsDungeonLocked(const Model::r_dungeon& level) {
    return Data().p_info->last_chapter_id < level.need_chapter_id;
}

int DungeonSeconds(const Model::r_dungeon& level) {
    return level.battle_time + PointsOf(OPTION::GOLEM_DUNGEON_TIME_UP);
}

float CrystalGolemChance(const Model::r_dungeon& level) {
    // The option is added to the chance, not multiplied with it: 5 and an option of 2 give 7.
    return float(level.boss_appear_probability) + PercentOf(OPTION::CRISTALGOLEM_APPEAR_UP);
}

Rewards DungeonRates(const Model::r_dungeon& level) {
    return {{level.get_reward_1, Raised(level.get_reward_1_count, OPTION::GOLEM_KILL_SOULSTONE_UP)},
            {level.get_reward_2, level.get_reward_2_count},
            {level.get_reward_3, Raised(level.get_reward_3_count, OPTION::GOLEM_ESSENCE_GET_UP)}};
}

Rewards DungeonRewards(const Model::r_dungeon& level, GolemKills kills, int runs) {
    const int weighted = kills.golems + 2 * kills.crystalGolems;
    // With 42 golems and 3 crystal ones the factors are 48, 48 and 4. The division drops the rest
    // for each run, before the runs are multiplied: two such runs pay the third reward 8 times,
    // not 9.
    const std::array factors{weighted, weighted, kills.All() / 10}; // one for each rate
    Rewards rewards = DungeonRates(level);
    // The factor becomes a BigInteger before it meets the runs, so this product cannot overflow an
    // int.
    for (size_t i = 0; i < rewards.size(); ++i) rewards[i].item_count *= BigInteger(factors.at(i)) * runs;
    return rewards;
}

Rewards ShownRewards(Rewards rewards) {
    // The third reward is the last one, and it is zero below ten kills. The list must not be
    // empty.
    if (rewards.back().item_count == 0) rewards.pop_back();
    return rewards;
}

void CountDungeonRuns(int runs) { DataUpdateManager::Ins().MissionCheckPlus(Mission::DailyDungeons, runs); }
