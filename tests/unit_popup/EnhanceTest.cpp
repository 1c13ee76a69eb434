/*
 * Checks the popup's main tab: raising levels, joining the battle, linking, and the effects a unit
 * lists. The longest test takes one unit through the whole path, level 1 to 100, the link, then
 * 100 to 150, and compares the hero's attack before, after and following a restart. The others set
 * a level or balance directly and look at one limit each. Request counts show whether a tap that
 * should do nothing really sent nothing.
 */
#include "UnitPopupTest.h"
#include "engine/Preferences.h"
#include "engine/motion/Skeleton.h"

using testing::ElementsAre;

// Counts how many of the two partners in battle wear the linked look, by adding two booleans, so
// the result is 0 to 2. Both must already stand in the battle scene, since what Find gives is used
// at once.
static int LinkedPartnersInBattle() {
    const auto isLinked = [](const std::string& partner) {
        return World::Find("BattleSceneManager/Unit/" + partner)->Get<Skeleton>()->skin == "Char_2";
    };
    return isLinked("Friend_0") + isLinked("Friend_1");
}

TEST_F(UnitPopupTest, AUnitGoesFromLevelOneOverTheLinkToTheTopAndTheHeroKeepsWhatItBrings) {
    Open(archer);
    Tap(enhance + "ButtonJoin");
    EXPECT_TRUE(IsAllClosed());
    EXPECT_TRUE(Card(archer).Find("SpriteWear")->Showing());
    EXPECT_FALSE(Card(sage).Find("SpriteWear")->Showing());

    Open(archer);
    EXPECT_EQ(TextOf(enhance + "Cost/LabelCost1"), "[FFFFFF]x5");
    Screenshot("Enhance");
    const std::string attack = "OrvanInfo/Level/Stat/Attack/Label", attackBefore = TextOf(attack);
    const BigInteger crystals = Balance(bondCrystal);
    // 99 taps lead from level 1 to 100. The link button may not show before any of them, and an
    // early one stops the test.
    for (int level = 1; level < 100; ++level) {
        ASSERT_FALSE(IsShown(enhance + "Unit/ButtonLink"));
        Tap(enhance + "ButtonEnhance");
    }
    EXPECT_NE(TextOf(attack), attackBefore);
    EXPECT_THAT(Values("GetOption"), ElementsAre("54.50%", "59.50%", "After the link"));
    EXPECT_THAT(Values("JoinOption"), ElementsAre("163.50%", "109.00%"));
    EXPECT_FALSE(IsShown(enhance + "Cost"));
    // Level 100 is the limit until the link, so this tap sends nothing and the count stays at 99.
    Tap(enhance + "ButtonEnhance");
    EXPECT_EQ(RequestCount("api/Unit/UnitEnhanceEX"), 99);
    Screenshot("EnhanceAwaitsLink");

    Tap(enhance + "Unit/ButtonLink");
    Screenshot("Link");
    EXPECT_EQ(LinkedPartnersInBattle(), 0);
    Tap(link + "ButtonLink");
    EXPECT_FALSE(IsShown(link + "ButtonLink"));
    EXPECT_EQ(Balance(bondCrystal), crystals - 5);
    // The archer joined above, so its figure in the running battle must change at once.
    EXPECT_EQ(LinkedPartnersInBattle(), 1);
    EXPECT_TRUE(Card(archer).Find("SpriteUnitLink")->Showing());
    EXPECT_EQ(TextOf(enhance + "Cost/LabelCost2"), "[FFFFFF]x1");
    Screenshot("EnhanceLinked");

    // These are 51 taps for 50 levels; the last, at 150, sends nothing, which gives 99 + 50 = 149
    // requests.
    for (int level = 100; level <= 150; ++level) Tap(enhance + "ButtonEnhance");
    EXPECT_EQ(TextOf(enhance + "Unit/LabelLevel"), "150");
    EXPECT_EQ(RequestCount("api/Unit/UnitEnhanceEX"), 149);
    // The first effect grew by 50 * 0.50 = 25 points, the second is fixed, and the third is open
    // since the link.
    EXPECT_THAT(Values("GetOption"), ElementsAre("79.50%", "59.50%", "60.00%"));

    const std::string attackAfter = TextOf(attack);
    Restart();
    EXPECT_EQ(TextOf(attack), attackAfter);
}

TEST_F(UnitPopupTest, ALockedEffectTakesNoValueFromALaterOneAndAloneAnswersTaps) {
    SetLevel(turtle, 11);
    Open(turtle);
    // The third effect is locked and shows a text. The 5.00% belongs to the fourth and must not
    // move up into its place.
    EXPECT_THAT(Values("GetOption"), ElementsAre("10.00%", "15.00%", "After the link", "5.00%"));
    EXPECT_FALSE(CanTap(*Row(enhance + "GetOption/Option", 3).Find("Value")));
    Tap(*Row(enhance + "GetOption/Option", 2).Find("Value"));
    // Rows count from 0, so row 2 is the locked one; its message names the level 100 that the link
    // needs.
    EXPECT_THAT(TakeMessage(), testing::HasSubstr("100"));
}

TEST_F(UnitPopupTest, AUnitThatIsNotOwnedOrExploresOffersNothing) {
    Open(unicorn);
    EXPECT_THAT(Values("JoinOption"), ElementsAre("362.00%", "241.00%", "35.00%", "12.10%"));
    EXPECT_EQ(TextOf(enhance + "Unit/LabelLevel") + " " + TextOf(enhance + "Unit/Amount/Label"), "0 0/5");
    // The first two would send a request and the last would open the detail view.
    for (const char* button : {"ButtonEnhance", "ButtonJoin", "Unit"}) Tap(enhance + button);
    EXPECT_FALSE(IsShown(detail + "CharUI"));
    EXPECT_EQ(RequestCount("api/Unit/UnitEnhanceEX"), 0);

    Unit(fox).is_join = 2;
    Open(fox);
    EXPECT_EQ(TextOf(enhance + "ButtonJoin/Label"), "Exploring");
    Tap(enhance + "ButtonJoin");
    // Also covers the tap on the unicorn's join button above, as the count runs over the whole
    // test.
    EXPECT_EQ(RequestCount("api/Unit/UnitJoinEX"), 0);

    Preferences::SetText("GameLang", "ja");
    // The language is stored first, because TranslateAll gets no argument to tell it.
    Label::TranslateAll();
    Open(127001);
    Screenshot("EnhanceJapanese");
}

TEST_F(UnitPopupTest, TheLinkWaitsForBothPricesAndGoesWithThePopup) {
    SetLevel(archer, 100);
    // One crystal short of the price of five, while the 30 copies cover their five, so only one of
    // the two prices is red.
    SetBalance(bondCrystal, 4);
    Open(archer);
    Tap(enhance + "Unit/ButtonLink");
    EXPECT_EQ(TextOf(link + "AfterUnit/Amount/Label"), "30/5");
    EXPECT_EQ(At(link + "ButtonLink/LabelCost1").Get<Label>()->GetColor(), Color::Hex(0x343434));
    EXPECT_EQ(At(link + "ButtonLink/LabelCost2").Get<Label>()->GetColor(), Color::Hex(0xdf4242));
    Tap(link + "ButtonLink");
    EXPECT_EQ(RequestCount("api/Unit/UnitLinkEX"), 0);
    Screenshot("LinkShort");

    ::Post(UNIT_POPUP_CLOSE, nullptr); // as a late reply to UnitJoin does
    EXPECT_TRUE(IsAllClosed());
    Open(archer);
    EXPECT_FALSE(IsShown(link + "ButtonLink"));

    // The card has its full width again after its turning over was cut short.
    SetBalance(bondCrystal, 5);
    Tap(enhance + "Unit/ButtonLink");
    // Clicks the area directly and then plays only until the card has begun to narrow, so that the
    // back key comes in the middle of the turn.
    At(link + "ButtonLink").Get<TouchArea>()->Click();
    PlayUntil([&] { return At(enhance + "Unit").Scale().x < 1; }, 2);
    PressBack();
    Open(archer);
    EXPECT_EQ(At(enhance + "Unit").Scale().x, 1);
}

TEST_F(UnitPopupTest, WhoeverJoinsTakesTheOthersPlaceAlthoughTheReplyIsLost) {
    const std::string join = "api/Unit/UnitJoinEX";
    Open(fox);
    Tap(enhance + "ButtonJoin");
    Open(archer);
    SetFault(join, replyLost);
    Tap(enhance + "ButtonJoin");
    // Although no reply came through, the device must end with the archer joined and the fox out;
    // two joined units would be wrong.
    EXPECT_EQ(Unit(archer).is_join, 1);
    EXPECT_EQ(Unit(fox).is_join, 0);
}
