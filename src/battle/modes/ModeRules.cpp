/*
 * Turns rows of the game's data into figures for the battle modes: the hit points and order of
 * expedition bosses, and the rolled rewards of a duel.
 */
#include "battle/modes/ModeRules.h"

#include "battle/OptionRules.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "engine/Random.h"

BigInteger ExpeditionHp(const Model::r_expedition& stage) {
    const Num::Percent less(Common::OptionValueSum(State::OPTION::EXPEDITION_MONSTER_HP_REDUCE));
    // The hit points are stored as text and parsed into a BigInteger before the reduction, so they
    // never pass through a narrower number type.
    return Num::ReduceValue(BigInteger::FromText(stage.foe_hp), less);
}

std::array<int, expeditionBosses> ExpeditionFoes(const Model::r_expedition& stage) {
    return {stage.foe1, stage.foe2, stage.foe3};
}

std::vector<Model::reward> RollDuelRewards() {
    // Duels pay by the first row alone; at() throws if the list is empty.
    const Model::r_arena_reward& row = *Data().r_arena_reward_list.at(0);
    // Each amount is rolled separately between its own bounds, and only the second is then raised
    // by an option.
    return {{row.battle_reward1, Random(row.battle_reward1_min, row.battle_reward1_max)},
            {row.battle_reward2, Raised(Random(row.battle_reward2_min, row.battle_reward2_max),
                                        State::OPTION::ARENA_ESSENCE_GET_UP)},
            {row.battle_reward3, Random(row.battle_reward3_min, row.battle_reward3_max)}};
}
