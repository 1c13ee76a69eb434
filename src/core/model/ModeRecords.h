#pragma once

#include "core/model/Record.h"

namespace Model {

/// Which features the server has opened: 1 open, 0 closed.
struct b_contents_open {
    COLUMNS(b_contents_open,
        (int, explore_open)
        (int, ancient_equip_open)
        (int, artifact_open)
        (int, guild_raid_open)
        (int, epi_gift_open)
        (int, chat_open, Key("chatting_open")))
};

struct b_arena_season {
    COLUMNS(b_arena_season,
        (int, season)
        (DateTime, open_time)
        (DateTime, close_time))
};

/// What the arena shows of a player.
struct p_account_arena {
    COLUMNS(p_account_arena,
        (int, player_uid)
        (std::string, nickname)
        (int, player_level)
        (int, gender)
        (std::string, attack_power) // whole number of any size
        (std::string, intro)
        (int, char_icon)
        (std::string, guild_name))
};

/// A player's place in the arena.
struct p_arena_ranking {
    COLUMNS(p_arena_ranking,
        (int, player_uid)
        (int, tier) // an r_arena_reward
        (int, ranking))
};

/// One arena fight of the player.
struct p_arena_record {
    COLUMNS(p_arena_record,
        (int, attacker_player_uid)
        (int, deffender_player_uid)
        (int, before_ranking)
        (int, after_ranking)
        (int, battle_result) // 1: the attacker won
        (DateTime, battle_time))
};

/// The player's best results in one golem dungeon.
struct p_dungeon {
    COLUMNS(p_dungeon,
        (int, dungeon_id)
        (int, max_monster_kill)
        (int, max_boss_kill)) // crystal golems
};

/// The stage that the player has reached in the expedition.
struct p_expedition {
    COLUMNS(p_expedition,
        (int, expedition_id))
};

/// Values of p_explore::explore. An advert speeds an exploration up once.
enum ExploreState { ExploreIdle, ExploreRunning, ExploreSpedUp };

/// One exploration slot of the player.
struct p_explore {
    COLUMNS(p_explore,
        (int, player_uid)
        (int, explore_type)
        (int, unit_id)
        (int, unit_level)
        (int, explore_time) // minutes
        (int, explore)      // an ExploreState
        (DateTime, end_explore)
        (int, islock)) // 1: must be bought first

    void Complete(const Row& row);
};

} // namespace Model
