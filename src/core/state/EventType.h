#pragma once

/// The events that can be posted, with the values that each carries.
enum EVENT_TYPE {
    BACK_TO_START, // nobody listens
    CHANGE_NICKNAME,
    BATTLE_ATTACK,
    UNIT_ATTACK,
    UNIT_ATTACK_SKILL, // damage, kind of hit
    UNIT_ATTACK_LAST,
    UNIT_ATTACK_END,
    UNIT_DAMAGE,
    UNIT_DEAD,                          // battle_unit
    UNIT_DEAD_EFFECT,                   // battle_unit
    MONSTER_APPEAR,                     // UnitCtr
    BOSS_APPEAR,                        // seconds, UnitCtr
    MONSTER_HP_UPDATE,                  // hit points left, all hit points
    GUILDRAIDBOSS_HP_UPDATE,            // hit points left, all hit points, damage
    GUILDRAIDBOSS_SKILL_COOL,           // share left
    GUILDRAIDBOSS_BERSERKER_SKILL_COOL, // share left, stacks
    GUILDRAID_ORVAN_HP_UPDATE,          // hit points left, all hit points
    BOSS_KILL_CHANGE,
    NEXT_CONTINENT,            // continent_id
    NEXT_CONTINENT_MAP_CHANGE, // never posted
    NEXT_STAGE,                // continent_id
    NEXT_FILED,                // waves done, all waves
    ORVAN_LEVEL_UP,
    ORVAN_ENHANCE_UP,
    ORVAN_EVOLUTION,
    // The hero's numbers were worked out anew.
    ORVAN_INFO_UPDATE,         // battle_unit. All of them may have changed
    ORVAN_INFO_UPDATE2,        // battle_unit of each fighter. The effects of partners or gear have changed
    ORVAN_INFO_UPDATE_OPTION,  // battle_unit, OPTION. Only that one may have changed
    ORVAN_INFO_UPDATE_LEVELUP, // battle_unit. After a level-up, and when the Anima Rise begins
    ORVAN_SKILL_LEVEL_UP,      // OPTION
    ORVAN_HP_UPDATE,           // hit points left, all hit points
    COSTUME_WEAR,
    COSTUME_ENHANCE, // OPTION of a new costume, nothing after a level-up
    COSTUME_REFRESH,
    SET_RAID_COIN,
    GET_GOLD,
    GET_GOLD_EFFECT,    // amount
    CONSUM_GOLD_EFFECT, // amount
    GET_ELIXIR,
    GET_ELIXIR_EFFECT,    // amount
    CONSUM_ELIXIR_EFFECT, // amount
    GET_HIGH_ELIXIR,
    GET_HIGH_ELIXIR_EFFECT,    // amount, or true; nobody listens
    CONSUM_HIGH_ELIXIR_EFFECT, // amount; nobody listens
    GET_DIA,
    GET_DIA_EFFECT,    // amount
    CONSUM_DIA_EFFECT, // amount
    GET_EXP,           // amount
    GET_ITEM,
    JEWEL_100,
    JEWEL_10,
    JEWEL_1,
    JEWEL_RESOURCE_REFRESH, // nobody listens
    JEWEL_REFRESH,
    JEWEL_REFRESH_COST, // never posted
    ANCIENT_EQUIP_LEVELUP_RESOURCE_UPDATE,
    ANCIENT_EQUIP_POWER_REFRESH, // r_ancient_equip
    QUESET_LEVEL_UP,
    UNIT_OPTION_CAL_COMPLETE,
    UNIT_OPTION_CAL_COMPLETE_LIST, // list of OPTION
    TREASURE_CAL_COMPLETE,         // OPTION
    GUILD_TREASURE_UPDATE,         // OPTION
    ORVAN_SKILL_CAL_COMPLETE,      // OPTION
    COSTUME_CAL_COMPLETE,
    EQUIP_REMODELING_CAL_COMPLETE,
    EQUIP_SKILL_CAL_COMPLETE, // OPTION
    EQUIP_SKILL_CAL_COMPLETE_BUY,
    ANCIENT_EQUIP_SET_CAL_COMPLETE,
    ARTIFACT_CAL_COMPLETE, // OPTION
    TREASURE_LEVEL_UP,     // OPTION
    COSTUME_POPUP_OPEN,    // r_costume
    UNIT_POPUP_OPEN,       // r_unit, p_unit or none, lists of p_option: when owned, when joined
    UNIT_POPUP_CLOSE,
    UNIT_DETAIL_VOICE_FINISH,
    UNIT_ENHANCE, // p_unit, list of OPTION
    UNIT_JOIN,
    UNIT_LINK,                  // p_unit, list of OPTION
    UNIT_CHANGE,                // r_unit before, after
    UNIT_GOODBYE,               // p_unit
    GACHA,                      // unit ids, list of p_ancient_equip, callback for the effect's end
    GACHA_SUMMON,               // unit ids
    GACHA_FINISH,               // nobody listens
    EQUIP_SELECT,               // r_equip
    EQUIP_BUY,                  // r_equip
    EQUIP_LIMITBREAK,           // r_equip
    EQUIP_EFFECT_LEVEL_UP,      // OPTION
    EQUIP_BUY_REMODELINMG,      // r_equip_remodeling
    EQUIP_REMODELINMG_LEVEL_UP, // r_equip_remodeling
    EQUIP_RESOURCE_REFRESH,
    SET_EQUIP_RESOURCE,
    INVENTORY_REFRESH,
    INVENTORY_OPEN_REFRESH,
    GOLEMDUNGEON_JOIN_POPUP_OPEN,         // r_dungeon, seconds, a crystal golem's chance
    GOLEMDUNGEON_SWEEP_POPUP_OPEN,        // r_dungeon, p_dungeon, runs
    GOLEMDUNGEON_JOIN_AFTER_AD,           // as GOLEMDUNGEON_JOIN_POPUP_OPEN
    GOLEMDUNGEON_SWEEP_AFTER_AD,          // as GOLEMDUNGEON_SWEEP_POPUP_OPEN
    GOLEMDUNGEON_SWEEP_RESULT_POPUP_OPEN, // list of reward
    GOLEMDUNGEON_JOIN,                    // r_dungeon, seconds, a crystal golem's chance, the run's id
    GOLEMDUNGEON_MAP_CHANGE,              // continent_id
    GOLEMDUNGEON_END_MAP_CHANGE,          // continent_id
    GOLEM_KILL,
    CRISTALGOLEM_KILL,
    GOLEMDUNGEON_BATTLE_END,
    GOLEMDUNGEON_END,
    MAP_CHANGE,      // continent_id
    GET_GOLD_UPDATE, // gold a second
    ANIMARISE_READY,
    ANIMARISE_END,
    ANIMARISE_USE,
    ARENA_BATTLE_POPUP_OPEN, // p_account_arena
    ARENA_BATTLE_JOIN,       // p_account_arena, p_arena_ranking, those of the opponent, its p_buff
    ARENA_BATTLE_START,
    ARENA_BATTLE_MAP_CHANGE,     // continent_id
    ARENA_BATTLE_END_MAP_CHANGE, // continent_id
    ARENA_BATTLE_HP_INFO_UPDATE, // hit points left, all hit points
    ARENA_BATTLE_RESULT,
    ARENA_BATTLE_WIN,  // amounts of three rewards, new place
    ARENA_BATTLE_LOSE, // as ARENA_BATTLE_WIN
    ARENA_BATTLE_END,
    GET_GIFT,
    GET_GIFT_AUTO,
    GET_GIFT_AUTO_ABLE,
    SPECIALREWARD_POPUP_OPEN,
    GET_SPECIALREWARD,      // list of reward_item
    GIFT_REWARD_POPUP_OPEN, // reward_item, whether doubled, gift_id
    BOSS_20KILL_GET,        // never posted
    ORVAN_DPS_ABLE,
    ORVAN_DPS_ATTACK,
    BUILDER_POPUP_OPEN,
    BUILDER_BUY_POPUP_OPEN, // r_builder
    BUILDER_BUY_RESULT,
    BUILDER_ENHANCE_POPUP_OPEN, // p_builder
    BUILDER_ENHANCE_RESULT,
    BUILD_MATERIAL_CHANGE_POPUP_OPEN, // r_build, r_builder_effect, p_builder, p_build_effect
    BUILD_MATERIAL_CHANGE_RESULT,
    BUILD_STAT_CHANGE_POPUP_OPEN, // as BUILD_MATERIAL_CHANGE_POPUP_OPEN
    BUILD_STAT_CHANGE_RESULT,
    BUILD_START_POPUP_OPEN, // r_build, r_builder_effect, p_build_effect
    BUILD_START_RESULT,
    BUILD_NOW_COMPLETE_POPUP_OPEN, // r_build, p_build_effect
    BUILD_NOW_COMPLETE_RESULT,     // OPTION
    BUILD_NOW_COMPLETE_REFRESH,
    BUILD_TIME_REFRESH,
    EXPEDITION_SWEEP_REULST, // list of reward
    EXPEDITION_JOIN,         // r_expedition
    EXPEDITION_END,
    EXPEDITION_BATTLE_END, // kills
    EXPEDITION_TIMEOVER,
    EXPEDITION_KILL,           // kills
    EXPEDITION_MAP_CHANGE,     // continent_id
    EXPEDITION_END_MAP_CHANGE, // continent_id
    LANGUAGE_CHANGE,
    MAIL_REFRESH,
    SHOP_BUY_END,
    OPEN_PROFILE, // never posted
    EQUIP_CHAR_ICON,
    PLAY_FRIEND_SOUND_1,
    PLAY_FRIEND_SOUND_2,
    TUTORIAL_CHECK, // TUTORIAL, count
    ITEM_DROP,
    ARENA_REWARD_INFO,
    OPEN_SHOP,     // never posted
    STAGE_REFRESH, // continent_id, r_stage
    CHAT_REFRESH,
    OPEN_SAVING,
    CLOSE_SAVING,
    REFRESH_SAVING,
    EXPLORE_CHARACTER_SELECT,    // never posted
    EXPLORE_CHARACTER_DESELECT,  // never posted
    EXPLORE_START,               // unit_id
    EXPLORE_CANCEL,              // unit_id
    EXPLORE_END,                 // unit_id
    ARTIFACT_ENHANCE_POPUP_OPEN, // p_artifact, r_artifact
    ARTIFACT_LEVELUP_RESULT,     // artifact_id
    ARTIFACT_ADVANCE_POPUP_OPEN, // p_artifact, r_artifact
    ARTIFACT_ADVANCE_RESULT,     // artifact_id
    ARTIFACT_OPTION_UPDATE,      // OPTION
    ARTIFACT_CHANGE_RESULT,
    ARTIFACT_STORE_CLICK_BUY, // p_artifact_store
    ARTIFACT_STORE_REFRESH,
    ARTIFACT_STORE_BTN_REFRESH,
    GUILDRAID_JOIN,              // r_guild_raid_boss
    GUILDRAID_BATTLE_MAP_CHANGE, // r_guild_raid_boss
    GUILDRAID_BATTLE_MAP_CHANGE_COMPLETE,
    GUILDRAID_APPEAR_EFFECT_END,
    GUILDRAID_BOSS_LASTATTACK,
    GUILDRAID_BOSS_LASTATTACK_CUTIN,
    GUILDRAID_BATTLE_END,
    GUILDRAID_END,
    GUILDRAID_BATTLE_END_MAP_CHANGE, // continent_id
    GUILDRAID_BATTLE_END_MAP_CHANGE_COMPLETE,
    NEW_DAY, // the new day has begun on the server, too: what it brings can be loaded
};
