#include "FightTest.h"
#include "modes/expedition/ExpeditionRules.h"

using State::OPTION;
using testing::ElementsAre;

static const std::string joinCall = "api/Expedition/JoinExpeditionEX",
                         resultCall = "api/Expedition/ExpeditionResultEX",
                         sweepCall = "api/Expedition/SweepExpeditionEX";

struct ExpeditionTest : FightTest {
    Model::r_expedition& Stage(int index) { return *Data().r_expedition_list.at(index); }
    BigInteger Materials() { return Balance(710115) + Balance(710116) + Balance(710117); }
    void StartAtSecondStage() {
        const int id = Data().p_expedition->expedition_id = Stage(1).expedition_id;
        ChangeAccount(
            [=](Server::Account& account) { account.SingleRow("p_expedition")["expedition_id"] = id; });
    }
    void ExpectBosses(const std::string& bosses, const Model::r_expedition& stage) {
        for (int i = 0; const int foe : {stage.foe1, stage.foe2, stage.foe3})
            EXPECT_EQ(Face(Row(bosses, i++).Find("Boss")->Get<Skeleton>()->data), Face("Unit", foe))
                << bosses;
    }
    std::vector<std::string> SlotStates(const std::string& bosses) {
        std::vector<std::string> states;
        for (int i = 0; i < 3; ++i)
            for (const std::string state : {"Kill", "Battle", "Wating"})
                if (Row(bosses, i).Find("Panel/" + state)->Active()) states.push_back(state);
        return states;
    }
};

TEST_F(ExpeditionTest, OneStageIsClearedTheNextRunsOutOfTimeAndTheFirstIsSwept) {
    const BigInteger materials = Materials();
    SetBalance(Item::ExpeditionTicket, 6);
    OpenMode("Expedition");
    Screenshot("ExpeditionFirst");
    EXPECT_FALSE(IsShown("BeforeExpedition"));
    Tap("CurExpedition/ButtonJoin");
    Screenshot("ExpeditionJoin");
    Tap("ExpeditionJoin/ButtonJoin");
    ExpectNoWayOut();
    WaitFor("ExpeditionBattle/Popup/ExpeditionResult");
    EXPECT_THAT(SlotStates("ExpeditionBattle/Popup/ExpeditionResult/Boss"),
                ElementsAre("Kill", "Kill", "Kill"));
    EXPECT_EQ(Materials(), materials + 36);
    Stage(1).battle_time = 12;
    Stage(1).foe_hp = "1";
    std::swap(Stage(1).foe1, Stage(1).foe3); // so that they aren't those of the first stage
    Tap("ExpeditionBattle/Popup/ExpeditionResult/ButtonConfirm");
    EXPECT_EQ(Data().p_expedition->expedition_id, Stage(1).expedition_id);
    Screenshot("Expedition");
    ExpectBosses("CurExpedition/Boss", Stage(1));

    EnterExpedition();
    PlayUntil([&] { return TextOf("ExpeditionBattle/LabelReward") == "Earned: 14"; }, 10);
    Stage(1).foe_hp = (BattleSceneManager::Ins().unitCtr_Player->battle_unit->attack * 100).Text();
    Play(6);
    Screenshot("ExpeditionFight");
    WaitFor("ExpeditionBattle/Popup/ExpeditionResult");
    Screenshot("ExpeditionResult");
    ExpectBosses("ExpeditionBattle/Boss", Stage(1));
    ExpectBosses("ExpeditionBattle/Popup/ExpeditionResult/Boss", Stage(1));
    EXPECT_THAT(SlotStates("ExpeditionBattle/Popup/ExpeditionResult/Boss"),
                ElementsAre("Kill", "Battle", "Wating"));
    EXPECT_EQ(LastForm(resultCall)["isWin"], 0);
    EXPECT_EQ(Materials(), materials + 36 + 14);
    PressBack();
    EXPECT_EQ(Data().p_expedition->expedition_id, Stage(1).expedition_id);

    Tap("BeforeExpedition/ButtonSweep10");
    Screenshot("ExpeditionSweep");
    Tap("ExpeditionSweep/ButtonSweep");
    Screenshot("ExpeditionSweepResult");
    EXPECT_EQ(Materials(), materials + 36 + 14 + 4 * 36);
    EXPECT_EQ(TextIn(Row("Expedition/Balances", 0), "Label"), "0");
    PressBack();
    EXPECT_TRUE(IsShown("CurExpedition/ButtonJoinAd"));
    Tap("UI/Expedition/CloseButton");
    ExpectIdleBattle();
}

TEST_F(ExpeditionTest, TheLastStageCanBeSweptOnceItIsCleared) {
    Model::r_expedition& last = *Data().r_expedition_list.back();
    last.foe_hp = "1";
    Data().p_expedition->expedition_id = last.expedition_id;
    ChangeAccount([&](Server::Account& account) {
        account.SingleRow("p_expedition")["expedition_id"] = last.expedition_id;
    });
    OpenMode("Expedition");
    EXPECT_TRUE(IsShown("CurExpedition/Next"));
    EnterExpedition();
    WaitFor("ExpeditionBattle/Popup/ExpeditionResult");
    PressBack();
    const BigInteger materials = Materials();
    EXPECT_EQ(TextOf("BeforeExpedition/LabelStep"), TextOf("CurExpedition/LabelStep"));
    EXPECT_FALSE(IsShown("CurExpedition/Next"));
    SetBalance(Item::ExpeditionTicket, 12'345);
    EXPECT_EQ(TextOf("BeforeExpedition/ButtonSweep10/Label"), "x12345");
    Screenshot("ExpeditionAllCleared");
    Tap("BeforeExpedition/ButtonSweep10");
    EXPECT_EQ(TextOf("ExpeditionSweep/ButtonSweep/Label"), "x12345");
    PressBack();
    Tap("BeforeExpedition/ButtonSweep");
    Tap("ExpeditionSweep/ButtonSweep");
    EXPECT_EQ(Materials(), materials + last.get_reward_1_count);
    PressBack();
    EnterExpedition();
    EXPECT_TRUE(mainScene.IsFighting(Mode::Expedition)) << "it can be fought again";
}

TEST_F(ExpeditionTest, OptionsRaiseTheRewardAndLowerTheBossesAndAPartialClearPaysThirds) {
    Stage(0).get_reward_1_count = 10;
    for (const auto& [beaten, earned] : {std::pair(0, 0), {1, 3}, {2, 6}, {3, 10}})
        EXPECT_EQ(EarnedReward(Stage(0), beaten), earned);

    Stage(0).get_reward_1_count = 25;
    Stage(0).foe_hp = "1250";
    Give(OPTION::EXPEDITION_MATERIAL_GET_UP, 10);
    Give(OPTION::EXPEDITION_MONSTER_HP_REDUCE, 25);
    OpenMode("Expedition");
    EXPECT_EQ(TextOf("CurExpedition/LabelReward"), "Full clear: 27 of one material");
    EXPECT_EQ(TextOf("CurExpedition/LabelHp"), "1000");
    EnterExpedition();
    Play(1);
    EXPECT_EQ(BattleSceneManager::Ins().unitCtr_Monster->battle_unit->maxhp, 1000);
}

TEST_F(ExpeditionTest, TheHerosFallEndsIt) {
    OpenMode("Expedition");
    EnterExpedition();
    Play(1);
    UnitCtr& hero = *BattleSceneManager::Ins().unitCtr_Player;
    hero.SkillDamage(*BattleSceneManager::Ins().unitCtr_Monster, hero.battle_unit->hp, Model::NORMAL_HIT);
    PlayUntil([&] { return IsShown("ExpeditionBattle/Popup/ExpeditionResult"); }, 2);
    EXPECT_THAT(RewardsIn("ExpeditionBattle/Popup/ExpeditionResult/Reward"),
                ElementsAre(testing::EndsWith(" x0")));
    PressBack();
    PressBack();
    ExpectIdleBattle();
}

TEST_F(ExpeditionTest, FailedRequestsShowNothingAsWon) {
    StartAtSecondStage();
    Stage(1).battle_time = 2;
    const BigInteger materials = Materials();
    OpenMode("Expedition");
    for (const auto& fault : {lost, Refused()}) {
        for (const std::string& call : {joinCall, resultCall, sweepCall}) SetFault(call, fault);
        Tap("BeforeExpedition/ButtonSweep");
        Tap("ExpeditionSweep/ButtonSweep");
        EXPECT_TRUE(CanTap("ExpeditionSweep/ButtonSweep"));
        PressBack();

        EnterExpedition();
        EXPECT_FALSE(mainScene.IsFighting(Mode::Expedition));
        SetFault(joinCall, late);
        Tap("ExpeditionJoin/ButtonJoin");
        ExpectNoWayOut();
        SetFault(joinCall, works);
        WaitFor("PF_CommonMsg");
        EXPECT_FALSE(IsShown("ExpeditionBattle"));
        EXPECT_EQ(TakeMessage(), "That did not work. Please try again.");
    }
    EXPECT_EQ(Materials(), materials);
    PressBack();
    ExpectIdleBattle();
}

TEST_F(ExpeditionTest, ThePassThatSkipsAdvertsPaysForASweepAndAnEntry) {
    StartAtSecondStage();
    SetBalance(Item::ExpeditionTicket, 0);
    const BigInteger materials = Materials();
    ChangeAccount([](Server::Account& account) {
        account.SingleRow("p_buff")["summon_dia_ad_buff"] = account.now.AddDays(1).Text();
    });
    Data().p_buff->summon_dia_ad_buff = ServerNow().AddDays(1);
    OpenMode("Expedition");
    Tap("BeforeExpedition/ButtonSweep10");
    EXPECT_FALSE(IsShown("ExpeditionSweep"));
    Tap("BeforeExpedition/ButtonSweepAd");
    WaitFor("UI/Expedition/Popup/ExpeditionResult");
    EXPECT_EQ(RowCount("UI/Expedition/Popup/ExpeditionResult/Reward"), 1);
    EXPECT_EQ(Materials(), materials + 36);
    PressBack();
    SetFault("api/Shop/BuyShopItemEX", replyLost); // the player gets the fight all the same
    Tap("CurExpedition/ButtonJoinAd");
    WaitFor("ExpeditionBattle");
    EXPECT_EQ(Balance(Item::ExpeditionTicket), 0);
    EXPECT_EQ(RequestCount("api/Shop/BuyShopItemEX"), 2);
}

TEST_F(ExpeditionTest, TheBackKeyDoesNotReachTheScreenBehindAnAdvert) {
    SetBalance(Item::ExpeditionTicket, 0);
    OpenMode("Expedition");
    Tap("CurExpedition/ButtonJoinAd");
    PlayUntil([&] { return IsShown("PF_Advert"); }, 5);
    PressBack();
    EXPECT_TRUE(IsShown("CurExpedition"));
}

TEST_F(ExpeditionTest, NoMoreAdvertsAreOfferedAfterTheLastEvenIfItsEntryFails) {
    SetBalance(Item::ExpeditionTicket, 0);
    Data().p_buff->summon_dia_ad_buff = ServerNow().AddDays(1);
    SetFault(joinCall, lost);
    OpenMode("Expedition");
    for (int advert = 1; advert <= 3; ++advert) {
        Tap("CurExpedition/ButtonJoinAd");
        PlayUntil([&] { return RequestCount(joinCall) == advert * tries; }, 10);
    }
    EXPECT_FALSE(IsShown("CurExpedition/ButtonJoinAd"));
}
