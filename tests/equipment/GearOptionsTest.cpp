// Whatever stat a piece of gear names must change something for the player.

#include "GearTest.h"

#include "battle/BattleSceneManager.h"
#include "battle/HeroStats.h"
#include "battle/StageRules.h"
#include "gear/GearParts.h"
#include "gear/ancient/AncientRules.h"
#include "modes/dungeon/DungeonRules.h"
#include "modes/expedition/ExpeditionRules.h"
#include "modes/explore/ExploreRules.h"

#include <map>
#include <set>

struct GearOptionsTest : GearTest {
    GearOptionsTest() {
        const auto note = [this](EVENT_TYPE type, Component*, const Parameters& told) {
            gains[type].insert(told[0].Big());
        };
        EventManager::Ins().AddListener({GET_GOLD_EFFECT, GET_ELIXIR_EFFECT}, {&Data(), note});
    }

    static std::set<int> OptionsOfAllGear() {
        std::set<int> options;
        for (const auto& each : Data().r_costume_list)
            options.insert({each->costume_effect, each->frame_effect});
        for (const auto& each : Data().r_equip_list)
            options.insert(each->equip_effect.begin(), each->equip_effect.end());
        for (const auto& each : Data().r_equip_remodeling_list) options.insert(each->equip_remodeling_effect);
        for (const auto& each : Data().r_treasure_list) options.insert(each->hold_effect);
        for (const auto& each : Data().r_artifact_list) options.insert(each->hold_effect);
        for (const auto& set : Data().r_ancient_equip_set_list)
            for (const SetEffect& effect : SetEffects(*set)) options.insert(effect.option);
        for (const PowerEffect& effect : PowerEffects()) options.insert(effect.option);
        return options;
    }

    static Model::battle_unit& Hero() { return *BattleSceneManager::Ins().unitCtr_Player->battle_unit; }
    static BigInteger RaidHit() {
        Model::battle_unit hero = Hero();
        CalculateHeroStats(hero, {.isGuildRaid = true});
        return hero.cri_attack;
    }
    /// The least of a few, since luck may pay tenfold. `told`: the event that tells of the gain.
    BigInteger KillPays(State::PlAYER_TYPE killed, EVENT_TYPE told) {
        Model::battle_unit monster = Hero();
        monster.playerType = killed;
        gains.clear();
        for (int kills = 0; kills < 8; ++kills) BattleSceneManager::Ins().GetReward(monster);
        return *gains.at(told).begin();
    }
    std::string QuestPrice() { return TextIn(Row("Quest/ScrollView/Table", 0), "ButtonLevelUp/Cost/Label"); }
    std::string SkillPrice() {
        Tap("OrvanInfo/Button/Skill");
        const std::string price = TextIn(Row("Skill/Bottom/ScrollView/Grid", 0), "UpButton/PriceBG/Label");
        Tap("OrvanInfo/Button/Level");
        return price;
    }

    /// Adds the option as a jewel does: the battle is told of it alone, and reckons no more than that needs.
    template <class Measure> void ExpectChange(std::initializer_list<OPTION> options, Measure measure) {
        for (const OPTION option : options) {
            const auto before = measure();
            Data().p_treasure_option_list.push_back(GearOption(option, 20 * one));
            EventManager::Ins().PostNotification(TREASURE_CAL_COMPLETE, &Data(), {option});
            EXPECT_NE(measure(), before) << option;
            untried.erase(option);
        }
    }

    std::set<int> untried = OptionsOfAllGear();
    std::map<EVENT_TYPE, std::set<BigInteger>> gains;
};

TEST_F(GearOptionsTest, EachReachesWhatItNames) {
    using enum State::OPTION;
    using enum State::PlAYER_TYPE;
    ExpectChange({ATTACK_UP, FINAL_ATTACK_UP, ADD_ATTACK_ENHANCE}, [] { return Hero().attack; });
    ExpectChange({HP_UP}, [] { return Hero().maxhp; });
    ExpectChange({ATTACK_SPEED_UP}, [] { return Hero().battle_attackSpeed; });
    ExpectChange({CRITICAL_UP}, [] { return Hero().critical; });
    ExpectChange({CRITICAL_DAMAGE_UP, CRITICAL_DAMAGE_ENHANCE, FINAL_CRITICAL_DAMAGE_UP},
                 [] { return Hero().cri_attack; });
    ExpectChange({BLOW_UP}, [] { return Hero().fullBlow; });
    ExpectChange({BLOW_DAMAGE_UP, BLOW_DAMAGE_ENHANCE}, [] { return Hero().fullBlowDamage; });
    ExpectChange({BOSS_HP_REDUCE}, [] { return CalculateMonsterHp(1000).bossHp; });
    ExpectChange({GOLDGIA_APPEAR_UP}, GoldGiaChance);
    Data().p_guild_raid_boss = std::make_shared<Model::p_guild_raid_boss>();
    Data().p_guild_raid_boss->defense = 30;
    ExpectChange({GUILDRADE_FAINAL_CRI_ATTACK_UP, GUILDRAID_DEFENSE_PENETRATION}, RaidHit);

    ExpectChange({QUEST_REWARD_UP, QUEST_REWARD_ENHANCE},
                 [] { return BattleSceneManager::Ins().QuestGold(); });
    ExpectChange({MONSTER_KILL_GOLD_UP, MONSTER_KILL_GETGOLD_ENHANCE},
                 [&] { return KillPays(MONSTER, GET_GOLD_EFFECT); });
    ExpectChange({BOSS_KILL_GOLD_UP}, [&] { return KillPays(BOSS, GET_GOLD_EFFECT); });
    ExpectChange({GOLDGIA_KILL_GOLD_UP}, [&] { return KillPays(GOLDGIA, GET_GOLD_EFFECT); });
    ExpectChange({ELIXIR_GET_UP}, [&] { return KillPays(MONSTER, GET_ELIXIR_EFFECT); });
    ExpectChange({BOSS_KILL_ELIXIR_UP}, [&] { return KillPays(BOSS, GET_ELIXIR_EFFECT); });
    ExpectChange({GOLDGIA_KILL_ELIXIR_UP}, [&] { return KillPays(GOLDGIA, GET_ELIXIR_EFFECT); });
    ExpectChange({GOLEM_KILL_SOULSTONE_UP},
                 [] { return DungeonRates(*Data().r_dungeon_list.back())[0].item_count; });
    ExpectChange({EXPEDITION_MATERIAL_GET_UP}, [] { return ClearReward(*Data().r_expedition_list.back()); });
    ExpectChange({EXPLORE_TIME_ADD_MEMORYSTONE}, [] { return ExploreBaseReward(5, 100, 2).memoryStones; });
    ExpectChange({AIRGIA_LIMIT_UP}, [&] { return TextOf("TopInfo/AirGia/Label"); });

    ExpectChange({ORVAN_LEVEL_UP_COST_DOWN}, [&] { return TextOf("LevelUp/LevelUpButton_1/LabelGold"); });
    ExpectChange({ORVAN_SKILL_COST_DOWN}, [&] { return SkillPrice(); });
    Tap("ButtonQuest");
    ExpectChange({QUEST_UPGRADE_COST_DOWN}, [&] { return QuestPrice(); });

    EXPECT_THAT(untried, testing::UnorderedElementsAre(AIRGIA_JACKPOT, AIRGIA_AUTO_KILL,
                                                       MEMORYSTONE_GET_UP_PS, MEMORYSTONE_STORAGE_UP))
        << "the tests of the gift boxes and of the memory stones have these";
}
