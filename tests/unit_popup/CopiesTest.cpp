/*
 * Checks how spare copies of a unit are changed into the next unit or released for memory stones.
 * The tests choose a count with the plus and minus buttons, tap the button of the tab and compare
 * labels, balances and request counts. The tabs share the copies and the stones, so several tests
 * act on one tab and then look at another. The archer starts with 30 copies; a change takes two of
 * them and one stone, and a release gives three stones a copy.
 */
#include "UnitPopupTest.h"
#include "battle/RewardSaver.h"

TEST_F(UnitPopupTest, CopiesChangeIntoAUnitNotOwnedBeforeAndTheRestIsReleased) {
    const BigInteger stones = Balance(Item::MemoryStone);
    const BigInteger attackUp = Data().OptionTotal(State::OPTION::ATTACK_UP);
    Open(archer, "Change");
    // The count opens at its maximum, 30 / 2 = 15, so the first Plus changes nothing. Minus
    // likewise stops at 1, and the last tap leaves 14 for the change below.
    const std::pair<const char*, const char*> taps[] = {{"Plus", "15"}, {"Minus", "14"}, {"MinusMax", "1"},
                                                        {"Minus", "1"}, {"Plus", "2"},   {"PlusMax", "15"},
                                                        {"Minus", "14"}};
    for (const auto& [button, count] : taps) {
        Tap(change + "Count/" + button);
        EXPECT_EQ(TextOf(change + "Count/Amount/Label"), count) << button;
    }
    EXPECT_EQ(TextOf(change + "LabelBeforeUnitAmount"), "30([d43031]-28[FFFFFF])");
    EXPECT_EQ(TextOf(change + "LabelAfterUnitAmount"), "0([6def47]+14[FFFFFF])");
    Screenshot("Change");
    Tap(change + "ButtonChange");
    EXPECT_EQ(Balance(Item::MemoryStone), stones - 14);
    EXPECT_EQ(TextOf(change + "AfterUnit/LabelLevel"), "1");
    EXPECT_EQ(Card(ninja).Find("Amount/LabelEnhance")->Get<Label>()->Text(), "1");
    // The total must grow with the change itself, without a restart.
    EXPECT_EQ(Data().OptionTotal(State::OPTION::ATTACK_UP), attackUp + 5'750'000);

    Tap(popup + "Button/ButtonGoodBye");
    EXPECT_EQ(TextOf(release + "LabelUnitAmount"), "2([d43031]-2[FFFFFF])");
    Screenshot("Release");
    Tap(release + "ButtonChange");
    // The two copies left over, 30 - 28, are released for three stones each.
    EXPECT_EQ(Balance(Item::MemoryStone), stones - 14 + 2 * 3);
    EXPECT_EQ(TextOf(change + "Count/Amount/Label") + " " + TextOf(enhance + "Unit/Amount/Label"), "0 0/2");
    // With no copies left, Plus can't raise the count, so the second tap sends nothing and the
    // number of requests stays at one.
    Tap(release + "Count/Plus");
    Tap(release + "ButtonChange");
    EXPECT_EQ(RequestCount("api/Unit/UnitGoodbyeEX"), 1);

    PressBack();
    // Taps the card itself, because Open would also tap a tab and so hide which one the popup
    // starts on.
    Tap(Card(sage));
    EXPECT_TRUE(IsShown(enhance + "Unit")) << "the next unit isn't released by a tap meant for its level";
    Tap(popup + "Button/ButtonGoodBye");
    EXPECT_EQ(TextOf(release + "Unit/Amount/Label"), "3/0");
}

TEST_F(UnitPopupTest, TheChosenCountStaysForTheNextTapAndWhenALateLevelArrives) {
    Open(archer, "Change");
    Tap(change + "Count/MinusMax");
    // The label shows the next change too: after 30 - 2 it reads 28 with -2, so the count is still
    // 1 and hasn't gone back to the maximum of 14.
    for (const char* left : {"28", "26"}) {
        Tap(change + "ButtonChange");
        EXPECT_EQ(TextOf(change + "LabelBeforeUnitAmount"), left + std::string("([d43031]-2[FFFFFF])"));
    }
    Tap(popup + "Button/ButtonGoodBye");
    Tap(release + "Count/MinusMax");
    for (const char* left : {"25", "24"}) {
        Tap(release + "ButtonChange");
        EXPECT_EQ(TextOf(release + "LabelUnitAmount"), left + std::string("([d43031]-1[FFFFFF])"));
    }
    Tap(popup + "Button/ButtonEnhance");
    SetFault("api/Unit/UnitEnhanceEX", late);
    Tap(enhance + "ButtonEnhance");
    Tap(popup + "Button/ButtonGoodBye");
    // Lets the delayed level arrive while the release tab is open. It may renew the level shown
    // there, but not the chosen count of 1.
    SetFault("api/Unit/UnitEnhanceEX", works);
    EXPECT_TRUE(IsShown(release + "Unit"));
    EXPECT_EQ(TextOf(release + "Count/Amount/Label"), "1");
    EXPECT_EQ(TextOf(release + "Unit/LabelLevel"), std::to_string(Unit(archer).enhance_lv));
}

TEST_F(UnitPopupTest, AChangeNeedsATargetAndItsStonesAndLeavesNoLevelThatCannotBePaid) {
    // Only the device learns of these 20 copies; they make sure that it's the missing target, not
    // a lack of copies, that stops the change.
    Data().p_unit_list.Set(unicorn, std::make_shared<Model::p_unit>(
                                        Model::p_unit{.unit_id = unicorn, .enhance_lv = 1, .amount = 20}));
    OpenList();
    Open(unicorn, "Change");
    EXPECT_TRUE(IsShown(change + "NonUnit"));
    Tap(change + "ButtonChange");
    Screenshot("ChangeTop");

    SetBalance(Item::MemoryStone, 14);
    Open(archer, "Change");
    EXPECT_EQ(SpriteOf(enhance + "ButtonEnhance"), "enhance_btn");
    Tap(change + "ButtonChange");
    // Covers both taps: the unicorn has no target, and the archer's count of 15 needs one stone
    // more than the 14 there are.
    EXPECT_EQ(RequestCount("api/Unit/UnitChangeEX"), 0);
    Tap(change + "Count/Minus");
    Tap(change + "ButtonChange");
    EXPECT_EQ(Balance(Item::MemoryStone), 0);
    // The 14 changes used up the stones, so the level on the other tab, at five stones, must turn
    // off at once. Exactly five turn it on again.
    EXPECT_EQ(SpriteOf(enhance + "ButtonEnhance"), "character_btn1_off");
    EXPECT_EQ(TextOf(enhance + "Cost/LabelCost1"), "[FF5353]x5");
    SetBalance(Item::MemoryStone, 5);
    EXPECT_EQ(SpriteOf(enhance + "ButtonEnhance"), "enhance_btn");
}

TEST_F(UnitPopupTest, ADropThatIsSavedDuringAReleaseLosesNeither) {
    SetBalance(Item::MemoryStone, 100);
    Open(archer, "GoodBye");
    SetFault("api/Unit/UnitGoodbyeEX", late);
    Tap(release + "ButtonChange");
    const auto drop = std::make_shared<Model::reward_item>();
    drop->item_id = Item::MemoryStone;
    drop->item_count = 7;
    // The drop comes between the request and its reply. If the reply's balance simply replaced the
    // device's, these 7 would be gone; the sum is 100 + 90 + 7 = 197, also after a restart.
    RewardSaver::Ins().SaveItems({drop}, false, {});
    Play(1);
    SetFault("api/Unit/UnitGoodbyeEX", works);
    Play(1);
    EXPECT_EQ(Balance(Item::MemoryStone), 100 + 30 * 3 + 7);
    Restart();
    EXPECT_EQ(Balance(Item::MemoryStone), 100 + 30 * 3 + 7);
}
