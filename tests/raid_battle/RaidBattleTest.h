#pragma once

#include "FightTest.h"
#include "battle/raid/RaidFight.h"
#include "core/Lookup.h"
#include "core/model/RaidBossIds.h"
#include "engine/Clock.h"
#include "guild/raid/GuildRaidCtr.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"

/// A member of a guild, whose raids begin and end by events alone, without lobby, ticket and result.
struct RaidBattleTest : FightTest {
    using enum RaidBoss::Id;

    struct PostedEvent {
        double time; // since the fight began
        Component* sender;
        Parameters parameters;
    };
    std::map<EVENT_TYPE, std::vector<PostedEvent>> posted; // in this raid
    double fightBegan = 0;
    // The raid's display would report to the server at the battle's end, so only some tests keep it open.
    bool keepsDisplay = false;
    std::shared_ptr<Model::p_unit> attacker, defender; // neither is in the party

    UnitCtr& hero = *BattleSceneManager::Ins().unitCtr_Player;
    UnitCtr& boss = *BattleSceneManager::Ins().unitCtr_Monster;

    RaidBattleTest()
        : FightTest("member") {
        frameRate = 20;
        for (const auto& [id, unit] : Data().p_unit_list)
            if (unit->is_join == 0) defender = std::exchange(attacker, unit);
        EventManager& events = EventManager::Ins();
        events.AddListener({GUILDRAID_APPEAR_EFFECT_END, UNIT_ATTACK_SKILL, GUILDRAIDBOSS_HP_UPDATE,
                            GUILDRAIDBOSS_SKILL_COOL, GUILDRAIDBOSS_BERSERKER_SKILL_COOL,
                            GUILDRAID_BOSS_LASTATTACK_CUTIN, UNIT_ATTACK_LAST, GUILDRAID_BATTLE_END},
                           {&hero, [this](EVENT_TYPE type, Component* sender, const Parameters& parameters) {
                                if (type == GUILDRAID_APPEAR_EFFECT_END) fightBegan = Clock::GameTime();
                                posted[type].push_back({FightTime(), sender, parameters});
                            }});
        OpenMode("Guild");
    }

    void AskForTheBoss() {
        bool isKnown = false;
        DataUpdateManager::Ins().GetGuildRaidBossData({&hero, [&] { isKnown = true; }});
        PlayUntil([&] { return isKnown; }, 5);
    }
    /// Makes this the boss, with values at which neither it nor the hero falls.
    static void SetBoss(int id) {
        Model::p_guild_raid_boss& now = *Data().p_guild_raid_boss;
        now.raid_boss_id = id;
        now.attack = 1600;
        now.hp = now.maxHp = BigInteger::FromText("2" + std::string(40, '0'));
    }
    static std::shared_ptr<Model::r_guild_raid_boss> BossRow() {
        return FindOne(Data().r_guild_raid_boss_list, [](const Model::r_guild_raid_boss& each) {
            return each.raid_boss_id == Data().p_guild_raid_boss->raid_boss_id && each.number == 1;
        });
    }
    static Model::r_guild_raid_skill& Skill(int id) {
        return *FindOne(Data().r_guild_raid_skill_list, &Model::r_guild_raid_skill::raid_boss_skill_id, id);
    }
    /// Makes this the boss's only skill, with which it begins at once.
    static void SetOnlySkill(int bossId, int skill) {
        SetBoss(bossId);
        Model::r_guild_raid_boss& row = *BossRow();
        row.skill_1 = skill;
        row.skill_2 = row.skill_3 = row.skill_4 = 0;
        Skill(skill).cool_time = 1;
    }

    static void Post(EVENT_TYPE type, const Parameters& parameters = {}) {
        ::Post(type, nullptr, parameters);
    }
    void Join() {
        posted.clear();
        RaidFight::Ins().SetUnits(*attacker, *defender);
        Post(GUILDRAID_JOIN, {BossRow()});
        ShowMenusAroundRaid(false);
        PlayUntil([&] { return IsShown("UI/GuildRaid"); }, 1);
        if (!keepsDisplay) Ui().guildRaidCtr->Close();
    }
    void Await(EVENT_TYPE type) {
        PlayUntil([&] { return !posted[type].empty(); }, 120);
    }
    /// Begins a battle and plays through the entrance. The hero can then suffer any number of hits.
    void BeginFight() {
        Join();
        Await(GUILDRAID_APPEAR_EFFECT_END);
        hero.battle_unit->hp = hero.battle_unit->maxhp = BigInteger::FromText("1000000000000");
    }
    void EndFight() { Post(GUILDRAID_BATTLE_END); }
    void Leave() {
        Post(GUILDRAID_END);
        Play(1.2);
    }

    double FightTime() const { return Clock::GameTime() - fightBegan; }
    void PlayTo(double fightTime) {
        PlayUntil([&] { return FightTime() >= fightTime; });
    }
    std::vector<PostedEvent> SkillHitsOf(const UnitCtr& striker) {
        std::vector<PostedEvent> hits = posted[UNIT_ATTACK_SKILL];
        std::erase_if(hits, [&](const PostedEvent& hit) { return hit.sender != &striker; });
        return hits;
    }
    static Vec2 CameraPosition() { return SceneManager::Ins().camera->object().Position(); }
};
