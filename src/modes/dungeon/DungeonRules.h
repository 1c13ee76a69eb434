#pragma once

#include "modes/shared/FightRewards.h"

/// The kills of one run.
struct GolemKills {
    int golems = 0;
    int crystalGolems = 0;
    int All() const { return golems + crystalGolems; }
};

/// The player's best run in a level; none if no golem has been killed there yet.
std::shared_ptr<Model::p_dungeon> DungeonRecord(const Model::r_dungeon& level);
inline GolemKills KillsOf(const Model::p_dungeon& record) {
    return {record.max_monster_kill, record.max_boss_kill};
}

bool IsDungeonLocked(const Model::r_dungeon& level);
/// How many seconds a run lasts, and the chance of a crystal golem in percent, both with what the player's
/// options add.
int DungeonSeconds(const Model::r_dungeon& level);
float CrystalGolemChance(const Model::r_dungeon& level);

/// The first two rewards are paid for each golem and twice for a crystal one, the third for ten kills of
/// either kind.
Rewards DungeonRates(const Model::r_dungeon& level);
/// What this many runs with these kills pay.
Rewards DungeonRewards(const Model::r_dungeon& level, GolemKills kills, int runs = 1);
/// The rewards that a screen shows: the third one only if it was earned.
Rewards ShownRewards(Rewards rewards);

/// Counts runs for the mission that asks for them, including those of a sweep.
void CountDungeonRuns(int runs);
