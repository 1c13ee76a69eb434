// A raid from the join to the idle battle after it.

#include "RaidBattleTest.h"
#include "battle/raid/SkillInfoCtr.h"
#include "engine/art/Figures.h"
#include "engine/ui/Screen.h"

using enum State::BUFF;

struct CourseTest : RaidBattleTest {
    /// Expects the stage's battle to be as it was before the raid.
    void ExpectTheStage() {
        EXPECT_FALSE(mainScene.IsBattleMode());
        EXPECT_FALSE(IsShown("BackGroundCanvas/GuildRaidBackground"));
        EXPECT_FALSE(CoversTheScreen("StagetInfoCtr/CurtainSprite"));
        EXPECT_NEAR(CameraPosition().x, 0, 0.01);
        EXPECT_NEAR(CameraPosition().y, 0, 0.01);
        EXPECT_TRUE(hero.battle_buff_list.empty() && boss.battle_buff_list.empty());
        EXPECT_TRUE(boss.object().GetInChildren<SkillInfoCtr>().empty());
        for (const char* effect : {"Monster/Skill_0000", "Player/PF_Stun", "Player/PF_Poison"})
            EXPECT_FALSE(IsShown(effect)) << effect;
        // Both were taken before the raid. A test that changes the party has to take side anew, or
        // this compares with the old party.
        EXPECT_EQ(Side(), side);
        EXPECT_EQ(Data().p_stage->cur_stage, stage);
        // A further kill shows that the stage's battle really runs again and doesn't merely look
        // as before.
        const auto kills = Data().p_info->monster_kill;
        PlayUntil([&] { return Data().p_info->monster_kill > kills; }, 30);
    }
    bool CoversTheScreen(std::string_view path) {
        // The intersection equals the visible area just when the sprite's bounds contain it whole,
        // so a gap at one edge is enough to give false.
        return At(path).Get<Sprite>()->Bounds().Intersection(Screen::VisibleArea()) == Screen::VisibleArea();
    }
    /// Who stands where on the hero's side.
    std::string Side() {
        std::string text;
        for (const char* path : {"Unit/Player", "Unit/Friend_0", "Unit/Friend_1"}) {
            // A hidden unit adds no line. A party with one partner gives two lines, and a raid
            // partner left behind would add a third.
            if (!IsShown(path)) continue;
            const Vec2 position = At(path).WorldPosition();
            text += LookOf(path) + " " + std::to_string(position.x) + " " + std::to_string(position.y) + "\n";
        }
        return text;
    }
    std::string LookOf(const char* path) { return At(path).Get<Skeleton>()->data.Look("emoji", ""); }
    // Counts root and what is below it. A LabelDamage ends the descent, so its children don't
    // count either.
    static int Objects(const Object& root) {
        if (root.name == "LabelDamage") return 0; // as many are kept as ever showed at once
        int count = 1;
        for (int i = 0; i < root.ChildCount(); ++i) count += Objects(*root.Child(i));
        return count;
    }

    // Initialized after the base class's constructor and before the test's body, so it holds the
    // party as it stood before the raid.
    std::string side = Side();
    const int stage = Data().p_stage->cur_stage;

    CourseTest() { Data().p_stage->boss_kill = 0; }
};

TEST_F(CourseTest, TheChosenUnitsRunInAndStrikeEachWithTheOthersShare) {
    Data().p_unit_list.Find(BattleSceneManager::Ins().joinUnitList.back()->unit_id)->is_join = 0;
    BattleSceneManager::Ins().SetJoinUnits();
    side = Side(); // with a single partner
    Give(State::OPTION::GUILDRADE_DAMAGE_REDUCE, 25);
    // With these weights 2 * 10 * 0.5 = 10 is the attacker's share and 2 * 1 * 0.5 = 1 the
    // defender's, far enough apart to tell whose share a strike carries.
    std::ranges::fill(Data().r_guild_boss_anima_damage->rare_weight, 2.f);
    Data().r_guild_boss_anima_damage->lv_weight = 0.5f;
    attacker->enhance_lv = 10;
    defender->enhance_lv = 1;
    SetOnlySkill(Wyrm, 281009);
    BeginFight();
    EXPECT_TRUE(CoversTheScreen("StagetInfoCtr/CurtainSprite"));
    EXPECT_TRUE(CoversTheScreen("GuildRaidBackground/BackSprite"));
    // The reduction divides: 1600 / 1.25 = 1280, whereas taking off 25 percent would give 1200.
    EXPECT_EQ(boss.battle_unit->attack, 1280);
    EXPECT_EQ(At("Unit/Friend_0").Position(), Vec2(-280, -650));
    EXPECT_EQ(At("Unit/Friend_1").Position(), Vec2(-280, -450));
    EXPECT_EQ(LookOf("Unit/Friend_0"), Figures::Get(std::to_string(defender->unit_id)).Look("emoji", ""));
    EXPECT_EQ(LookOf("Unit/Friend_1"), Figures::Get(std::to_string(attacker->unit_id)).Look("emoji", ""));

    // Stops Friend_1's animation, so that the first strike can be measured against Friend_0's
    // swing.
    At("Unit/Friend_1").Get<Skeleton>()->SetSpeed(0);
    PlayTo(6);
    EXPECT_EQ(hero.object().Position(), Vec2(100, -550));
    const std::vector<PostedEvent> strikes = SkillHitsOf(hero);
    ASSERT_GE(strikes.size(), 4u);
    const float swing = At("Unit/Friend_0").Get<Skeleton>()->data.Find("Attack")->length;
    // Friend_0 has the defender's figure but strikes with the attacker's share of 10, multiplied
    // by the length of its own swing.
    EXPECT_EQ(strikes[0].parameters[0].Big(),
              Num::MultiplyRound(hero.battle_unit->fullBlowDamage, 10 * swing));
    EXPECT_GE(posted[GUILDRAIDBOSS_HP_UPDATE].size(), strikes.size() + 3)
        << "the hero strikes again and again";

    EndFight();
    Leave();
    ExpectTheStage();
}

TEST_F(CourseTest, WhenTheTimeIsOverTheFinishingBlowTakesATwoHundredth) {
    for (const auto& raid : Data().r_guild_raid_list) raid->battle_time = 2;
    SetBoss(Newt); // whose skin weakens all hits except this one
    BeginFight();
    Await(GUILDRAID_BOSS_LASTATTACK_CUTIN);
    // Read at the cut-in, so the exact difference below also shows that nothing else hurts the
    // boss until the end.
    const BigInteger before = boss.battle_unit->hp;
    Await(UNIT_ATTACK_LAST);
    // The blow lands about 3.7 - 1.8 = 1.9 after UNIT_ATTACK_LAST, so 2.1 catches the picture just
    // after it.
    Play(2.1);
    Screenshot("FinishingBlow");
    Await(GUILDRAID_BATTLE_END);
    // The times below are relative to the cut-in, which comes about one second after the battle
    // time of 2. With the cut-in at 3, the swing is due at 4.8, the damage at 6.7 and the end at
    // 7.7.
    const double cutIn = posted[GUILDRAID_BOSS_LASTATTACK_CUTIN][0].time;
    EXPECT_NEAR(cutIn, 3, 0.2);
    EXPECT_NEAR(posted[UNIT_ATTACK_LAST][0].time - cutIn, 1.8, 0.1);
    EXPECT_NEAR(posted[GUILDRAIDBOSS_HP_UPDATE].back().time - cutIn, 3.7, 0.2);
    EXPECT_NEAR(posted[GUILDRAID_BATTLE_END][0].time - cutIn, 4.7, 0.25);
    EXPECT_EQ(before - boss.battle_unit->hp, boss.battle_unit->maxhp / 200);
    Leave();
    ExpectTheStage();
}

TEST_F(CourseTest, AWeakHeroFallsAndStrikesTheFinishingBlowOnce) {
    SetOnlySkill(Ogre, 281012);
    // The hero's fall and the end of the time can come in either order. In the first pass the time
    // runs out after the battle has ended, in the second while the hero still stands.
    for (const bool isTimeOverFirst : {false, true}) {
        BeginFight();
        PlayUntil([&] { return !SkillHitsOf(boss).empty(); }, 3);
        // Has to follow BeginFight, which raises his hp. At 120 a hit, four hits take 480 and the
        // fifth fells him.
        hero.battle_unit->hp = 500; // falls after five more of the sixteen hits
        if (isTimeOverFirst) Post(GUILDRAID_BOSS_LASTATTACK);
        Await(GUILDRAID_BATTLE_END);
        Post(GUILDRAID_BOSS_LASTATTACK);
        // Longer than the 4.7 from a cut-in to the battle's end, so a second finishing blow would
        // show up in the counts.
        Play(6);
        EXPECT_LE(hero.battle_unit->hp, 0);
        for (EVENT_TYPE once : {GUILDRAID_BOSS_LASTATTACK_CUTIN, UNIT_ATTACK_LAST, GUILDRAID_BATTLE_END})
            EXPECT_EQ(posted[once].size(), 1u) << once;
        Leave();
        ExpectTheStage();
    }
}

TEST_F(CourseTest, ABossThatFallsInTheMiddleOfASkillDoesNothingMore) {
    SetOnlySkill(Newt, 281005);
    // Makes the skill's debuff certain to land, as in AttackTest.
    Skill(281005).buff_1_rate = 100.5f;
    BeginFight();
    // Lasts far longer than the test plays, so an empty buff list below means that the battle's
    // end removed it, not that it ran out.
    hero.AddBuff({.buff_id = STUN, .duration = 60});
    PlayUntil([&] { return !SkillHitsOf(boss).empty(); }, 4);
    boss.SkillDamage(hero, boss.battle_unit->maxhp * 2, Model::PARTNER_STRIKE);
    Post(GUILDRAID_BOSS_LASTATTACK); // the time is over in the same moment
    Await(GUILDRAID_BATTLE_END);
    EXPECT_NEAR(CameraPosition().x, 0, 0.01);
    EXPECT_FALSE(IsShown("Skill_281005/Breath"));
    // From here on an event can only come from something that outlived the battle, such as the
    // skill's remaining hits or the finishing blow asked for above.
    posted.clear();
    Play(5);
    EXPECT_TRUE(posted.empty());
    EXPECT_TRUE(hero.battle_buff_list.empty());
    EXPECT_EQ(hero.skelAni->Playing(), "Idle");
    EXPECT_EQ(boss.skelAni->Playing(), "Die");
    Leave();
    ExpectTheStage();
}

TEST_F(CourseTest, AFinishingBlowThatFellsTheBossEndsTheBattleOnce) {
    SetBoss(Colossus);
    BeginFight();
    Post(GUILDRAID_BOSS_LASTATTACK);
    // With 1 hp left, whichever hit comes next fells the boss while the finishing blow is already
    // under way.
    boss.battle_unit->hp = 1;
    // A fixed time instead of Await, which would stop at the first GUILDRAID_BATTLE_END and miss a
    // second one.
    Play(8);
    EXPECT_EQ(boss.skelAni->Playing(), "Die");
    EXPECT_EQ(posted[GUILDRAID_BATTLE_END].size(), 1u);
}

TEST_F(CourseTest, AFelledBossPaysLikeOneOfTheStage) {
    // Taken before the join, so the exact kills + 1 also shows that the stage adds no kills during
    // the entrance and that the boss is counted once.
    const auto kills = Data().p_info->monster_kill;
    BeginFight();
    SetBalance(Item::Elixir, 0); // small gains wait until they add up to something
    boss.battle_unit->hp = 1;
    Await(GUILDRAID_BATTLE_END);
    EXPECT_EQ(Data().p_info->monster_kill, kills + 1);
    EXPECT_GT(Balance(Item::Elixir), 0);
}

TEST_F(CourseTest, TenRaidsLeaveNoMoreBehindThanOne) {
    frameRate = 10;
    const int bosses[] = {Wyrm, Newt, Colossus, Ogre};
    int afterOne = 0;
    for (int raid = 0; raid < 10; ++raid) {
        SetBoss(bosses[raid % 4]);
        BeginFight();
        PlayTo(6);
        EndFight();
        Leave();
        // The baseline is taken after the first raid, not before it, so objects that this raid
        // creates and keeps are allowed. What later raids add on top, with other bosses too, makes
        // the final count differ.
        if (raid == 0) afterOne = Objects(BattleSceneManager::Ins().object());
        Skip(TimeSpan::FromHours(8));
    }
    EXPECT_EQ(Objects(BattleSceneManager::Ins().object()), afterOne);
    ExpectTheStage();
}
