/*
 * Checks the full view of a unit that opens from its picture in the popup: what it covers, how the
 * back key leaves it, its two looks and its voice lines. OpenDetail goes through the popup, so the
 * view lies on top of it and closing the view leads back there. Voice tests count the finish event
 * to know when a line has ended.
 */
#include "UnitPopupTest.h"
#include "core/state/Message.h"
#include "engine/motion/Skeleton.h"
#include "shell/UIManager.h"

struct UnitDetailTest : UnitPopupTest {
    const std::string bottom = detail + "CharUI/AnchorBottom/", textBox = detail + "CharUI/VoiceTextBG";

    void OpenDetail(int unit_id) {
        Open(unit_id);
        Tap(enhance + "Unit");
    }
    // Look falls back to an empty text, so a figure without a "wings" entry counts as having none.
    bool HasWings() { return !At(detail + "Figure").Get<Skeleton>()->data.Look("wings", "").empty(); }
};

TEST_F(UnitDetailTest, ItCoversTheBarsAndTheBackKeyUndoesOneThingAtATime) {
    OpenDetail(fox);
    EXPECT_EQ(SpriteOf(detail + "CharUI/AnchorTop/CharInfo/sprRare"), "rare_icon_sr");
    EXPECT_EQ(RowCount(detail + "CharUI/AnchorTop/CharInfo/grade"), 1);
    EXPECT_FALSE(IsShown(bottom + "btnChange"));
    EXPECT_FALSE(CanTap("BottomUI/Button/ButtonQuest"));
    Screenshot("Detail");

    Tap(bottom + "btnUIOff");
    EXPECT_FALSE(IsShown(bottom + "Profile"));
    PressBack();
    EXPECT_TRUE(IsShown(bottom + "Profile"));
    PressBack();
    EXPECT_TRUE(CanTap(enhance + "Unit"));
    // Two steps back lead only to the popup, which still covers the bottom bar.
    EXPECT_FALSE(CanTap("BottomUI/Button/ButtonQuest"));

    Tap(enhance + "Unit");
    Tap(bottom + "btnUIOff");
    // Closes everything while the view's controls are hidden; the next popup must not bring the
    // view back.
    Ui().UnitListOpen();
    EXPECT_TRUE(IsAllClosed());
    Open(archer);
    EXPECT_FALSE(IsShown(detail + "CharUI"));
}

TEST_F(UnitDetailTest, ALinkedUnitHasBothLooks) {
    Unit(archer).link = 1;
    OpenDetail(archer);
    EXPECT_EQ(TextOf(bottom + "Profile/LabelHeight"), "Height: 168 cm");
    EXPECT_TRUE(HasWings());
    Tap(bottom + "btnVoice");
    Tap(bottom + "Voice/table/Get");
    Screenshot("DetailVoice");
    // Changing the look must also end the line just started and take its text away.
    Tap(bottom + "btnChange");
    EXPECT_FALSE(HasWings());
    EXPECT_FALSE(IsShown(textBox));
}

TEST_F(UnitDetailTest, ALineKeepsItsTextUntilHalfASecondAfterItsOwnEnd) {
    const EventCount ended{UNIT_DETAIL_VOICE_FINISH};
    OpenDetail(turtle);
    Tap(bottom + "btnVoice");
    Tap(bottom + "Voice/table/Greet");
    PlayUntil([&] { return ended() == 1; }, 5);
    // Starts the second line right after the first has ended, so the first line's half second runs
    // out during the second and must not hide its text.
    At(bottom + "Voice/table/Get").Get<TouchArea>()->Click();
    PlayUntil([&] { return ended() == 2; }, 5);
    // 0.3 seconds after the end is within the half second, and 0.4 more make 0.7, which is past
    // it.
    Play(0.3);
    EXPECT_TRUE(IsShown(textBox));
    EXPECT_EQ(TextOf(textBox + "/LabelVoiceText"), Message::GetMessage("r_voice_121001_1"));
    Screenshot("DetailDefender");
    Play(0.4);
    EXPECT_FALSE(IsShown(textBox));

    Tap(bottom + "Voice/table/Get");
    PressBack();
    Play(3);
    EXPECT_EQ(ended(), 2) << "closing stops the line";
}
