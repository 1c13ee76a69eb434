// What the bosses' skills do, and when.

#include "RaidBattleTest.h"

#include <set>
#include <span>

using enum State::BUFF;
using testing::ElementsAre;

namespace {

// One row per skill. A skill with a single hit has first equal to last, and strength is compared
// with the debuff's value1.
struct Attack {
    int boss, skill;
    int hits, damage;   // of a boss with an attack of 1600
    double first, last; // seconds from the skill's beginning to its first and last hit
    std::optional<State::BUFF> debuff = {};
    int strength = 0;
};

} // namespace

struct AttackTest : RaidBattleTest, testing::WithParamInterface<Attack> {};

TEST_P(AttackTest, ItHitsInItsRhythmAndLeavesItsDebuff) {
    const Attack& attack = GetParam();
    frameRate = 100; // a wait ends with the next frame, so frames have to be short
    keepsDisplay = true;
    SetOnlySkill(attack.boss, attack.skill);
    Skill(attack.skill).buff_1_rate = 100.5f;
    BeginFight();
    // The skill begins at 1, its cool time, so hit times are offset by that. For 281001 the
    // picture is taken at 1.1 + 2.3 = 3.4, between the first and the last hit.
    PlayTo(1.1 + (attack.first + attack.last) / 2);
    Screenshot("Skill" + std::to_string(attack.skill));
    // The margin lets a late last hit arrive, and a surplus hit within it breaks the exact count
    // below.
    PlayTo(1 + attack.last + 0.45);

    const std::vector<PostedEvent> hits = SkillHitsOf(boss);
    ASSERT_EQ(std::ssize(hits), attack.hits);
    for (const PostedEvent& hit : hits) EXPECT_EQ(hit.parameters[0].Big(), attack.damage);
    EXPECT_NEAR(hits.front().time - 1, attack.first, 0.08);
    // Waits between hits end up to a frame of 0.01 late and the delays add up, so the tolerance
    // grows with the hits: 0.055 for 5, 0.176 for 16.
    EXPECT_NEAR(hits.back().time - hits.front().time, attack.last - attack.first, 0.011 * attack.hits);
    if (!attack.debuff) {
        // The hits alone account for the loss, such as 5 * 480 = 2400 for 281001. With a debuff
        // the total isn't compared.
        EXPECT_EQ(hero.battle_unit->maxhp - hero.battle_unit->hp, attack.hits * attack.damage);
        EXPECT_TRUE(hero.battle_buff_list.empty());
        return;
    }
    const Model::battle_buff* debuff = hero.BuffExistCheck(*attack.debuff);
    ASSERT_TRUE(debuff);
    EXPECT_EQ(debuff->value1, attack.strength);
    EXPECT_EQ(debuff->duration, Skill(attack.skill).buff_1_time);
}

// The skill's id names the test, so a skill can appear in one row only. In 281012, 16 hits from
// 0.5 to 2 leave 15 gaps of 0.1.
INSTANTIATE_TEST_SUITE_P(Skills, AttackTest,
                         testing::Values(Attack{RaidBoss::Wyrm, 281001, 5, 480, 1.8, 2.8},
                                         Attack{RaidBoss::Wyrm, 281002, 4, 480, 1.5, 2.1, STUN, 0},
                                         Attack{RaidBoss::Newt, 281004, 5, 480, 1.5, 2.3},
                                         Attack{RaidBoss::Newt, 281005, 5, 320, 1.4, 2.6, POISION, 3},
                                         Attack{RaidBoss::Colossus, 281007, 8, 320, 1.4, 2.45},
                                         Attack{RaidBoss::Colossus, 281008, 5, 448, 2.6, 3, PARALYSIS, 30},
                                         Attack{RaidBoss::Ogre, 281011, 1, 2880, 1.2, 1.2},
                                         Attack{RaidBoss::Ogre, 281012, 16, 120, 0.5, 2, FEVER, 30}),
                         [](const auto& each) { return std::to_string(each.param.skill); });

TEST_F(RaidBattleTest, InFourWeeksEachBossComesOnAndUsesAllItsSkills) {
    const struct Week {
        int boss;
        int plainHit, specialHit; // of an attack of 1600
        State::BUFF lastingBuff;
        int value1, value2;
    } weeks[] = {{Wyrm, 480, 480, DRAGON_SKIN, 30, 50},
                 {Newt, 480, 320, SLICK_SKIN, 25, 0},
                 {Colossus, 320, 448, STEEL_SKIN, 20, 0},
                 {Ogre, 2880, 120, ROUGH_SKIN, 30, 50}};
    frameRate = 10;
    // The order of the bosses isn't assumed. Four weeks give four entries only if no boss repeats.
    std::set<int> met;
    for (int i = 0; i < 4; ++i) {
        const int id = Data().p_guild_raid_boss->raid_boss_id;
        SCOPED_TRACE(id);
        // The result is dereferenced at once, so a new boss needs a row in weeks.
        const Week& week = *std::ranges::find(weeks, id, &Week::boss);
        met.insert(id);
        // Keeps the boss of the week but sets its attack to 1600, on which the expected hits are
        // based.
        SetBoss(id);
        // Join instead of BeginFight, which would play through the entrance without a stop. The
        // boss is invisible during the warning and appears with the shout.
        Join();
        PlayUntil([&] { return IsShown("RaidStart/DungeonBoss"); }, 2);
        Play(1.2);
        EXPECT_EQ(SpriteOf("DungeonBoss/BossImg"), std::to_string(id));
        EXPECT_EQ(boss.skelAni->Alpha(), 0);
        Screenshot("Warning" + std::to_string(id));
        PlayUntil([&] { return IsShown("RaidStart/Shout"); }, 4);
        Play(0.3);
        EXPECT_EQ(boss.skelAni->Playing(), "Appear");
        EXPECT_EQ(boss.skelAni->Alpha(), 1);
        Screenshot("Shout" + std::to_string(id));
        EXPECT_TRUE(posted[GUILDRAIDBOSS_HP_UPDATE].empty());

        Await(GUILDRAID_APPEAR_EFFECT_END);
        // BeginFight would have done this. Without it the hero could fall before the second skill
        // comes.
        hero.battle_unit->hp = 1'000'000'000;
        const auto isShowing = [&](int skill) {
            return std::ranges::any_of(
                boss.object().Find("Skill_" + std::to_string(skill))->GetInChildren<Particles>(),
                &Particles::Showing);
        };
        PlayUntil([&] { return !SkillHitsOf(boss).empty(); }, 8);
        EXPECT_TRUE(isShowing(BossRow()->skill_1));
        EXPECT_EQ(SkillHitsOf(boss).back().parameters[0].Big(), week.plainHit);
        PlayUntil([&] { return isShowing(BossRow()->skill_2); }, 25); // the plain attack doesn't shut it out
        EXPECT_GE(FightTime(), Skill(BossRow()->skill_2).cool_time);
        // The first hit after the second skill's effect appears is taken as its own, so the count
        // is remembered here to tell it from earlier plain hits.
        const size_t before = SkillHitsOf(boss).size();
        PlayUntil([&] { return SkillHitsOf(boss).size() > before; }, 4);
        EXPECT_EQ(SkillHitsOf(boss).back().parameters[0].Big(), week.specialHit);

        // STEEL_SKIN is put on the hero, the other three skins on the boss itself.
        const UnitCtr& holder = week.lastingBuff == STEEL_SKIN ? hero : boss;
        ASSERT_EQ(std::ranges::count(holder.battle_buff_list, week.lastingBuff, &Model::battle_buff::buff_id),
                  1);
        EXPECT_EQ(holder.BuffExistCheck(week.lastingBuff)->value1, week.value1);
        EXPECT_EQ(holder.BuffExistCheck(week.lastingBuff)->value2, week.value2);
        EXPECT_EQ(boss.BuffExistCheck(BERSERK) != nullptr, id == Colossus);
        EXPECT_EQ(Row("GuildRaid/Hp/Skill", 4).Get<Sprite>()->SpriteName().empty(), id != Colossus);

        EndFight();
        Leave();
        Skip(TimeSpan::FromDays(7));
        Play(2);
        // Data() still holds the old boss after the skip, so the next pass needs this answer
        // before it reads the id.
        AskForTheBoss();
    }
    EXPECT_EQ(met.size(), 4u);
}

TEST_F(RaidBattleTest, TheSpecialSkillTellsItsCoolTimeAndBeginsItAnew) {
    SetOnlySkill(Ogre, 281012);
    Skill(281012).cool_time = 4;
    Skill(281012).buff_1_rate = 1; // never
    BeginFight();
    PlayTo(8.9);
    std::vector<float> shares;
    for (const PostedEvent& each : posted[GUILDRAIDBOSS_SKILL_COOL])
        shares.push_back(each.parameters[0].Float());
    ASSERT_GE(shares.size(), 9u);
    // Each share is what remains of the cool time of 4: (4 - 1) / 4 = 0.75 after one second, and
    // -0.25 after five, as the count runs on below zero while the skill is under way.
    EXPECT_THAT(std::span(shares).first(5), ElementsAre(0.75f, 0.5f, 0.25f, 0, -0.25f));
    // At least half of the new cool time is still left, so the skill has struck just once, with
    // its 16 hits.
    EXPECT_GE(shares.back(), 0.5f);
    EXPECT_EQ(SkillHitsOf(boss).size(), 16u);
    EXPECT_TRUE(hero.battle_buff_list.empty());
}

TEST_F(RaidBattleTest, BerserkStacksFourTimesAndMultipliesTheBosssHits) {
    SetOnlySkill(Colossus, 281010);
    Model::r_guild_raid_skill& berserk = Skill(281010);
    berserk.cool_time = 2;
    berserk.skill_value3 = 3;
    berserk.skill_value4 = 5;
    BeginFight();
    // The times lie on either side of a new stack: none at 1.8 and one at 2.8, still one at 4.9
    // and two at 5.9. At this pace of about 3 a fifth would be there by 16.0, so the repeated 4
    // shows the limit.
    for (const auto& [time, stacks] :
         {std::pair(1.8, 0u), {2.8, 1u}, {4.9, 1u}, {5.9, 2u}, {11.9, 4u}, {16.0, 4u}}) {
        PlayTo(time);
        // Each stack is an entry of its own in the list, and the boss has no other buff here.
        EXPECT_EQ(boss.battle_buff_list.size(), stacks) << time;
    }
    EXPECT_EQ(posted[GUILDRAIDBOSS_BERSERKER_SKILL_COOL].back().parameters[1].Int(), 4);
    // Berserk reports its cool time by its own event, so the one for special skills has to stay
    // silent.
    EXPECT_TRUE(posted[GUILDRAIDBOSS_SKILL_COOL].empty());
    hero.SkillDamage(boss, 10, Model::NORMAL_HIT);
    // 10 * 3 * 5 * 4 = 600, from the two values set above and the four stacks. The boss hasn't
    // struck before, or more would be missing.
    EXPECT_EQ(hero.battle_unit->maxhp - hero.battle_unit->hp, 600);
}

TEST_F(RaidBattleTest, LasersThatStillChargeWhenTheTimeIsOverDoNotHit) {
    SetOnlySkill(Colossus, 281008);
    // The skill begins at 1 and its first laser is due 2.6 later, at 3.6, so 3.5 is just before
    // the hit.
    for (double timeOver : {2.0, 3.5}) { // before the boss's swing, and during it
        BeginFight();
        PlayTo(timeOver);
        Post(GUILDRAID_BOSS_LASTATTACK);
        // The finishing blow takes longer than the lasers, whose last hit would be due at 4, so
        // one that was not called off would be among the hits by now.
        Await(GUILDRAID_BATTLE_END);
        EXPECT_TRUE(SkillHitsOf(boss).empty()) << timeOver;
        Leave();
    }
}
