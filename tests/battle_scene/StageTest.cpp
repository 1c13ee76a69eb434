#include "BattleScene.h"

#include "core/model/ItemIds.h"
#include "core/state/Num.h"

using testing::ElementsAre;

/// The way through the stages, and what interrupts it.
struct StageTest : BattleScene {
    std::vector<std::string> spawns;

    void Enter(const std::string& scene = "MainScene") {
        BattleScene::Enter(scene);
        const auto record = [this](EVENT_TYPE type, Component*, const Parameters& parameters) {
            const UnitCtr& unit = *parameters[type == BOSS_APPEAR].Component<UnitCtr>();
            spawns.push_back(std::string(type == BOSS_APPEAR ? "boss " : "monster ") +
                             unit.battle_unit->hp.Text());
        };
        EventManager::Ins().AddListener(MONSTER_APPEAR, {&data, record});
        EventManager::Ins().AddListener(BOSS_APPEAR, {&data, record});
    }
    void ShortenChapters(int stages, int fields) {
        for (const auto& chapter : data.r_stage_list) {
            chapter->stage = stages;
            chapter->field = fields;
        }
    }
    std::string Ground() { return SpriteOf("BackGound2/MiddleSprite"); }
    std::string SpriteOf(std::string_view path) { return World::Find(path)->Get<Sprite>()->SpriteName(); }
    std::string Stage() {
        return TextOf("StagetInfoCtr/Continent/Label") + " " + TextOf("StagetInfoCtr/StageLabel");
    }
};

TEST_F(StageTest, ANewPlayerFightsAtOnceAndIsPaidForEachKill) {
    Enter();
    PlayUntil([&] { return data.p_info->monster_kill == 3; });
    EXPECT_EQ(spawns.size(), 3u);
    EXPECT_EQ(data.GetMarkItemAmount(Item::Elixir), 3 * 20);
    EXPECT_EQ(data.p_account->player_exp, 3 * 10);
    EXPECT_GE(data.GetMarkItemAmount(Item::Gold), 1000 + 3 * BattleSceneManager::Ins().QuestGold());
    EXPECT_GT(BattleSceneManager::Ins().QuestGold(), 0);
}

TEST_F(StageTest, FightsThroughTheChaptersIntoTheNextContinent) {
    ShortenChapters(2, 3);
    MakeStrong();
    Enter();
    EXPECT_EQ(Ground(), "310101_front");
    PlayUntil([&] { return data.p_stage->cur_stage == 2; });
    EXPECT_THAT(spawns, ElementsAre("monster 95", "monster 95", "boss 1000"));
    EXPECT_EQ(data.p_info->monster_kill, 3);
    PlayUntil([&] { return spawns.size() == 4; });
    EXPECT_EQ(Stage(), "Fennmoor-1 Stage 2 · 1/3");
    EXPECT_EQ(spawns.back(), "monster 108");

    PlayUntil([&] { return data.p_stage->continent_id == 310102; });
    PlayUntil([&] { return Ground() == "310102_front"; });
    EXPECT_EQ(Stage(), "Amberdune-1 Stage 1 · 0/3");
    EXPECT_EQ(data.p_info->last_chapter_id, 31010201);
    EXPECT_EQ(spawns.size(), 5 * 2 * 3u);
    PlayUntil([&] { return spawns.size() > 30; });
}

TEST_F(StageTest, ABossThatOutlastsItsTimeSendsThePlayerBackToFarming) {
    ShortenChapters(10, 1);
    data.r_stage_list.front()->boss_time = 3;
    Enter();
    PlayUntil([&] { return spawns.size() == 1; });
    EXPECT_TRUE(IsShown("BossInfoCtr/BossTime"));
    EXPECT_EQ(TextOf("BossTime/Label"), "00:03");
    PlayUntil([&] { return data.p_stage->boss_kill == 0; });
    PlayUntil([&] { return spawns.size() == 20; });
    EXPECT_THAT(spawns, testing::Contains("monster 95").Times(19));
    EXPECT_EQ(Stage(), "Fennmoor-1 Stage 1 · ∞");
    EXPECT_FALSE(IsShown("BossInfoCtr/BossTime"));
    EXPECT_EQ(data.p_stage->cur_stage, 1);
    EXPECT_EQ(RequestCount("api/Shop/FirstDefeatEX"), 1);

    MakeStrong();
    Post(ORVAN_ENHANCE_UP);
    data.StageBossKillChage(1);
    Post(BOSS_KILL_CHANGE);
    PlayUntil([&] { return data.p_stage->cur_stage == 2; });
}

TEST_F(StageTest, ABossHasItsTimeHoweverFastItFollows) {
    ShortenChapters(10, 2);
    Give(State::OPTION::ATTACK_SPEED_UP, 10000);
    Enter();
    PlayUntil([&] { return spawns.size() == 2; });
    EXPECT_TRUE(IsShown("BossInfoCtr/BossTime"));
}

TEST_F(StageTest, OptionsThatLeaveOutAllMonstersLeaveTheBoss) {
    Give(State::OPTION::MONSTER_APPEAR_REDUCE, 50);
    data.p_stage->boss_kill = 0;
    MakeStrong();
    Enter();
    Play(20);
    EXPECT_GT(spawns.size(), 5u);
    EXPECT_EQ(data.p_stage->cur_stage, 1);
    data.p_stage->boss_kill = 1;
    Post(BOSS_KILL_CHANGE);
    spawns.clear();
    PlayUntil([&] { return data.p_stage->cur_stage == 2; });
    EXPECT_THAT(spawns, ElementsAre("boss 1000"));
}

TEST_F(StageTest, AMonsterWithoutHitPointsGetsOne) {
    data.r_stage_hp->hp = 3;
    Enter();
    PlayUntil([&] { return spawns.size() == 2; });
    EXPECT_THAT(spawns, ElementsAre("monster 1", "monster 1"));
}

TEST_F(StageTest, GoldMonstersComeByTheirChance) {
    Give(State::OPTION::GOLDGIA_APPEAR_UP, 100);
    Give(State::OPTION::MONSTER_HP_REDUCE, 100); // doesn't count for them
    ShortenChapters(10, 3);
    Enter();
    PlayUntil([&] { return spawns.size() == 3; });
    EXPECT_THAT(spawns, ElementsAre("monster 95", "monster 95", "boss 1000"));
}

TEST_F(StageTest, NothingCountsBetweenTheEndOfAModeAndTheWayBack) {
    Enter();
    const std::pair<EVENT_TYPE, EVENT_TYPE> modes[] = {{GOLEMDUNGEON_BATTLE_END, GOLEMDUNGEON_END},
                                                       {EXPEDITION_BATTLE_END, EXPEDITION_END}};
    for (const auto& [fightOver, back] : modes) {
        const BigInteger kills = data.p_info->monster_kill;
        PlayUntil([&] { return data.p_info->monster_kill > kills; });
        const size_t before = spawns.size();
        Post(fightOver); // while the monster falls
        ::Post(UNIT_ATTACK_END, BattleSceneManager::Ins().unitCtr_Player.Get());
        Play(5);
        EXPECT_EQ(spawns.size(), before);
        Post(back);
        Play(1.1);
        EXPECT_THAT(Stage(), testing::EndsWith(std::to_string(before + 1) + "/10"));
    }
}

TEST_F(StageTest, OnlyTheFightersOfTheStageDriveItsBattle) {
    Enter();
    PlayUntil([&] { return spawns.size() == 1; });
    Play(0.2);
    const WeakRef<UnitCtr> hero = BattleSceneManager::Ins().unitCtr_Player;
    const WeakRef<UnitCtr> monster = BattleSceneManager::Ins().unitCtr_Monster;
    const auto post = [](EVENT_TYPE type, Component* sender) { ::Post(type, sender, {}); };
    for (EVENT_TYPE type : {UNIT_DAMAGE, UNIT_ATTACK_END, UNIT_DEAD}) post(type, &data);
    post(UNIT_DEAD, hero.Get());
    post(UNIT_ATTACK_END, monster.Get());
    EXPECT_EQ(spawns.size(), 1u);
    Post(BOSS_KILL_CHANGE); // nothing counts until the fight begins anew
    post(UNIT_ATTACK_END, hero.Get());
    post(UNIT_DEAD, monster.Get());
    EXPECT_EQ(spawns.size(), 1u);
    PlayUntil([&] { return spawns.size() == 2; });
}

TEST_F(StageTest, ASpeedBuffSendsMoreMonsters) {
    data.p_stage->boss_kill = 0;
    MakeStrong();
    Enter();
    Play(30);
    const size_t before = spawns.size();
    data.p_buff->speed_up = data.serverTime->reset_time.AddSeconds(60);
    Play(30);
    EXPECT_GT(spawns.size() - before, before * 5 / 4);
}

TEST_F(StageTest, ThePlayerCanGoToAnotherChapter) {
    Enter();
    Play(3);
    data.p_stage->continent_id = 310102;
    data.p_stage->chapter = 2;
    data.StageMove();
    PlayUntil([&] { return Ground() == "310102_front"; });
    EXPECT_EQ(Stage(), "Amberdune-2 Stage 1 · 1/20");
    EXPECT_EQ(spawns.back(), "monster 28161904");
}

TEST_F(StageTest, ALateAnswerToTheMoveDoesNotReachIntoAFightThatHasBegunMeanwhile) {
    Enter();
    Play(3);
    Post(GOLEMDUNGEON_JOIN, {data.r_dungeon_list.front(), 60, 0.f, 1});
    Play(4);
    BigInteger& hp = BattleSceneManager::Ins().unitCtr_Monster->battle_unit->hp;
    hp = 7;
    const std::string ground = Ground();
    Post(STAGE_REFRESH, {310102, data.r_stage_list.back()});
    EXPECT_EQ(hp, 7);
    EXPECT_EQ(Ground(), ground);
}

TEST_F(StageTest, WaitsForANameButNotForPartners) {
    data.p_unit_list.clear();
    data.p_account->nickname = data.p_account->player_id;
    Enter();
    Play(5);
    EXPECT_EQ(spawns.size(), 0u);
    data.p_account->nickname = "Ember";
    PlayUntil([&] { return spawns.size() > 0; });
    EXPECT_FALSE(IsShown("Unit/Friend_0"));
}

TEST_F(StageTest, ANewCostumeDoesNotStopTheFight) {
    data.r_stage_hp->hp = 1'000'000;
    Enter();
    const Skeleton& hero = *BattleSceneManager::Ins().unitCtr_Player->skelAni;
    for (int times = 0; times < 3; ++times) {
        PlayUntil([&] { return hero.Playing().starts_with("Attack"); });
        Post(COSTUME_WEAR);
    }
    const Model::battle_unit& monster = *BattleSceneManager::Ins().unitCtr_Monster->battle_unit;
    const BigInteger before = monster.hp;
    Play(2);
    EXPECT_LT(monster.hp, before);
}
