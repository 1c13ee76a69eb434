#include "FightTest.h"
#include "modes/dungeon/DungeonRules.h"

using State::OPTION;
using testing::ElementsAre;

static const std::string joinCall = "api/Dungeon/GolemDungeonJoinEX",
                         resultCall = "api/Dungeon/GolemDungeonResultEX",
                         sweepCall = "api/Dungeon/GolemDungeonSweepEX", advertCall = "api/Shop/BuyShopItemEX";
constexpr int runsMission = 810103, killsMission = 810211;

struct DungeonTest : FightTest {
    using FightTest::FightTest;
    Model::r_dungeon& first = *Data().r_dungeon_list.front();

    void SetRecord(int golems, int crystalGolems) {
        const auto record = std::make_shared<Model::p_dungeon>();
        record->dungeon_id = first.dungeon_id;
        record->max_monster_kill = golems;
        record->max_boss_kill = crystalGolems;
        Data().p_dungeon_list = {record};
        ChangeAccount([&](Server::Account& account) {
            account.FindOrAddRow("p_dungeon", {{"dungeon_id", first.dungeon_id}});
        });
    }
    /// A mission's count as the server has it.
    int MissionCount(int mission_id) {
        int count = 0;
        ChangeAccount([&](Server::Account& account) {
            count = int(
                Server::Big(Server::GetRow(account["p_mission"], "mission_id", mission_id), "current_count"));
        });
        return count;
    }
    void WatchAdvert(Object& button) {
        const int before = RequestCount(advertCall);
        Tap(button);
        PlayUntil([&] { return RequestCount(advertCall) > before; }, 60);
        Play(1);
    }
};

struct NewcomersDungeonTest : DungeonTest {
    NewcomersDungeonTest()
        : DungeonTest("new") {}
};

TEST_F(NewcomersDungeonTest, ALevelIsReachedFoughtSweptAndEnteredByAdvert) {
    OpenMode("Dungeon");
    EXPECT_EQ(Level(0, "Lock/Label").Get<Label>()->Text(), "Reach Fennmoor, chapter 2");
    EXPECT_FALSE(Level(0, "ButtonJoin").Showing());
    frameRate = 8;
    Give(OPTION::ATTACK_UP, 3000); // in place of ten minutes of level-ups
    BattleSceneManager::Ins().unitCtr_Player->StatCal(false, true);
    Data().p_stage->cur_stage = CurrentChapter()->stage;
    PlayUntil([&] { return Data().p_info->last_chapter_id >= first.need_chapter_id; });
    frameRate = 15;
    PlayUntil([&] { return Level(0, "ButtonJoin").Showing(); }, 5);

    Screenshot("Dungeon");
    Tap(Level(0, "ButtonSweep"));
    EXPECT_FALSE(IsShown("DungeonSweep")) << "there is no record yet";
    Tap(Level(0, "ButtonJoin"));
    Screenshot("DungeonJoin");
    SetBalance(Item::Essence, 1000);
    Tap("DungeonJoin/ButtonJoin");
    EXPECT_EQ(Balance(Item::DungeonTicket), 2);
    Play(20);
    const UnitCtr& golem = *BattleSceneManager::Ins().unitCtr_Monster;
    PlayUntil([&] { return golem.battle_unit->hp > 0 && golem.object().Position().x < 200; }, 5);
    Screenshot("DungeonFight");
    WaitFor("DungeonResult");
    Screenshot("DungeonResult");
    const int golems = LastForm(resultCall)["golem_kill"],
              crystal = LastForm(resultCall)["cristalgolem_kill"];
    const int stones = 10 * (golems + 2 * crystal);
    EXPECT_GT(golems, 3);
    EXPECT_EQ(TextOf("DungeonResult/Kills/Golem/Label"), std::to_string(golems) + " defeated");
    EXPECT_EQ(RewardsIn("DungeonResult/Reward").at(0), "710104 x" + std::to_string(stones));
    EXPECT_EQ(Balance(Item::SoulStone), stones);
    const BigInteger essence = Balance(Item::Essence) - 1000;
    EXPECT_EQ(RewardsIn("DungeonResult/Reward").at(2), "710105 x" + essence.Text());
    Tap("DungeonResult/ButtonConfirm");
    EXPECT_EQ(MissionCount(runsMission), 1);
    EXPECT_EQ(MissionCount(killsMission), golems + crystal);

    Tap(Level(0, "ButtonSweep10"));
    Screenshot("DungeonSweep");
    Tap("DungeonSweep/ButtonSweep");
    Screenshot("DungeonSweepResult");
    EXPECT_EQ(Balance(Item::DungeonTicket), 0);
    EXPECT_EQ(TextIn(Row("GolemDungeon/Balances", 0), "Label"), std::to_string(3 * stones));
    PressBack();
    Screenshot("DungeonAdverts");
    EXPECT_EQ(MissionCount(runsMission), 3);
    EXPECT_EQ(MissionCount(killsMission), 3 * (golems + crystal));

    first.battle_time = 1;
    WatchAdvert(Level(0, "ButtonJoinAd"));
    WaitFor("DungeonResult");
    EXPECT_EQ(LastForm(joinCall)["amount"], "0");
    const BigInteger earned = Balance(Item::SoulStone);
    Sync();
    Restart();
    OpenMode("Dungeon");
    EXPECT_EQ(Balance(Item::SoulStone), earned);
    EXPECT_EQ(Balance(Item::DungeonTicket), 0);
    EXPECT_EQ(Level(0, "Best/Golem/Label").Get<Label>()->Text(), std::to_string(golems));
}

TEST_F(DungeonTest, RewardsHitPointsAndOptions) {
    Give(OPTION::GOLEM_KILL_SOULSTONE_UP, 25);
    Give(OPTION::GOLEM_ESSENCE_GET_UP, 50);
    const struct {
        GolemKills kills;
        int runs;
        std::array<int, 3> amounts; // 12, 1 and 7 for each payment
    } cases[] = {{{0, 0}, 1, {0, 0, 0}},
                 {{7, 3}, 1, {156, 13, 7}},
                 {{4, 4}, 1, {144, 12, 0}},
                 {{20, 5}, 3, {1080, 90, 42}}};
    for (const auto& [kills, runs, amounts] : cases)
        for (size_t i = 0; i < 3; ++i)
            EXPECT_EQ(DungeonRewards(first, kills, runs)[i].item_count, amounts[i]) << kills.golems;

    Give(OPTION::GOLEM_DUNGEON_TIME_UP, 30);
    Give(OPTION::CRISTALGOLEM_APPEAR_UP, 1.5f);
    OpenMode("Dungeon");
    EXPECT_EQ(Level(0, "LabelTime").Get<Label>()->Text(), "60 s");
    EXPECT_EQ(Level(0, "LabelAppear").Get<Label>()->Text(), "6.50%");
    EnterDungeon();
    Play(1);
    EXPECT_EQ(TextOf("StagetInfoCtr/Dungeon/Time/Label"), "01 : 00");
}

TEST_F(DungeonTest, CrystalGolemsClearNoStageAndOnlyKillsInTimeCount) {
    first.boss_appear_probability = 100;
    first.battle_time = 8;
    OpenMode("Dungeon");
    EnterDungeon();
    const int stage = Data().p_stage->cur_stage;
    const BigInteger stageKills = Data().p_info->monster_kill;
    ExpectNoWayOut();
    WaitFor("DungeonResult");
    const int kills = LastForm(resultCall)["cristalgolem_kill"];
    EXPECT_GE(kills, 2);
    EXPECT_EQ(LastForm(resultCall)["golem_kill"], 0);
    EXPECT_EQ(RowCount("DungeonResult/Reward"), 2) << "the third reward takes ten kills";

    UnitCtr& golem = *BattleSceneManager::Ins().unitCtr_Monster;
    ::Post(UNIT_DEAD_EFFECT, &golem, {golem.battle_unit});
    EXPECT_EQ(TextOf("GolemDungeonBattle/Kills/All/Label"), std::to_string(kills) + " defeated");
    EXPECT_EQ(Data().p_info->monster_kill, stageKills);
    EXPECT_EQ(Data().p_stage->cur_stage, stage);
    PressBack();
    PressBack();
    ExpectIdleBattle();
}

TEST_F(DungeonTest, AFightWithoutAKillLeavesNothingToSweep) {
    first.battle_time = 1;
    first.foe_hp_mark = first.foeboss_hp_mark = 20;
    OpenMode("Dungeon");
    EnterDungeon();
    WaitFor("DungeonResult");
    ASSERT_EQ(LastForm(resultCall)["golem_kill"], 0);
    Tap("DungeonResult/ButtonConfirm");
    for (const char* button : {"ButtonSweep", "ButtonSweep10"}) {
        Tap(Level(0, button));
        EXPECT_FALSE(IsShown("DungeonSweep")) << button;
    }
}

TEST_F(DungeonTest, TheRewardForTheOfflineTimeLeavesTheBackKeyAsItWas) {
    OpenMode("Dungeon");
    EnterDungeon();
    for (const char* advert : {"closed", "earned"}) {
        Pause(TimeSpan::FromSeconds(200));
        SetPhoneAnswers(R"({"advert": ")" + std::string(advert) + "\"}");
        WaitFor("PF_OfflinePopup");
        Tap("PF_OfflinePopup/Popup/AdButton");
        Play(5);
        Tap("PF_OfflinePopup/Popup/GetButton");
        ASSERT_TRUE(mainScene.IsFighting(Mode::Dungeon));
        ExpectNoWayOut();
    }
    WaitFor("DungeonResult");
    PressBack();
    PressBack();
    ExpectIdleBattle();

    Pause(TimeSpan::FromSeconds(200));
    SetPhoneAnswers(R"({"advert": "closed"})");
    WaitFor("PF_OfflinePopup");
    Tap("PF_OfflinePopup/Popup/AdButton");
    Play(5);
    PressBack();
    EXPECT_FALSE(IsShown("PF_OfflinePopup"));
}

TEST_F(DungeonTest, AResultBehindTheRewardForTheOfflineTimeIsClosedAfterIt) {
    first.battle_time = 5;
    OpenMode("Dungeon");
    EnterDungeon();
    Pause(TimeSpan::FromSeconds(200));
    WaitFor("PF_OfflinePopup");
    WaitFor("DungeonResult");
    PressBack();
    EXPECT_FALSE(IsShown("PF_OfflinePopup"));
    EXPECT_TRUE(IsShown("DungeonResult"));
}

TEST_F(DungeonTest, AFailedEntryOrResultShowsNothingAsWon) {
    first.battle_time = 3;
    const BigInteger stones = Balance(Item::SoulStone);
    OpenMode("Dungeon");
    for (const auto& fault : {lost, Refused()}) {
        SetFault(joinCall, fault);
        EnterDungeon();
        EXPECT_FALSE(mainScene.IsFighting(Mode::Dungeon));
        SetFault(joinCall, works);
        SetFault(resultCall, fault);
        Tap("DungeonJoin/ButtonJoin");
        WaitFor("PF_CommonMsg");
        EXPECT_FALSE(IsShown("GolemDungeonBattle"));
        EXPECT_EQ(TakeMessage(), "That did not work. Please try again.");
    }
    EXPECT_EQ(Balance(Item::SoulStone), stones);
    PressBack();
    ExpectIdleBattle();
}

TEST_F(DungeonTest, NothingCanBeTappedWhileASweepOrAnEntryIsUnderWay) {
    SetRecord(20, 5);
    OpenMode("Dungeon");
    Tap(Level(0, "ButtonSweep"));
    for (const auto& fault : {lost, Refused(), late}) {
        SetFault(sweepCall, fault);
        Tap("DungeonSweep/ButtonSweep");
        EXPECT_FALSE(IsShown("DungeonSweepResult"));
    }
    ExpectNoWayOut();
    SetFault(sweepCall, works);
    EXPECT_THAT(RewardsIn("DungeonSweepResult/Reward"),
                ElementsAre("710104 x300", "710107 x30", "710105 x10"));
    EXPECT_EQ(Balance(Item::DungeonTicket), 2);
    PressBack();

    SetFault(joinCall, late);
    EnterDungeon();
    ExpectNoWayOut();
    SetFault(joinCall, works);
    EXPECT_TRUE(mainScene.IsFighting(Mode::Dungeon));
}

TEST_F(DungeonTest, AdvertsPayUntilTheyAreUsedUpAndAFailedOneLeavesNothingOpen) {
    SetRecord(6, 3);
    SetBalance(Item::DungeonTicket, 0);
    const BigInteger stones = Balance(Item::SoulStone);
    OpenMode("Dungeon");
    SetPhoneAnswers(R"({"advert": "closed"})");
    Tap(Level(0, "ButtonSweepAd"));
    Play(8);
    EXPECT_EQ(RequestCount(advertCall), 0);
    SetPhoneAnswers("{}");

    SetFault(advertCall, Refused());
    WatchAdvert(Level(0, "ButtonJoinAd"));
    EXPECT_EQ(RequestCount(joinCall), 0);
    SetFault(advertCall, works);
    WatchAdvert(Level(0, "ButtonSweepAd"));
    EXPECT_THAT(RewardsIn("DungeonSweepResult/Reward"), ElementsAre("710104 x120", "710107 x12"));
    EXPECT_EQ(Balance(Item::SoulStone), stones + 120);
    EXPECT_EQ(Balance(Item::DungeonTicket), 0);
    PressBack();

    SetFault(joinCall, lost);
    SetFault(sweepCall, Refused());
    for (const char* button : {"ButtonJoinAd", "ButtonSweepAd"}) WatchAdvert(Level(0, button));
    EXPECT_FALSE(Level(0, "ButtonJoinAd").Showing()) << "three a day";
    Tap(Level(0, "ButtonJoin"));
    const auto look = [&] { return Level(0, "ButtonJoin").Get<Sprite>()->SpriteName(); };
    EXPECT_EQ(look(), "equipment_btn4_b");
    Skip(TimeSpan::FromDays(1));
    PlayUntil([&] { return Balance(Item::DungeonTicket) > 0; });
    Play(0.5);
    EXPECT_EQ(look(), "equipment_btn4") << "a new day's tickets";
    PressBack();
    EXPECT_TRUE(IsAllClosed());
}
