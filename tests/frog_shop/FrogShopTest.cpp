/*
 * Plays the frog shop from the player's side: it taps through the draw, store and ranking tabs and
 * compares what they show with the balances and with the number of requests made. Tests of
 * failures set a fault for a request path, tap, and later set it to "works", which lets a late
 * reply arrive or the next request succeed. Skip moves the clock and Play lets the game run, so a
 * panel that should notice a new day or week gets some play time after the jump. The first two
 * tests check the prize and tier rules without opening a screen.
 */
#include "GameTest.h"
#include "commerce/frog/FrogRules.h"
#include "shell/UIManager.h"
#include "shell/popups/Rewards.h"
#include "shell/widgets/Countdown.h"

using testing::StartsWith;

namespace {

// These paths serve both SetFault and RequestCount. A lost request is repeated, and each try
// counts, so expected counts are given in terms of "tries".
constexpr const char *draw = "api/FrogShop/GachaFrogShopEX", *buy = "api/FrogShop/BuyFrogShopStoreEX",
                     *ranking = "api/FrogShop/LoadFrogShopMissionEX";

struct FrogShopTest : GameTest {
    void OpenFrogShop(const std::string& tab = "") {
        // The menu can still be open behind a shop that was just closed, and then its button must
        // not be tapped again.
        if (!IsShown("UI/Menu")) Tap("TopRightInfo/ButtonMenu");
        Tap("Menu/Popup/FrogShop");
        if (!tab.empty()) Tap("FrogShop/Popup/Button/" + tab);
    }
    /// Makes every draw give 7 memory stones, and monsters none.
    void RigDraws() {
        for (const auto& rate : Data().r_drop_rate_list) rate->drop_rate = 0;
        // A chance of 10 covers the rolls 1 to 100, as the next test shows, so a chance of 100
        // covers 1 to 1000 and this one row takes them all.
        Data().r_frog_shop_list = {std::make_shared<Model::r_frog_shop>(Item::MemoryStone, 7, 7, 100.f)};
    }
    // Ten prizes come in the popup and a single one as a line, so a test that expects no reward
    // has to look for both.
    bool IsRewardShown() { return IsShown("ItemGetPopUp") || RowCount("CenterUI/GetRewardLine") > 0; }
    // The wait covers the advert and the draw that follows it. Without a finished advert, or
    // during the cool-down, no draw follows and the wait just passes.
    void Watch() {
        Tap("FrogShopPanel/AdButton");
        Play(3.6);
    }
};

} // namespace

// Chances add up in tenths of a per cent: 10 ends at roll 100, 0.5 more at 105 and 40 more at 505.
// Roll 506 is past the last row and gives no prize, which the test writes as item 0.
TEST_F(FrogShopTest, ARollPicksTheFirstRowThatItsChancesReach) {
    const auto row = [](int item, float chance) {
        return std::make_shared<Model::r_frog_shop>(item, 1, 1, chance);
    };
    Data().r_frog_shop_list = {row(1, 10), row(2, 0.5f), row(3, 40)};
    for (const auto& [roll, item] :
         {std::pair(1, 1), {100, 1}, {101, 2}, {105, 2}, {106, 3}, {505, 3}, {506, 0}})
        EXPECT_EQ(FrogPrizeOf(roll) ? FrogPrizeOf(roll)->item_id : 0, item) << roll;
}

// The first tier is matched by its place, the tiers of rank 4 by the share of players. Place 40 of
// 200 is 20 per cent and belongs to 10 to 20, not to 20 to 30, so the upper end counts and the
// lower doesn't. Place 2 of 200 would be 1 per cent but stays out of 0 to 10, as it has a tier of
// its own. Place 0 means unranked and belongs nowhere.
TEST(FrogTiers, APlaceBelongsToOneTier) {
    const struct {
        int rank, from, to, ownRank, players;
        bool isOwn;
    } cases[] = {{2, 0, 0, 2, 200, true},     {4, 0, 10, 2, 200, false}, {4, 10, 20, 40, 200, true},
                 {4, 20, 30, 40, 200, false}, {4, 0, 10, 0, 200, false}, {4, 10, 30, 30, 100, true},
                 {4, 30, 60, 30, 100, false}};
    for (const auto& each : cases)
        EXPECT_EQ(IsOwnTier({.min_value = each.from, .max_value = each.to, .rank = each.rank},
                            {.my_ranking_count = each.ownRank, .total_ranking_count = each.players}),
                  each.isOwn)
            << each.ownRank << " in " << each.from << " to " << each.to;
}

// Eleven coins pay for ten waffles and then one. The second tap on each button comes without
// enough coins and must send nothing, which leaves two requests for four taps.
TEST_F(FrogShopTest, WafflesAreDrawnOneOrTenAtATime) {
    RigDraws();
    SetBalance(Item::FrogCoin, 11);
    OpenFrogShop();
    Play(0.6);
    Screenshot("Draw");
    Tap("FrogShopPanel/TenButton");
    EXPECT_EQ(RowCount("ItemGetPopUp/ScrollView/Grid"), 10);
    PressBack();
    EXPECT_EQ(SpriteOf("FrogShopPanel/TenButton"), "ok_btn3");
    Tap("FrogShopPanel/TenButton");
    Tap("FrogShopPanel/OneButton");
    EXPECT_EQ(RowCount("CenterUI/GetRewardLine"), 1);
    Screenshot("DrawnOne");
    Tap("FrogShopPanel/OneButton");
    EXPECT_EQ(RequestCount(draw), 2);
    // After a restart the balances come from the server, so this proves that the draws were booked
    // there too: 50 stones at first and 77 won.
    Restart();
    EXPECT_EQ(Balance(Item::FrogCoin), 0);
    EXPECT_EQ(Balance(Item::MemoryStone), 50 + 11 * 7);
}

TEST_F(FrogShopTest, ALostOrRefusedDrawShowsNothing) {
    OpenFrogShop();
    for (const auto& fault : {lost, Refused()}) {
        SetFault(draw, fault);
        Tap("FrogShopPanel/OneButton");
        EXPECT_FALSE(IsRewardShown());
        Watch();
        // A lost request is tried several times, so this leaves time for the last try before
        // looking for a reward again.
        Play(4);
        EXPECT_FALSE(IsRewardShown());
    }
    // Each fault meets two draws, one for a coin and one for an advert. A lost draw is sent
    // "tries" times and a refused one once, which makes 2 * tries + 2.
    EXPECT_EQ(RequestCount(draw), 2 * (tries + 1));
    EXPECT_EQ(Balance(Item::FrogCoin), 3);
    EXPECT_EQ(TextOf("FrogShopPanel/AdButton/Count"), "(0/3)");
    PressBack();
    EXPECT_FALSE(IsShown("UI/FrogShop"));
}

// An advert that is closed early earns no draw, while one that can't be had still does. The third
// Watch falls into the cool-down and sends nothing.
TEST_F(FrogShopTest, ThreeDrawsADayArePaidWithAnAdvert) {
    RigDraws();
    OpenFrogShop();
    SetPhoneAnswers(R"({"advert": "closed"})");
    Watch();
    EXPECT_EQ(RequestCount(draw), 0);
    SetPhoneAnswers(R"({"advert": "none"})");
    Watch();
    EXPECT_THAT(TextOf("FrogShopPanel/AdButton/Time"), StartsWith("00:"));
    Screenshot("CoolDown");
    Watch();
    EXPECT_EQ(RequestCount(draw), 1);

    PressBack(); // the time passes while it is closed
    Skip(TimeSpan::FromMinutes(31));
    OpenFrogShop();
    EXPECT_FALSE(IsShown("FrogShopPanel/AdButton/Time"));
    EXPECT_TRUE(IsShown("FrogShopPanel/AdButton/Count"));
    SetPhoneAnswers("{}");
    // The draw before the cool-down was the first of the day. Two more reach the limit, and the
    // last round shows that a further tap neither counts nor pays: the stones stay at 50 + 21.
    for (const char* count : {"(2/3)", "(3/3)", "(3/3)"}) {
        Watch();
        Skip(TimeSpan::FromMinutes(31));
        EXPECT_EQ(TextOf("FrogShopPanel/AdButton/Count"), count);
    }
    EXPECT_EQ(Balance(Item::MemoryStone), 50 + 3 * 7);

    // The shop stays open over midnight, so the count has to go back to zero without being opened
    // again.
    Skip(TimeSpan::FromDays(1));
    Play(2);
    EXPECT_EQ(TextOf("FrogShopPanel/AdButton/Count"), "(0/3)");
}

TEST_F(FrogShopTest, TheStoreTakesCakes) {
    // Looks the button up anew at each call, so no reference is kept while the store changes its
    // rows.
    const auto button = [&](int row) -> Object& {
        return *Row("StorePanel/ScrollView/Table", row).Find("BuyBtn");
    };
    OpenFrogShop("Store");
    for (const int cakes : {4, 5}) { // the store stays open
        SetBalance(Item::FrogCake, cakes);
        EXPECT_EQ(button(0).Get<Sprite>()->SpriteName(), cakes < 5 ? "btn_up_off" : "btn_up_on");
    }
    Screenshot("Store");
    // Five cakes are enough for the first product but not for the second, so no question comes up.
    Tap(button(1));
    EXPECT_FALSE(IsShown("StorePanel/Confirm"));
    // The check at the top of each round looks at the round before it, so a lost or refused
    // purchase must have shown no reward. Five cakes pay just once, so the last round also shows
    // that the failures cost nothing.
    for (const auto& fault : {lost, Refused(), works}) {
        EXPECT_FALSE(IsRewardShown());
        SetFault(buy, fault);
        Tap(button(0));
        Screenshot("StoreConfirm");
        Tap("StorePanel/Confirm/Popup/BuyBtn");
        EXPECT_FALSE(IsShown("StorePanel/Confirm"));
    }
    EXPECT_TRUE(IsRewardShown());
    EXPECT_EQ(button(0).Get<Sprite>()->SpriteName(), "btn_up_off");
    Restart();
    EXPECT_EQ(Balance(Item::FrogCake), 0);
    EXPECT_EQ(Balance(Item::MemoryChest), 1);

    SetBalance(Item::FrogCake, 100);
    OpenFrogShop("Store");
    // The reply to the first purchase arrives while the question about the second product is open.
    // It must not close that question.
    SetFault(buy, late);
    Tap(button(0));
    Tap("StorePanel/Confirm/Popup/BuyBtn");
    PressBack();
    Tap(button(1));
    SetFault(buy, works);
    EXPECT_TRUE(IsShown("StorePanel/Confirm")) << "it asks about another product";
}

TEST_F(FrogShopTest, WhoFeedsTheFrogMostWinsTheWeeksPrize) {
    OpenFrogShop("WeeklyRank");
    EXPECT_EQ(TextOf("MyRank/Place"), "-");
    EXPECT_FALSE(IsShown("MyRank/Percentile"));
    EXPECT_EQ(TextOf("MyRank/Count/Label"), "-");
    EXPECT_THAT(TextOf("WeeklyRankPanel/Time"),
                testing::MatchesRegex("[01][0-9][0-9]:[0-9][0-9]:[0-9][0-9]"));

    SetBalance(Item::FrogCoin, 200);
    Tap("FrogShop/Popup/Button/FrogShop");
    // Twelve draws of ten bring the coins from 200 to 80, and 120 waffles are enough for the first
    // place.
    while (Balance(Item::FrogCoin) > 80) {
        Tap("FrogShopPanel/TenButton");
        PressBack();
    }
    Tap("FrogShop/Popup/Button/WeeklyRank");
    EXPECT_EQ(SpriteOf("MyRank/Medal"), "rank1_icon");
    EXPECT_EQ(TextOf("MyRank/Percentile"), "Top 4%");
    Screenshot("Ranking");
    Tap("MyRank/DetailButton");
    Screenshot("Prizes");
    // The first place lies in the tier of row 0, and a place is marked in one tier only.
    EXPECT_TRUE(Row("RewardDetail/Popup/ScrollView/Table", 0).Find("Highlight")->Showing());
    EXPECT_FALSE(Row("RewardDetail/Popup/ScrollView/Table", 3).Find("Highlight")->Showing());
    PressBack();
    EXPECT_TRUE(IsShown("WeeklyRankPanel"));

    // The week has ended by the time the player comes back. The prize must be in the mail exactly
    // once, so a second copy fails the test as well.
    Restart(TimeSpan::FromDays(7));
    ChangeAccount([](Server::Account& account) {
        const auto isPrize = [](const Server::Json& mail) {
            return mail.at("reward1_id") == Item::Dia && Server::Big(mail, "reward1_amount") == 1000;
        };
        EXPECT_EQ(std::ranges::count_if(account["p_mail"], isPrize), 1);
    });
}

TEST_F(FrogShopTest, TheOpenRankingBeginsTheNewWeekAndAsksForItOnlyOnce) {
    const auto endWeek = [&] {
        Skip(TimeLeft(Data().b_frog_shop_rank->close_time));
        Play(2);
    };
    // Counts the requests from just before the week ends until 20 seconds later, long enough for a
    // repeated question to show. The count is 1 if a reply comes and "tries" if each one is lost;
    // either way the clock stays at zero.
    const auto expectAskedOnce = [&](int times, const std::string& message) {
        const int asked = RequestCount(ranking);
        endWeek();
        Play(20);
        EXPECT_EQ(TakeMessage(), message);
        EXPECT_EQ(RequestCount(ranking), asked + times);
        EXPECT_EQ(TextOf("WeeklyRankPanel/Time"), "000:00:00");
    };
    SetBalance(Item::FrogCoin, 1);
    OpenFrogShop();
    Tap("FrogShopPanel/OneButton");
    Tap("FrogShop/Popup/Button/WeeklyRank");
    EXPECT_NE(TextOf("MyRank/Place"), "-");
    endWeek();
    EXPECT_EQ(TextOf("MyRank/Place"), "-");
    EXPECT_THAT(TextOf("WeeklyRankPanel/Time"), StartsWith("167:59:"));

    // Replays the rows of the week that is about to end, so the reply's closing time has already
    // passed when it arrives. This must not start a loop of requests.
    SetFault(ranking,
             {.lists = {{"b_frog_shop_rank", server.host->ReceivedBy(ranking).reply["b_frog_shop_rank"]}}});
    expectAskedOnce(1, ""); // the server is late with the new week
    SetFault(ranking, works);
    // Loads the running week again, as endWeek needs a closing time that is still ahead.
    Tap("FrogShop/Popup/Button/WeeklyRank");
    SetFault(ranking, lost);
    expectAskedOnce(tries, "That did not work. Please try again.");

    SetFault(ranking, works);
    Tap("FrogShop/Popup/Button/WeeklyRank");
    // The new week's reply comes after the player has moved to the store, and must not bring the
    // ranking back.
    SetFault(ranking, late);
    endWeek();
    Tap("FrogShop/Popup/Button/Store");
    SetFault(ranking, works);
    EXPECT_FALSE(IsShown("WeeklyRankPanel"));
}

TEST_F(FrogShopTest, TheFrogShopAndTheRankingOpenOnlyWhileThePlayerWaitsForThem) {
    const std::pair<const char*, const char*> screens[] = {{"FrogShop", ranking},
                                                           {"Ranking", "api/Ranking/LoadStageRankingEX"}};
    for (const auto& [name, load] : screens) {
        const std::string screen = std::string("UI/") + name, entry = std::string("Menu/Popup/") + name;
        Tap("TopRightInfo/ButtonMenu");
        SetFault(load, late);
        Tap(entry);
        Tap("Menu/Popup/Help");
        SetFault(load, works);
        EXPECT_FALSE(IsShown(screen)) << "below another one";
        PressBack();

        SetFault(load, lost);
        Tap(entry);
        PressBack();
        // Lets the tries that are already under way run out, so that the count taken next can be
        // compared with a later one.
        Play(3);
        const int asked = RequestCount(load);
        Play(3);
        EXPECT_EQ(RequestCount(load), asked) << name;
        SetFault(load, works);
        Play(3);
        EXPECT_FALSE(IsShown(screen));
        EXPECT_TRUE(IsAllClosed());
    }
}

TEST_F(FrogShopTest, TheRankingIsAskedForUntilItComes) {
    SetFault(ranking, lost);
    OpenFrogShop();
    Play(3);
    // The shop needs both tables from the reply. If either is missing it stays closed and goes on
    // asking.
    for (const char* table : {"b_frog_shop_rank", "p_mission_my_rank"}) {
        const int asked = RequestCount(ranking);
        SetFault(ranking, {.missingTable = table});
        Play(3);
        EXPECT_FALSE(IsShown("UI/FrogShop"));
        ExpectErrors(2 *
                     (RequestCount(ranking) - asked)); // the reply was unreadable, and again when asked for
    }
    // No tap follows here: the shop opens by itself once a readable reply has come, and the next
    // taps rely on that.
    SetFault(ranking, works);
    Play(2);

    SetFault(ranking, late);
    Tap("FrogShop/Popup/Button/WeeklyRank");
    Tap("FrogShop/Popup/Button/Store");
    SetFault(ranking, works);
    EXPECT_FALSE(IsShown("WeeklyRankPanel"));

    SetFault(ranking, lost);
    Tap("FrogShop/Popup/Button/WeeklyRank");
    Tap("FrogShop/Popup/Button/Store");
    Play(5);
    EXPECT_TRUE(IsShown("StorePanel"));

    Tap("FrogShop/Popup/Button/WeeklyRank");
    PressBack();
    Play(2);
    const int asked = RequestCount(ranking);
    Play(3);
    EXPECT_EQ(RequestCount(ranking), asked); // not repeated once the shop is closed
}
