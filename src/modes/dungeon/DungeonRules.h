#pragma once

#include "modes/fights/Rewards.h"

/// Of one run.
struct GolemKills {
    int golems = 0;
    int crystalGolems = 0;
    int All() const { return golems + crystalGolems; }
};

/// The player's best; none for a level in which nothing has fallen yet.
std::shared_ptr<Model::p_dungeon> DungeonRecord(const Model::r_dungeon& level);
inline GolemKills KillsOf(const Model::p_dungeon& record) {
    return {record.max_monster_kill, record.max_boss_kill};
}

bool IsDungeonLocked(const Model::r_dungeon& level);
/// With what the player's options add: the seconds of a run, and the chance of a crystal golem in percent.
int DungeonSeconds(const Model::r_dungeon& level);
float CrystalGolemChance(const Model::r_dungeon& level);

/// The first two rewards are paid for each golem and twice for a crystal one, the third for ten kills of
/// either kind.
Rewards DungeonRates(const Model::r_dungeon& level);
/// What so many runs with these kills pay.
Rewards DungeonRewards(const Model::r_dungeon& level, GolemKills kills, int runs = 1);
/// The third one shows only when it was earned.
Rewards ShownRewards(Rewards rewards);

/// For the mission that asks for them; a sweep's runs count too.
void CountDungeonRuns(int runs);
