#include "BattleScene.h"

#include "core/state/Num.h"
#include "engine/motion/Particles.h"
#include "shell/MainSceneState.h"

using testing::ElementsAre;

/// The bar over the battle and the ground below it, in stages and in battle modes.
struct StageBarTest : BattleScene {
    std::vector<EVENT_TYPE> events;

    StageBarTest() {
        Enter("MainScene");
        Play(1);
    }
    void Listen(std::initializer_list<EVENT_TYPE> types) {
        for (EVENT_TYPE type : types)
            EventManager::Ins().AddListener(type,
                                            {&data, [this](EVENT_TYPE posted, Component*, const Parameters&) {
                                                 events.push_back(posted);
                                             }});
    }
    float Fill(std::string_view path) { return World::Find(path)->Get<Sprite>()->Fill(); }
};

TEST_F(StageBarTest, HitPointsMoveInWholePercent) {
    const struct {
        int hp, maxhp;
        const char* text;
        float fill;
    } cases[] = {{12345, 20000, "12.34a/20.00a", 0.61f},
                 {999, 1000, "999/1000", 0.99f},
                 {2000, 1000, "2000/1000", 1},
                 {0, 1000, "0/1000", 0},
                 {-5, 1000, "0/1000", 0}};
    for (const auto& each : cases) {
        Post(MONSTER_HP_UPDATE, {each.hp, each.maxhp});
        EXPECT_EQ(TextOf("BossHp/Label"), each.text);
        EXPECT_FLOAT_EQ(Fill("BossHp/ForeSprite"), each.fill);
    }
    data.p_guild_raid_boss = std::make_shared<Model::p_guild_raid_boss>();
    for (const auto& [hp, text] : {std::pair(2735, "[000000]2735/10.00a[ff2626](27.35%)"),
                                   {0, "[000000]0/10.00a[ff2626](0%)"},
                                   {10000, "[000000]10.00a/10.00a[ff2626](100%)"}}) {
        Post(GUILDRAIDBOSS_HP_UPDATE, {hp, 10000, 1});
        EXPECT_EQ(TextOf("GuildRaid/Hp/Label"), text);
    }
    Post(GUILDRAIDBOSS_HP_UPDATE, {1, 20000, 1});
    EXPECT_EQ(TextOf("GuildRaid/Hp/Label"), "[000000]1/20.00a[ff2626](0.00%)") << "it still stands";
}

TEST_F(StageBarTest, AModeChangesTheMapBehindTheCurtainAndKeepsItsTime) {
    Listen({GOLEMDUNGEON_MAP_CHANGE, GOLEMDUNGEON_BATTLE_END, GOLEMDUNGEON_END_MAP_CHANGE});
    EXPECT_TRUE(IsShown("TutorialInfoCtr"));
    Post(GOLEMDUNGEON_JOIN, {data.r_dungeon_list.front(), 2, 0.f, 1});
    EXPECT_FALSE(IsShown("StagetInfoCtr/StageLabel") || IsShown("TutorialInfoCtr"));
    EXPECT_EQ(events.size(), 0u);
    Play(0.6);
    EXPECT_THAT(events, ElementsAre(GOLEMDUNGEON_MAP_CHANGE));
    EXPECT_EQ(World::Find("BackGound2/MiddleSprite")->Get<Sprite>()->SpriteName(), "320001_front");
    Play(0.5);
    EXPECT_EQ(TextOf("StagetInfoCtr/Dungeon/Time/Label"), "00 : 02");
    Play(3);
    EXPECT_THAT(events, ElementsAre(GOLEMDUNGEON_MAP_CHANGE, GOLEMDUNGEON_BATTLE_END));
    Post(GOLEMDUNGEON_END);
    Play(0.6);
    EXPECT_THAT(events,
                ElementsAre(GOLEMDUNGEON_MAP_CHANGE, GOLEMDUNGEON_BATTLE_END, GOLEMDUNGEON_END_MAP_CHANGE));
    EXPECT_TRUE(IsShown("StagetInfoCtr/StageLabel") && IsShown("TutorialInfoCtr"));
    EXPECT_FALSE(IsShown("StagetInfoCtr/Dungeon"));
}

TEST_F(StageBarTest, AnExpeditionsHitPointsComeAndGoWithItsTitle) {
    const auto shown = [&] {
        return std::pair(IsShown("StagetInfoCtr/Expedition"), IsShown("StagetInfoCtr/BossInfoCtr"));
    };
    Post(EXPEDITION_JOIN, {data.r_expedition_list.front()});
    EXPECT_EQ(shown(), std::pair(false, false));
    EXPECT_EQ(TextOf("StagetInfoCtr/Expedition/Time/Label"), "01 : 00");
    Play(0.6);
    EXPECT_EQ(shown(), std::pair(true, true));
    Play(1.5);
    Post(EXPEDITION_END);
    EXPECT_EQ(shown(), std::pair(false, false));
}

TEST_F(StageBarTest, ABossLeftForAModeHasNotWon) {
    BattleSceneManager& battle = BattleSceneManager::Ins();
    Post(BOSS_APPEAR, {3, battle.unitCtr_Monster});
    Post(ARENA_BATTLE_JOIN, MirrorDuel());
    Play(6);
    EXPECT_EQ(data.p_stage->boss_kill, 1);
}

TEST_F(StageBarTest, EachContinentHasItsOwnAirAndADungeonHasNone) {
    const auto decorations = [&](int map) {
        Post(MAP_CHANGE, {map});
        Play(0.1);
        return World::Find("BackGound1")->GetInChildren<Particles>().size();
    };
    for (const auto& continent : data.r_continent_list)
        EXPECT_EQ(decorations(continent->continent_id), 1u) << continent->continent_id;
    EXPECT_EQ(decorations(320001), 0u);
}

TEST_F(StageBarTest, ABossDoesNotWinWhileThereIsNoNetwork) {
    server->host->SetFault("api/Common/verifyNetworkStateEX", {.isRequestLost = true});
    data.isConnectNetwork = false;
    const WeakRef<UnitCtr> boss = BattleSceneManager::Ins().unitCtr_Monster;
    boss->battle_unit->hp = 1'000'000'000;
    Post(BOSS_APPEAR, {3, boss});
    Play(10);
    EXPECT_EQ(data.p_stage->boss_kill, 1);
    server->host->SetFault("api/Common/verifyNetworkStateEX", {});
    data.isConnectNetwork = true;
    Play(5);
    EXPECT_EQ(data.p_stage->boss_kill, 0);
}

TEST_F(StageBarTest, TheGroundNeverEnds) {
    data.p_stage->boss_kill = 0;
    const WeakRef<Object> front = World::Find("BackGound2"), back = World::Find("BackGound1");
    const auto fillsAWideWindow = [](Object& row) {
        constexpr float edge = 1920 * 16 / 9 / 2;
        const float half = row.Child(0)->Get<Sprite>()->Width() / 2, x = row.Position().x;
        return x + row.Child(0)->Position().x - half <= -edge &&
               x + row.Child(2)->Position().x + half >= edge;
    };
    for (int i = 0; i < 200; ++i) {
        Play(0.35);
        if (i % 10 == 0) Post(BOSS_KILL_CHANGE); // stops in the middle of a scroll
        EXPECT_GE(front->Position().x, -1024);
        EXPECT_LT(front->Position().x, 2304);
        EXPECT_GE(back->Position().x, -512);
        EXPECT_LT(back->Position().x, 2048);
        EXPECT_TRUE(fillsAWideWindow(*front) && fillsAWideWindow(*back));
    }
}
