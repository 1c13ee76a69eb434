/*
 * Checks that the stage's battle survives a duel, a dungeon or a move to another chapter, and goes
 * on where it stood. The tests bring the battle into a delicate state, such as a boss on the field
 * or an answer still awaited, then switch through the real screens and look at what is left.
 * Records are changed to make battles short or bosses unbeatable, and the server's answers can be
 * held back to fix their order. Changes to the server's account need a Restart before the game
 * sees them.
 */
#include "EventCount.h"
#include "FightTest.h"
#include "net/DataUpdateManager.h"

/// The stage's battle, interrupted by what else the player does in the game.
struct InterruptionTest : FightTest {
    // Looks the monster up at each call, so a condition in PlayUntil sees the one that is fighting
    // now.
    const Model::battle_unit& Monster() { return *BattleSceneManager::Ins().unitCtr_Monster->battle_unit; }
    void PlayDungeon() {
        OpenMode("Dungeon");
        EnterDungeon();
        WaitFor("DungeonResult");
        Tap("DungeonResult/ButtonConfirm");
        PressBack();
    }
};

TEST_F(InterruptionTest, ADuelTakesNeitherStrikesNorAnimaRisesNorVoicesNorGiftBoxes) {
    ChangeAccount([](Server::Account& player) {
        player.FindOrAddRow("p_orvan_skill", {{"skill_id", 261001}, {"skill_level", 1}});
    });
    Restart();
    Tap("BottomUI/Button/ButtonEquip");
    Tap(Row("Equip/Equip/ScrollView/Table", 1)); // the equipment that strikes every 20 seconds
    Tap("Equip/Skill/LimitBreak/UpButton");
    SayYes();
    const EventCount strikes{ORVAN_DPS_ATTACK}, rises{ANIMARISE_USE};
    // Two strikes 20 seconds apart fit into 50 seconds, and prove that the equipment works before
    // the duel.
    PlayUntil([&] { return strikes() == 2; }, 50);
    Data().r_gift_appear->need_kill = 1;
    // The duel has to begin while a box is out, as this is the box that it could take away for
    // good.
    PlayUntil([&] { return IsShown("Unit/Gift/Box"); }, 20);
    OpenMode("Arena");
    Challenge("Linnet");
    PlayUntil([&] { return IsShown("ArenaWinResult") || IsShown("ArenaLoseResult"); }, 80);
    Play(1);
    PressBack();
    PressBack();
    ExpectIdleBattle();
    const int strikesBefore = strikes(), risesBefore = rises();
    // One strike could be left over from before the duel. The second shows that the equipment
    // rests and gets ready again.
    PlayUntil([&] { return strikes() == strikesBefore + 2; }, 50);
    PlayUntil([&] { return rises() > risesBefore; }, 80);
    PlayUntil([&] { return mainScene.isSpeaking; }, 20);
    PlayUntil([&] { return IsShown("Unit/Gift/Box"); }, 20);
}

TEST_F(InterruptionTest, TheAnimaRiseStandsStillDuringADuel) {
    ChangeAccount([](Server::Account& player) {
        player.FindOrAddRow("p_orvan_skill", {{"skill_id", 261001}, {"skill_level", 1}});
    });
    Restart(); // which makes the anima rise ready
    const std::string clock = "TopInfo/Buff/AddAttack/Label";
    HeroCtr& hero = *BattleSceneManager::Ins().unitCtr_Player;
    PlayUntil([&] { return IsShown("Player/Anima_rize"); });
    const BigInteger attack = hero.battle_unit->attack;
    OpenMode("Arena");
    Challenge("Linnet");
    // Read as soon as the duel is on. The label must show the same time when the duel is over.
    const std::string left = TextOf(clock);
    WaitFor("ArenaWinResult");
    Tap("ArenaWinResult/ButtonConfirm");
    EXPECT_EQ(TextOf(clock), left);
    PressBack();
    EXPECT_TRUE(IsShown("Player/Anima_rize"));
    // Working out the stats anew must neither lose the attack that the rise gives nor add it
    // twice.
    hero.StatCal(false, false); // as after a level-up
    EXPECT_EQ(hero.battle_unit->attack, attack);
    // The clock runs again on the stage, so the rise ends and takes its extra attack with it.
    PlayUntil([&] { return !IsShown("Player/Anima_rize"); }, 15);
    EXPECT_LT(hero.battle_unit->attack, attack);
}

TEST_F(InterruptionTest, ABossLeftForAModeIsStillTheStagesLast) {
    for (const auto& level : Data().r_dungeon_list) level->battle_time = 1;
    // With 10 to the power of 40 hit points the boss can't fall, so it is still there when the
    // player leaves for the dungeon.
    Data().r_stage_hp->hp = BigInteger::FromText("1" + std::string(40, '0'));
    // With one field in each stage the boss comes soon, and the label reads 1/1.
    for (const auto& chapter : Data().r_stage_list) chapter->field = 1;
    PlayUntil([&] { return Monster().playerType == State::PlAYER_TYPE::BOSS; });
    // The second round starts from a stage that has itself been restored.
    for (int times = 0; times < 2; ++times) {
        PlayDungeon();
        Play(2);
        EXPECT_EQ(TextOf("StagetInfoCtr/StageLabel"), "Stage 1 · 1/1");
    }
}

TEST_F(InterruptionTest, TheNextModeWaitsUntilTheStageIsBack) {
    OpenMode("Arena");
    Challenge("Linnet");
    WaitFor("ArenaWinResult");
    frameRate = 200; // all taps within half a second
    Tap("ArenaWinResult/ButtonConfirm");
    Tap("UI/Arena/CloseButton");
    OpenMode("Dungeon");
    EnterDungeon();
    frameRate = 15;
    // Counted from here on, a killed golem proves that the dungeon's battle really runs and not
    // the stage's.
    const EventCount golems{GOLEM_KILL};
    PlayUntil([&] { return golems() > 0; }, 20);
}

/// A stage is cleared, and its successor's hit points come while a mode's result shows or just after it.
TEST_F(InterruptionTest, TheNextStageMayBecomeKnownAtTheEndOfAMode) {
    constexpr auto stageHp = "api/Value/GetStageHpEX", bar = "StagetInfoCtr/BossInfoCtr";
    for (const auto& level : Data().r_dungeon_list) level->battle_time = 1;
    for (const auto& chapter : Data().r_stage_list) chapter->field = 1;
    Give(State::OPTION::ATTACK_UP, 1'000'000);
    Give(State::OPTION::MOVE_SPEED_UP, 10'000); // the hero leaves the stage before the curtain is open
    // Brings the two raised options into the hero's stats.
    BattleSceneManager::Ins().unitCtr_Player->StatCal(false, false);
    // Taken before the first switch, as the measure for the curtain after each of the four rounds.
    const Rect curtain = At("StagetInfoCtr/CurtainSprite").Get<Sprite>()->Bounds();
    for (const std::string mode : {"Arena", "Dungeon"})
        for (const bool comesBefore : {true, false}) {
            SCOPED_TRACE(mode + (comesBefore ? " before" : " after"));
            SetFault(stageHp, late);
            // A held answer means that the stage is cleared and the game waits for the hit points
            // of the next.
            PlayUntil([&] { return server.host->HeldAnswerCount() > 0; });
            OpenMode(mode);
            mode == "Arena" ? Challenge("Linnet") : EnterDungeon();
            PlayUntil([&] { return IsShown("ArenaWinResult") || IsShown("DungeonResult"); }, 80);
            if (comesBefore) {
                SetFault(stageHp, works);
                Play(2);
                EXPECT_FALSE(IsShown(bar)) << "the mode still has the place";
            }
            // At 200 frames a second a step takes 5 ms, so in the second case the answer is let go
            // right after the result is closed, while the stage is still coming back.
            frameRate = 200;
            PressBack();
            SetFault(stageHp, works);
            frameRate = 15;
            Play(3);
            PressBack();
            ExpectIdleBattle();
            EXPECT_TRUE(IsShown(bar));
            EXPECT_EQ(At("StagetInfoCtr/CurtainSprite").Get<Sprite>()->Bounds(), curtain);
        }
}

TEST_F(InterruptionTest, TheMonstersOfAStartAreThoseOfTheDevicesStage) {
    Data().p_stage->cur_stage = 9; // the server knows only of the first
    // Only what is saved on the device outlasts the restart.
    Data().StageDataSave();
    Restart();
    const BigInteger hp = Data().r_stage_hp->hp;
    bool isAnswered = false;
    // Asks once more for the hit points of the current stage. If the start had used the server's
    // stage 1 instead of 9, the two values would differ.
    DataUpdateManager::Ins().GetStageHp({&Data(), [&] { isAnswered = true; }});
    PlayUntil([&] { return isAnswered; });
    EXPECT_EQ(hp, Data().r_stage_hp->hp);
    EXPECT_EQ(Monster().maxhp, CalculateMonsterHp(hp).npcHp);
}

/// The player moves to another chapter, and the server takes ten seconds to send its hit points.
struct MoveTest : InterruptionTest {
    // Two fields before the end of a stage and eight seconds for a boss make bosses frequent and
    // quick to win.
    MoveTest() {
        frameRate = 8;
        for (const auto& chapter : Data().r_stage_list) {
            chapter->field = 2;
            chapter->boss_time = 8;
        }
    }
    /// Chooses the first chapter, up to the question whether to go there.
    void ChooseTheFirstChapter() {
        Tap("TopInfo/OrvanIconSprite");
        Tap("Profile/Button/StageButton");
        Object& chapter = *Row("Stage/ChapterScroll/Grid", 0).Find("BackButton");
        Tap(chapter); // the first tap claims its reward
        Tap(chapter);
    }
    void MoveToTheFirstChapter() {
        ChooseTheFirstChapter();
        // Set only now, so that the answer held back is the one that the move asks for.
        SetFault("api/Value/GetStageHpEX", late);
        SayYes();
        // Longer than a boss's eight seconds: a boss of the old chapter has time to fall or to win
        // while the new hit points are awaited, and neither may count for the new chapter.
        Play(10);
        EXPECT_EQ(Data().p_stage->chapter, 1);
        EXPECT_EQ(Data().p_stage->cur_stage, 1);
        // Would be 0 if a boss had won.
        EXPECT_EQ(Data().p_stage->boss_kill, 1);
        SetFault("api/Value/GetStageHpEX", works);
    }
};

TEST_F(MoveTest, ABossOfTheChapterBeforeClearsNoStageOfTheNewOne) {
    Give(State::OPTION::ATTACK_UP, 1'000'000);
    MoveToTheFirstChapter();
    // Once the answer is let through, the new chapter's own boss must still be able to clear the
    // stage.
    PlayUntil([&] { return Data().p_stage->cur_stage == 2; });
}

TEST_F(MoveTest, ABossThatIsLeftHasNotWon) {
    Data().r_stage_hp->hp = BigInteger::FromText("1" + std::string(40, '0'));
    BattleSceneManager::Ins().unitCtr_Player->StatCal(false, false); // lets the battle read it
    // The move has to begin during the fight with the boss, whose time then runs out in the ten
    // seconds of waiting.
    PlayUntil([&] { return Monster().playerType == State::PlAYER_TYPE::BOSS; });
    MoveToTheFirstChapter();
}

TEST_F(MoveTest, TheNewChapterIsFoughtAlsoWhenAStageHasJustEnded) {
    frameRate = 30;
    ChooseTheFirstChapter();
    ::Post(BOSS_KILL_CHANGE, nullptr); // the hero has left the stage
    SayYes();
    const EventCount hits{UNIT_ATTACK};
    PlayUntil([&] { return hits() > 0; }, 10);
}
