#include "GameTest.h"
#include "engine/Preferences.h"

/// A finger is on its way when something opens or closes by itself.
struct ByItselfTest : GameTest {
    ByItselfTest()
        : GameTest("grown") {}
};

TEST_F(ByItselfTest, AQuestionThatComesByItselfIsNotAnsweredBeforeItCanBeRead) {
    Preferences::SetInt("STORE_POPUP", 0);
    Data().p_account->player_level = 9;
    Data().p_account->player_exp = Data().p_account->next_exp;
    const char* question = "PF_CommonYesNo";
    PlayUntil([&] { return IsShown(question); });
    Screenshot("Review");
    for (const char* button : {"PF_CommonYesNo/Panel/YesButton", "PF_CommonYesNo/Panel/NoButton"}) {
        Play(0.3);
        Touch(At(button).WorldPosition());
        EXPECT_TRUE(IsShown(question)) << button;
    }
    SayNo();
    EXPECT_FALSE(IsShown(question));
}

TEST_F(ByItselfTest, TheDoubleRewardForTheTimeAwayIsNotGivenUpBeforeItIsSeen) {
    const char* popup = "PF_OfflinePopup";
    Sync();
    Pause(TimeSpan::FromHours(3));
    PlayUntil([&] { return IsShown(popup); });
    Play(0.5);
    Touch(At("PF_OfflinePopup/Popup/GetButton").WorldPosition());
    EXPECT_TRUE(IsShown(popup));
    Tap("PF_OfflinePopup/Popup/GetButton");
    EXPECT_FALSE(IsShown(popup));
}

TEST_F(ByItselfTest, ATapOnAMessageThatHasJustClosedByItselfSpendsNothing) {
    const char* draw = "api/Gacha/GachaEX";
    Tap("TopRightInfo/ButtonGacha");
    SetFault("api/Common/verifyNetworkStateEX", lost);
    Sync();
    PlayUntil([&] { return IsShown("PF_CommonMsg"); });
    SetFault("api/Common/verifyNetworkStateEX", works);
    PlayUntil([&] { return !IsShown("PF_CommonMsg"); });
    const Vec2 ticket = At("Gacha/AttackerSummon/Summon/Ten/ButtonTicket").WorldPosition();
    Play(0.3);
    Touch(ticket);
    Play(1);
    EXPECT_EQ(RequestCount(draw), 0);
    Touch(ticket);
    Play(1);
    EXPECT_EQ(RequestCount(draw), 1) << "the player has seen what lies there";
}
