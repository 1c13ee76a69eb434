/*
 * Checks the damage, buffs, skills and damage numbers of the hero and the monster. A test first
 * prepares the records, then calls BeginFight or Join, which enter the scene and fill the
 * references to both fighters. After that it hits through the monster's methods or posts events,
 * and compares hit points, labels and the events heard. Hit points are so high that the monster
 * outlives the test's hits, and where a strike of the hero would spoil a count, its skeleton is
 * stopped.
 */
#include "BattleScene.h"

#include "core/state/Num.h"
#include "shell/MainSceneState.h"

using namespace Model;
using testing::ElementsAre;

/// What fighters do to each other.
struct FighterTest : BattleScene {
    // Listen appends a name here for each event heard, so the order and the number of events can
    // both be checked.
    std::vector<std::string> events;
    WeakRef<HeroCtr> hero;
    WeakRef<UnitCtr> monster;

    /// Plays until the hero fights a monster that none of its hits can fell.
    void BeginFight() {
        // Has to be set before the scene is entered, as the monster gets its hit points from this
        // record.
        data.r_stage_hp->hp = 105'000'000;
        Enter("MainScene");
        hero = BattleSceneManager::Ins().unitCtr_Player;
        monster = BattleSceneManager::Ins().unitCtr_Monster;
        // The first lost hit points prove that the hero has arrived and its swings land.
        PlayUntil(
            [&] { return monster->battle_unit && monster->battle_unit->hp < monster->battle_unit->maxhp; });
    }
    void Listen(EVENT_TYPE type, const char* name) {
        EventManager::Ins().AddListener(
            type,
            {&data, [this, name](EVENT_TYPE, Component*, const Parameters&) { events.push_back(name); }});
    }
    /// Hits the monster with a skill, and returns the damage.
    BigInteger Hit(int damage, int kind) {
        // No frame passes between the two readings, so the hero's own swings can't add to the
        // difference.
        const BigInteger before = monster->battle_unit->hp;
        monster->SkillDamage(*hero, damage, kind);
        return before - monster->battle_unit->hp;
    }
};

TEST_F(FighterTest, TheAttackBuffDoublesAndWithoutNetworkEveryHitTakesOne) {
    BeginFight();
    const auto damage = [&] {
        const BigInteger before = monster->battle_unit->hp;
        // Set before every hit, because a swing of the hero may have left another kind here.
        hero->battle_unit->isCritical = NORMAL_HIT;
        monster->Damage(*hero, false);
        return before - monster->battle_unit->hp;
    };
    const BigInteger usual = hero->battle_unit->attack;
    data.isConnectNetwork = true;
    EXPECT_EQ(damage(), usual);
    data.p_buff->attack_up = data.serverTime->reset_time.AddSeconds(60);
    EXPECT_EQ(damage(), usual * 2);
    data.isConnectNetwork = false;
    EXPECT_EQ(damage(), 1);
    // The limit of one point holds in the main mode only. The network is still off and the buff
    // still runs, so the dungeon gives the doubled damage.
    mainScene.SetMode(Mode::Dungeon);
    EXPECT_EQ(damage(), usual * 2);
}

TEST_F(FighterTest, TheAnimaRiseGetsReadyStrikesHarderAndEnds) {
    data.p_orvan_skill_list.Set(261001, std::make_shared<p_orvan_skill>());
    Give(State::OPTION::ANIMARISE_MOVE_SPEED_UP, 100);
    const auto skill = *std::ranges::find_if(data.r_orvan_skill_list,
                                             [](const auto& each) { return each->skill_id == 261001; });
    // Five seconds risen and ten of rest keep the test short, and let the label's start value tell
    // which of the two is counting.
    skill->maintain_time = 5;
    skill->ccol_time = 10;
    BeginFight();
    // The rise adds the option's 100 to the usual speed of 1200. Picture and speed must agree.
    const auto isRisen = [&] { return IsShown("Player/Anima_rize") && hero->battle_unit->moveSpeed == 1300; };
    PlayUntil([&] { return isRisen(); }); // the first time at once
    PlayUntil([&] { return hero->battle_unit->moveSpeed == 1200; });
    // The rest starts counting when the rise ends. After 1.5 seconds 8.5 are left, which the label
    // rounds up to 00:09.
    EXPECT_EQ(TextOf("TopInfo/Buff/AddAttack/Label"), "00:10");
    Play(1.5);
    EXPECT_EQ(TextOf("TopInfo/Buff/AddAttack/Label"), "00:09");
    EXPECT_FALSE(IsShown("Player/Anima_rize"));
    PlayUntil([&] { return isRisen(); });
    EXPECT_EQ(TextOf("TopInfo/Buff/AddAttack/Label"), "00:05");
    // 4.9 seconds are just short of the five that the rise lasts, and 0.2 more are just past them.
    Play(4.9);
    EXPECT_TRUE(isRisen());
    Play(0.2);
    EXPECT_FALSE(isRisen());
}

TEST_F(FighterTest, TheEquipmentsExtraStrikeComesOnceEachTimeItIsReady) {
    BeginFight();
    Listen(ORVAN_DPS_ATTACK, "extra");
    // Stands for the moment at which the equipment has rested. Five seconds leave time for several
    // swings, of which only one may carry the extra strike.
    Post(ORVAN_DPS_ABLE);
    Play(5);
    EXPECT_EQ(events.size(), 1u);
    Post(ORVAN_DPS_ABLE);
    Play(5);
    EXPECT_EQ(events.size(), 2u);
}

TEST_F(FighterTest, NumbersMakeRoomForEachOtherAndAreUsedAgain) {
    Preferences::SetInt("SETTING_DIRECT_DAMAGE", 0);
    BeginFight();
    const auto shown = [&] {
        std::vector<std::string> texts;
        for (DamageNumberCtr* number : World::Find("BackGroundCanvas")->GetInChildren<DamageNumberCtr>())
            texts.push_back(number->object().Get<Label>()->Text());
        return texts;
    };
    EXPECT_TRUE(shown().empty());
    Preferences::SetInt("SETTING_DIRECT_DAMAGE", 1);
    World::Find("Unit/Player")->Get<Skeleton>()->SetSpeed(0); // the hero doesn't strike
    // Lets numbers of earlier strikes fade before the count is taken.
    Play(1);
    const size_t numbers = BattleSceneManager::Ins().object().GetInChildren<DamageNumberCtr>().size();
    for (int round = 0; round < 3; ++round) {
        Hit(12345, NORMAL_HIT);
        Hit(7, CRITICAL_HIT);
        // Both numbers are on the screen at once, and 12345 is shown in thousands as 12.34a.
        EXPECT_THAT(shown(), ElementsAre("12.34a", "7"));
        Play(0.9);
        EXPECT_TRUE(shown().empty());
    }
    // The three rounds show six numbers but add a single object, so later rounds must take up what
    // earlier ones left.
    EXPECT_EQ(BattleSceneManager::Ins().object().GetInChildren<DamageNumberCtr>().size(), numbers + 1);
}

TEST_F(FighterTest, LargerNumbersShowLettersOfTheirOwnSize) {
    BeginFight();
    World::Find("Unit/Player")->Get<Skeleton>()->SetSpeed(0);
    Play(1);
    const struct {
        int kind;
        float high, rest;
    } cases[] = {{NORMAL_HIT, 135, 75},
                 {CRITICAL_HIT, 375, 146.25f},
                 {FULL_BLOW, 375, 146.25f},
                 {PARTNER_STRIKE, 375, 146.25f},
                 {POISON_TICK, 180, 100}};
    // A number swells first and then settles. For a normal hit the letters have size 75 and reach
    // about 135 after 0.1 seconds, a scale of 1.8; after 0.25 seconds the scale is back at 1. The
    // waits add up to 0.9 seconds, by which time the number is gone and the next one is the first
    // child again.
    for (const auto& [kind, high, rest] : cases) {
        Hit(7, kind);
        const Object& number = World::Find("BackGroundCanvas")->GetInChildren<DamageNumberCtr>()[0]->object();
        const float letters = number.Get<Label>()->FontSize();
        Play(0.1);
        EXPECT_NEAR(number.Scale().x * letters, high, high * 0.05f) << kind;
        Play(0.15);
        EXPECT_EQ(number.Scale(), Vec2(1, 1)) << kind;
        EXPECT_FLOAT_EQ(letters, rest) << kind;
        Play(0.65);
    }
}

TEST_F(FighterTest, OptionsThatAddLevelsAskTheServerForTheirStrength) {
    BeginFight();
    const BigInteger before = hero->battle_unit->attack;
    Listen(ORVAN_INFO_UPDATE_OPTION, "told");
    Give(State::OPTION::ORVAN_LEVEL_UP, 20);
    Post(ARTIFACT_CAL_COMPLETE, {State::OPTION::ORVAN_LEVEL_UP});
    // The new strength isn't worked out on the device: the attack stays as it was until the server
    // has replied.
    EXPECT_EQ(hero->battle_unit->attack, before);
    Play(1);
    // The hero's own level 1 and the 20 of the option.
    EXPECT_EQ(server->host->ReceivedBy("api/Value/GetSaveStatInfoEX").form["level"], 21);
    EXPECT_GT(hero->battle_unit->attack, before);
    EXPECT_THAT(events, ElementsAre("told", "told"));
    EXPECT_EQ(data.p_account->attack_power, (hero->battle_unit->attack + hero->battle_unit->hp).Text());
}

// Fights under the rules of a guild raid, with the stage's monster in the place of the boss.
struct RaidTest : FighterTest {
    void Join() {
        data.p_guild_raid_boss = std::make_shared<p_guild_raid_boss>();
        data.p_guild_raid_boss->hp = data.p_guild_raid_boss->maxHp = 1000;
        data.p_guild_raid_boss->defense = 1;
        BeginFight();
        // No boss is set up: the monster fights in its place.
        EventManager::Ins().RemoveEvent(GUILDRAID_BATTLE_MAP_CHANGE);
        EventManager::Ins().RemoveEvent(GUILDRAID_BATTLE_MAP_CHANGE_COMPLETE);
        Post(GUILDRAID_JOIN, {data.r_guild_raid_boss_list.front()});
    }
};

TEST_F(RaidTest, BuffsOfBothSidesChangeTheDamage) {
    Join();
    const struct {
        bool isHeros;
        battle_buff buff;
        int normal, critical, fullBlow;
    } cases[] = {
        {true, {.buff_id = State::BUFF::BERSERK, .value1 = 3}, 3000, 3000, 3000},
        {false, {.buff_id = State::BUFF::DRAGON_SKIN, .value1 = 30, .value2 = 50}, 1000, 700, 1000},
        {false, {.buff_id = State::BUFF::ROUGH_SKIN, .value1 = 40, .value2 = 25}, 1000, 600, 1250},
        {false, {.buff_id = State::BUFF::SLICK_SKIN, .value1 = 20}, 800, 800, 800},
    };
    // Hits of 1000 make the percentages plain. The rough skin, for example, takes 40 % off a
    // critical hit, which leaves 600, and adds 25 % to a full blow, which makes 1250.
    for (const auto& each : cases) {
        UnitCtr& carrier = each.isHeros ? *hero : *monster;
        battle_buff buff = each.buff;
        buff.unlimit = 1;
        carrier.AddBuff(buff);
        carrier.AddBuff(buff); // has no effect: one at a time
        EXPECT_EQ(Hit(1000, NORMAL_HIT), each.normal) << buff.buff_id;
        EXPECT_EQ(Hit(1000, CRITICAL_HIT), each.critical) << buff.buff_id;
        EXPECT_EQ(Hit(1000, FULL_BLOW), each.fullBlow) << buff.buff_id;
        // Otherwise the next buff would be measured together with this one.
        carrier.battle_buff_list.clear();
    }
}

TEST_F(RaidTest, PartnersStrikeWithTheirShareOfAFullBlow) {
    Join();
    // Only the partners may take hit points from the monster while it is measured.
    hero->skelAni->SetSpeed(0);
    hero->battle_unit->fullBlowDamage = 1000;
    hero->LetPartnersStrike(0.5f, 0.25f);
    const std::vector<Object*> side = hero->HitEffectPos();
    ASSERT_EQ(side.size(), 3u);
    // The partners stand at places 1 and 2. Their shares of the full blow of 1000 are 500 and 250,
    // dealt once in each attack animation.
    for (const auto& [object, damage] : {std::pair(side[1], 500), {side[2], 250}}) {
        Skeleton& partner = *object->Get<Skeleton>();
        const BigInteger before = monster->battle_unit->hp;
        partner.Play("Attack", false);
        Play(0.9);
        EXPECT_EQ(before - monster->battle_unit->hp, damage);
        EXPECT_EQ(UnitCtr::AnimationEventCount(partner, "Attack"), 1);
    }
}

TEST_F(RaidTest, DebuffsLastTheirTimeAndPoisonHurtsForEachOfThem) {
    // Halves the times below: the stun of 8 seconds lasts 4, and the fever of 20 lasts 10.
    Give(State::OPTION::GUILDRAID_DEBUFF_TIME_REDUCE, 50);
    Join();
    Listen(UNIT_ATTACK_END, "swing");
    hero->AddBuff({.buff_id = State::BUFF::STUN, .duration = 8});
    hero->AddBuff({.buff_id = State::BUFF::FEVER, .duration = 20, .value1 = 50});
    EXPECT_FLOAT_EQ(hero->battle_unit->battle_attackSpeed, 0.5f);
    EXPECT_TRUE(IsShown("Player/PF_Stun"));
    Play(1.5);
    // Drops a swing that had begun before the stun. The next check comes at 3.5 seconds, still
    // within the stun, and the one after it at 6.5, when the hero must have struck again.
    events.clear();
    hero->Attack();
    Play(2);
    EXPECT_EQ(events.size(), 0u);
    Play(3);
    EXPECT_GT(events.size(), 0u);
    EXPECT_FALSE(IsShown("Player/PF_Stun"));

    const BigInteger before = hero->battle_unit->hp;
    hero->AddBuff({.buff_id = State::BUFF::POISION, .duration = 100, .value1 = 1});
    hero->BuffCheck();
    Play(2.5); // the first of four does no harm
    EXPECT_EQ(before - hero->battle_unit->hp, hero->battle_unit->maxhp / 100 * 3);
    // Twelve seconds after the fever began its ten are over, and the attack speed is whole again.
    Play(3);
    EXPECT_EQ(hero->battle_unit->battle_attackSpeed, 1);
    // The poison would last much longer, but the end of the battle takes off all buffs at once.
    Post(GUILDRAID_BATTLE_END);
    EXPECT_TRUE(hero->battle_buff_list.empty());
}
