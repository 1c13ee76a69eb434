/*
 * Tests two kinds of gift from the offer to the paid balance, with and without an advert.
 * SetPhoneAnswers decides how the advert ends, SetFault what becomes of the claim, and the form of
 * the last claim tells whether an advert was reported. The battle's gift is offered by an event
 * and flies off after a while, whereas the timed gift waits behind an icon and stays open after a
 * failure. The expected sums start from a new player's 300 diamonds and 50 memory stones.
 */
#include "RewardsTest.h"

#include "core/state/EventManager.h"
#include "shell/popups/Rewards.h"

struct GiftsTest : RewardsTest {
    // Keeps the battle's own gifts from mixing with those that a test offers. The test of the real
    // box sets this back to 1.
    GiftsTest() { Data().contents_open_check->epi_gift_open = 0; }

    void Advert(const std::string& answer) { SetPhoneAnswers(R"({"advert": ")" + answer + R"("})"); }
    /// Taps a button, and waits as long as an advert may take to load and to play.
    void TapAndWatch(std::string_view button) {
        Tap(button);
        Play(4);
    }
    BigInteger Counted() { return Data().mission_count.total_dia_get_count; }
};

// ---- the gift of the battle

struct BattleGiftTest : GiftsTest {
    static constexpr auto claim = "api/Gift/RewardGiftEX", popup = "CenterUI/GiftAdsPopup",
                          button = "GiftAdsPopup/ButtonReward";

    /// Offers a gift as the battle's gift box does.
    void Offer(int item_id, int count, bool isJackpot = false) {
        const auto gift = Reward(item_id, count);
        ::Post(GIFT_REWARD_POPUP_OPEN, nullptr, {gift, isJackpot, 7});
        // The event goes out with the single amount and the doubling comes after it, so this order
        // matters. A jackpot of 30 is paid and counted as 60.
        if (isJackpot) gift->item_count *= 2;
    }
};

TEST_F(BattleGiftTest, ABoxOfTheSampleLeadsToThePopup) {
    Data().contents_open_check->epi_gift_open = 1;
    // A single kill is enough for a box, and the line below gives gifts without an advert a chance
    // of 0, so the box has to lead to the advert popup.
    Data().r_gift_appear->need_kill = 1;
    for (const auto& gift : Data().r_gift_list) gift->propability = gift->need_ad * 100.f;
    PlayUntil([&] { return IsShown("Unit/Gift/Box"); });
    Play(3);
    Tap("Unit/Gift/Box");
    Screenshot("GiftAds");
    TapAndWatch(button);
    EXPECT_EQ(ServerBalance(Item::Dia), 310);
    EXPECT_EQ(LastForm(claim)["ads"], 1);
}

TEST_F(BattleGiftTest, ItIsGoneAfterTenSecondsOrWithTheBackKey) {
    Offer(Item::Dia, 30);
    Play(5.5);
    // After 5.5 of the ten seconds 4.5 are left, shown as 5. The new gift replaces the old one but
    // inherits its time, so the popup is gone after 5 more seconds.
    Offer(Item::Dia, 40); // doesn't restart the countdown
    EXPECT_EQ(TextOf("GiftAdsPopup/Reward/Label"), "x40");
    EXPECT_EQ(TextOf("GiftAdsPopup/LabelMessage"), "This gift flies off in 5 s");
    Play(5);
    EXPECT_FALSE(IsShown(popup));
    Offer(Item::Dia, 30);
    PressBack();
    EXPECT_TRUE(IsAllClosed());
    EXPECT_EQ(RequestCount(claim), 0);
}

TEST_F(BattleGiftTest, ItLeavesAllWindowsInFrontAndEndsWhenABattleModeBegins) {
    // Level and chapter are raised so that the arena and the dungeon can be entered.
    Data().p_account->player_level = 200;
    Data().p_info->last_chapter_id = Data().r_dungeon_list.front()->need_chapter_id;
    Tap("BottomUI/Button/ButtonContents");
    const std::pair<const char*, const char*> windows[] = {{"TopRightInfo/ButtonEventShop", "UI/EventShop"},
                                                           {"TopRightInfo/ButtonMenu", "UI/Menu"},
                                                           {"Contents/List/Arena", "UI/Arena"}};
    for (const auto& [entry, window] : windows) {
        // The gift comes once before the window opens and once while it is open. Both times the
        // window covers it, the first back key closes the window and the second one the gift.
        for (const bool isCollected : {false, true}) { // collected gifts may come while a window is open
            if (!isCollected) Offer(Item::Dia, 30);
            Tap(entry);
            if (isCollected) Offer(Item::Dia, 30);
            EXPECT_FALSE(CanTap(button)) << window;
            PressBack();
            EXPECT_FALSE(IsShown(window));
            EXPECT_TRUE(CanTap(button)) << window;
            PressBack();
            EXPECT_FALSE(IsShown(popup));
        }
    }
    Tap("Contents/List/Dungeon");
    Offer(Item::Dia, 30);
    Tap(*Row("GolemDungeon/ScrollView/Table", 0).Find("ButtonJoin"));
    Tap("DungeonJoin/ButtonJoin");
    EXPECT_FALSE(IsShown(popup));
}

// The second gift replaces the first in the popup while the advert for the first is still running.
// The claim must keep to the gift that was tapped: 300 + 60 diamonds, and no memory stones yet.
TEST_F(BattleGiftTest, TheJackpotThatWasTappedIsPaidAlthoughAnotherGiftCame) {
    Offer(Item::Dia, 30, true);
    Tap(button);
    Offer(Item::MemoryStone, 5);
    PlayUntil([&] { return IsRewardLineShown("CenterUI/GetRewardLine2"); }, 10);
    EXPECT_EQ(ServerBalance(Item::Dia), 360);
    EXPECT_EQ(Counted(), 60);
    EXPECT_EQ(Balance(Item::MemoryStone), 50);

    // The second gift is still on offer. With the buff it is paid without waiting for an advert,
    // and the claim reports "ads" as 1 all the same.
    Data().p_buff->epi_qz_ad_buff = ServerNow().AddDays(1);
    Tap(button); // the buff makes the advert unnecessary
    EXPECT_EQ(Balance(Item::MemoryStone), 55);
    EXPECT_EQ(LastForm(claim)["ads"], 1);
}

TEST_F(BattleGiftTest, FailuresShowNothingAndAMissingAdvertPaysAllTheSame) {
    // The advert is closed early, the claim is lost, or the reply lacks a table while the server
    // books nothing.
    const std::pair<const char*, Server::Fault> failures[] = {
        {"closed", works}, {"earned", lost}, {"earned", {.missingTable = "p_item", .isDryRun = true}}};
    for (const auto& [advert, fault] : failures) {
        Advert(advert);
        SetFault(claim, fault);
        Offer(Item::Dia, 30);
        TapAndWatch(button);
        Play(4);
        EXPECT_TRUE(IsAllClosed());
        EXPECT_FALSE(IsRewardLineShown());
        EXPECT_EQ(Counted(), 0);
    }
    Advert("none");
    SetFault(claim, works);
    Offer(Item::Dia, 30);
    TapAndWatch(button);
    EXPECT_EQ(LastForm(claim)["ads"], 0);
    // 300 + 30 also proves that none of the three failed rounds was paid on the server.
    EXPECT_EQ(ServerBalance(Item::Dia), 330);
    EXPECT_TRUE(IsAllClosed());
}

// ---- the timed gift, here of 200 diamonds

struct SpecialGiftTest : GiftsTest {
    static constexpr auto claim = "api/Gift/SpecialRewardGiftEX", popup = "CenterUI/SpecialRewardPopup",
                          icon = "TopLeftUI/SpecialGift", take = "SpecialRewardPopup/Reward1/ButtonReward",
                          twice = "SpecialRewardPopup/Reward2/ButtonReward",
                          rewards = "CenterUI/ItemGetPopUp";

    // The gift is set on the server and in the game's own data, as the server pays by the one and
    // the popup shows the other. After an hour it is due, and the icon opens the popup that each
    // test starts with.
    SpecialGiftTest() {
        ChangeAccount([](Server::Account& account) { account.SingleRow("p_special_gift")["gift_id"] = 1; });
        Data().p_special_gift->gift_id = 1;
        Skip(TimeSpan::FromHours(1));
        Tap(icon);
    }
};

// The balance rises by 2 * 200 to 700, but missions count the plain 200. The battle's jackpot
// differs, as it counts its doubled amount.
TEST_F(SpecialGiftTest, AnAdvertDoublesItButNotItsCountForMissions) {
    Screenshot("SpecialGift");
    EXPECT_EQ(TextOf("SpecialRewardPopup/Reward2/Item/Label"), "x400");
    TapAndWatch(twice);
    EXPECT_TRUE(IsShown(rewards));
    EXPECT_EQ(ServerBalance(Item::Dia), 700);
    EXPECT_EQ(Counted(), 200);
    CloseAll();
    Tap(icon); // the next gift isn't due
    EXPECT_FALSE(IsShown(popup));
}

TEST_F(SpecialGiftTest, ThePassDoublesItAtOnce) {
    Data().p_buff->summon_dia_ad_buff = ServerNow().AddDays(1);
    // A plain Tap without waiting is enough here, because no advert is played. This claim sends
    // its mark as the text "1", the battle's claim as a number.
    Tap(twice);
    EXPECT_EQ(Balance(Item::Dia), 700);
    EXPECT_EQ(LastForm(claim)["is_ads"], "1");
    CloseAll();
}

// While the first claim waits for its reply, neither the other button nor closing and reopening
// the popup may start a second one. The plain 200 are paid once: 300 + 200.
TEST_F(SpecialGiftTest, OnlyOneClaimRunsAtATime) {
    SetFault(claim, late);
    Tap(take);
    TapAndWatch(twice);
    Tap("SpecialRewardPopup/Close");
    Tap(icon);
    Tap(take);
    SetFault(claim, works);
    Play(1);
    EXPECT_EQ(RequestCount(claim), 1);
    EXPECT_EQ(Balance(Item::Dia), 500);
}

TEST_F(SpecialGiftTest, AfterAFailureItStaysOpenAndCanBeClaimedAgain) {
    const std::pair<const char*, Server::Fault> failures[] = {
        {"closed", works}, {"earned", lost}, {"earned", {.missingTable = "p_item", .isDryRun = true}}};
    for (const auto& [advert, fault] : failures) {
        Advert(advert);
        SetFault(claim, fault);
        TapAndWatch(twice);
        Play(4);
        EXPECT_TRUE(IsShown(popup));
        EXPECT_FALSE(IsShown(rewards));
        EXPECT_EQ(Counted(), 0);
        // One back key must leave nothing open, so the failure has put no message or second window
        // over the popup.
        PressBack();
        EXPECT_TRUE(IsAllClosed());
        Tap(icon);
    }
    Advert("none");
    // The server books the claim but its reply never arrives. The gift is still paid just once,
    // and doubled although there was no advert: 300 + 400.
    SetFault(claim, replyLost);
    TapAndWatch(twice);
    EXPECT_EQ(ServerBalance(Item::Dia), 700);
    CloseAll();
}
