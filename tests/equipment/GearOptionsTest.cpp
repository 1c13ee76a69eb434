// Whatever stat a piece of gear or a partner names must change something for the player.

#include "GearTest.h"

#include "battle/BattleSceneManager.h"
#include "battle/HeroStats.h"
#include "battle/KillRewards.h"
#include "battle/StageRules.h"
#include "battle/modes/ModeRules.h"
#include "battle/raid/GuildRaidBar.h"
#include "core/model/FixedNumbers.h"
#include "core/state/CostumeRules.h"
#include "core/state/HeroGrowth.h"
#include "core/state/OptionText.h"
#include "gear/LevelOffers.h"
#include "gear/ancient/AncientRules.h"
#include "gear/equip/EquipRules.h"
#include "gear/jewel/JewelRules.h"
#include "modes/dungeon/DungeonRules.h"
#include "modes/expedition/ExpeditionRules.h"
#include "modes/explore/ExploreRules.h"
#include "modes/hideout/HideOutRules.h"

#include <map>
#include <set>

struct GearOptionsTest : GearTest {
    GearOptionsTest() {
        const auto record = [this](EVENT_TYPE type, Component*, const Parameters& parameters) {
            gains[type].insert(parameters[0].Big());
        };
        EventManager::Ins().AddListener({GET_GOLD_EFFECT, GET_ELIXIR_EFFECT}, {&Data(), record});
    }

    static std::set<int> OptionsOfAllGearAndPartners() {
        std::set<int> options;
        for (const auto& each : Data().r_unit_list) {
            options.insert(each->get_effect.begin(), each->get_effect.end());
            options.insert(each->join_effect.begin(), each->join_effect.end());
        }
        options.erase(OPTION::NONE);
        for (const auto& each : Data().r_costume_list)
            options.insert({each->costume_effect, each->frame_effect});
        for (const auto& each : Data().r_equip_list)
            options.insert(each->equip_effect.begin(), each->equip_effect.end());
        for (const auto& each : Data().r_equip_remodeling_list) options.insert(each->equip_remodeling_effect);
        for (const auto& each : Data().r_treasure_list) options.insert(each->hold_effect);
        for (const auto& each : Data().r_artifact_list) options.insert(each->hold_effect);
        for (const auto& set : Data().r_ancient_equip_set_list)
            for (const AncientSetEffect& effect : AncientSetEffects(*set)) options.insert(effect.option);
        for (const PowerEffect& effect : PowerEffects()) options.insert(effect.option);
        return options;
    }

    static Model::battle_unit& Hero() { return *BattleSceneManager::Ins().unitCtr_Player->battle_unit; }
    static Model::battle_unit HeroIn(const TemporaryEffects& effects) {
        Model::battle_unit hero = Hero();
        CalculateHeroStats(hero, effects);
        return hero;
    }
    /// The coins of a kill whose luck falls just short of the tenfold amount, unless a stat raises it.
    static auto LuckyKill() {
        KillRewards rewards;
        rewards.GetGoldInfoUpdate();
        rewards.GetElixirInfoUpdate(*CurrentChapter(), 1);
        const auto paid = rewards.Roll(State::PlAYER_TYPE::MONSTER, 500, 500);
        return std::pair(paid.goldCoins, paid.elixirCoins);
    }
    /// What a kill pays: the least of a few, since luck may pay tenfold. `reportingEvent` tells the
    /// amount.
    BigInteger IncomeOfKill(State::PlAYER_TYPE killed, EVENT_TYPE reportingEvent) {
        Model::battle_unit monster = Hero();
        monster.playerType = killed;
        gains.clear();
        for (int kills = 0; kills < 8; ++kills) BattleSceneManager::Ins().GetReward(monster);
        return *gains.at(reportingEvent).begin();
    }
    std::string QuestPrice() { return TextIn(Row("Quest/ScrollView/Table", 0), "ButtonLevelUp/Cost/Label"); }
    std::string SkillPrice() {
        Tap("OrvanInfo/Button/Skill");
        const std::string price = TextIn(Row("Skill/Bottom/ScrollView/Grid", 0), "UpButton/PriceBG/Label");
        Tap("OrvanInfo/Button/Level");
        return price;
    }

    /// Expects each option to change what is measured. It is added as by a jewel: the battle hears of this
    /// option alone, and recalculates no more than that needs.
    template <class Measure> void ExpectChange(std::initializer_list<OPTION> options, Measure measure) {
        for (const OPTION option : options) {
            const auto before = measure();
            Data().p_treasure_option_list.push_back(Common::Contribution(option, 20 * one));
            ::Post(TREASURE_CAL_COMPLETE, &Data(), {option});
            EXPECT_NE(measure(), before) << option;
            untried.erase(option);
        }
    }

    std::set<int> untried = OptionsOfAllGearAndPartners();
    std::map<EVENT_TYPE, std::set<BigInteger>> gains;
};

TEST_F(GearOptionsTest, EachReachesWhatItNames) {
    using enum State::OPTION;
    using enum State::PlAYER_TYPE;
    ExpectChange({ATTACK_UP, FINAL_ATTACK_UP, ADD_ATTACK_UP, ADD_ATTACK_ENHANCE},
                 [] { return Hero().attack; });
    ExpectChange({HP_UP}, [] { return Hero().maxhp; });
    ExpectChange({ATTACK_SPEED_UP}, [] { return Hero().battle_attackSpeed; });
    ExpectChange({MOVE_SPEED_UP}, [] { return Hero().moveSpeed; });
    ExpectChange({CRITICAL_UP}, [] { return Hero().critical; });
    ExpectChange({CRITICAL_DAMAGE_UP, CRITICAL_DAMAGE_ENHANCE, FINAL_CRITICAL_DAMAGE_UP},
                 [] { return Hero().cri_attack; });
    ExpectChange({BLOW_UP}, [] { return Hero().fullBlow; });
    ExpectChange({BLOW_DAMAGE_UP, BLOW_DAMAGE_ENHANCE}, [] { return Hero().fullBlowDamage; });
    ExpectChange({BLOW_DAMAGE_DOUBLE}, [] { return Hero().fullBlowDouble; });
    ExpectChange({ANIMARISE_ATTACK_SPEED_UP}, [] { return HeroIn({.isAnimaRise = true}).attackSpeed; });
    ExpectChange({ANIMARISE_MOVE_SPEED_UP}, [] { return HeroIn({.isAnimaRise = true}).moveSpeed; });
    ExpectChange({ANIMARISE_CRITICAL_DAMAGE_UP}, [] { return HeroIn({.isAnimaRise = true}).cri_attack; });
    ExpectChange({ANIMARISE_BLOW_DAMAGE_UP}, [] { return HeroIn({.isAnimaRise = true}).fullBlowDamage; });
    ExpectChange({ANIMA_RISE_DURATION_UP}, [] { return SkillDuration(*Data().r_orvan_skill_list.front()); });
    ExpectChange({ORVAN_LEVEL_UP}, [] { return LevelWithOptions(); });
    ExpectChange({BOSS_HP_REDUCE}, [] { return CalculateMonsterHp(1000).bossHp; });
    ExpectChange({MONSTER_HP_REDUCE}, [] { return CalculateMonsterHp(1000).npcHp; });
    ExpectChange({MONSTER_APPEAR_REDUCE}, [] { return FieldCount(*CurrentChapter()); });
    ExpectChange({GOLDGIA_APPEAR_UP}, GoldGiaChance);
    Data().p_guild_raid_boss = std::make_shared<Model::p_guild_raid_boss>();
    Data().p_guild_raid_boss->defense = 30;
    ExpectChange({GUILDRADE_FAINAL_CRI_ATTACK_UP, GUILDRAID_DEFENSE_PENETRATION},
                 [] { return HeroIn({.mode = Mode::GuildRaid}).cri_attack; });
    Object& raidBar = At("StagetInfoCtr/GuildRaid");
    raidBar.SetActive(true);
    ExpectChange({GUILDRAID_TIME_UP}, [&] {
        raidBar.Get<GuildRaidBar>()->SetBoss(Data().r_guild_raid_boss_list.front());
        return TextOf("StagetInfoCtr/GuildRaid/Time/Label");
    });
    ExpectChange({EXPEDITION_FINAL_CRITICAL_DAMAGE_UP},
                 [] { return HeroIn({.mode = Mode::Expedition}).cri_attack; });
    ExpectChange({EXPEDITION_MONSTER_HP_REDUCE},
                 [] { return ExpeditionHp(*Data().r_expedition_list.back()); });

    ExpectChange({QUEST_REWARD_UP, QUEST_REWARD_ENHANCE, QUEST_TIME_DOWN},
                 [] { return BattleSceneManager::Ins().QuestGold(); });
    ExpectChange({MONSTER_KILL_GOLD_UP, MONSTER_KILL_GETGOLD_ENHANCE},
                 [&] { return IncomeOfKill(MONSTER, GET_GOLD_EFFECT); });
    ExpectChange({BOSS_KILL_GOLD_UP}, [&] { return IncomeOfKill(BOSS, GET_GOLD_EFFECT); });
    ExpectChange({GOLDGIA_KILL_GOLD_UP}, [&] { return IncomeOfKill(GOLDGIA, GET_GOLD_EFFECT); });
    ExpectChange({ELIXIR_GET_UP}, [&] { return IncomeOfKill(MONSTER, GET_ELIXIR_EFFECT); });
    ExpectChange({BOSS_KILL_ELIXIR_UP}, [&] { return IncomeOfKill(BOSS, GET_ELIXIR_EFFECT); });
    ExpectChange({GOLDGIA_KILL_ELIXIR_UP}, [&] { return IncomeOfKill(GOLDGIA, GET_ELIXIR_EFFECT); });
    ExpectChange({GET_GOLD_10_MULTIPLY, GET_ELIXIR_10_MULTIPLY}, LuckyKill);
    const Model::r_dungeon& dungeon = *Data().r_dungeon_list.back();
    ExpectChange({GOLEM_KILL_SOULSTONE_UP}, [&] { return DungeonRates(dungeon)[0].item_count; });
    ExpectChange({GOLEM_ESSENCE_GET_UP}, [&] { return DungeonRates(dungeon)[2].item_count; });
    ExpectChange({CRISTALGOLEM_APPEAR_UP}, [&] { return CrystalGolemChance(dungeon); });
    Model::r_arena_reward& duel = *Data().r_arena_reward_list.front();
    duel.battle_reward2_min = duel.battle_reward2_max;
    ExpectChange({ARENA_ESSENCE_GET_UP}, [] { return RollDuelRewards()[1].item_count; });
    ExpectChange({EXPEDITION_MATERIAL_GET_UP}, [] { return ClearReward(*Data().r_expedition_list.back()); });
    ExpectChange({EXPLORE_TIME_ADD_MEMORYSTONE}, [] { return ExploreBaseReward(5, 100, 2).memoryStones; });
    ExpectChange({EXPLORE_TIME_ADDREWARD_APPEAR}, [] { return ExploreBonusFor(2, 500, 1).item; });
    const Model::r_build& building = *Data().r_build_list.back();
    const Model::r_builder_effect& builder = *Data().r_builder_effect_list.back();
    ExpectChange({SHELTER_BUILDING_TIME_DOWN}, [&] { return BuildSeconds(building, builder); });
    ExpectChange({SHELTER_BUILDING_MATERIAL_COST_DOWN},
                 [&] { return BuildMaterial(building, builder).count; });
    ExpectChange({BUILDER_COST_REDUCE}, [&] { return BuilderLevelPrice(builder).count; });
    ExpectChange({AIRGIA_LIMIT_UP}, [&] { return TextOf("TopInfo/AirGia/Label"); });

    ExpectChange({ORVAN_LEVEL_UP_COST_DOWN}, [&] { return TextOf("LevelUp/LevelUpButton_1/LabelGold"); });
    ExpectChange({ORVAN_SKILL_COST_DOWN}, [&] { return SkillPrice(); });
    Tap("ButtonQuest");
    ExpectChange({QUEST_UPGRADE_COST_DOWN, QUEST_COST_REDUCE_ENHANCE}, [&] { return QuestPrice(); });

    EXPECT_THAT(untried, testing::UnorderedElementsAre(
                             AIRGIA_JACKPOT, AIRGIA_AUTO_KILL, MEMORYSTONE_GET_UP_PS, MEMORYSTONE_STORAGE_UP,
                             ORVAN_MAX_LEVEL_UP, CRITICAL_DAMAGE_DEFFENCE, ARENA_FINISH_CRITICAL_DAMAGE_UP,
                             GUILDRADE_DAMAGE_REDUCE, GUILDRAID_DEBUFF_TIME_REDUCE))
        << "the tests of the gift boxes, the memory stones, the hero's levels, duels and the raid have these";
}

TEST_F(GearOptionsTest, EachLevelThatIsPaidForShows) {
    const auto expectSteps = [](int id, int last, const std::function<std::string(int)>& textAt) {
        for (int level = 2; level <= last; ++level)
            ASSERT_NE(textAt(level), textAt(level - 1)) << id << " at level " << level;
    };
    for (const auto& equip : Data().r_equip_list)
        for (int slot = 0; slot < equipEffectCount; ++slot)
            if (equip->equip_effect_glowth[slot] > 0)
                expectSteps(equip->equip_effect[slot], equip->equip_effect_max_level[slot],
                            [&](int level) { return EquipEffect{equip, slot}.ValueText(level); });
    for (const auto& costume : Data().r_costume_list)
        expectSteps(costume->costume_id, costumeMaxLevel,
                    [&](int level) { return OptionNumber(CostumeValue(*costume, level)); });
    for (const auto& jewel : Data().r_treasure_list) {
        const Model::r_option& option = OptionRow(State::OPTION(jewel->hold_effect));
        expectSteps(jewel->treasure_id, 1000,
                    [&](int level) { return JewelValueText(option, JewelValue(*jewel, level)); });
    }
}
