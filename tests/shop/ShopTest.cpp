#include "ShopTest.h"

#include "EventCount.h"
#include "commerce/shop/ShopRules.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "engine/Preferences.h"
#include "shell/UIManager.h"
#include "shell/widgets/Shop_Item_Ctr.h"

using testing::EndsWith;
using testing::HasSubstr;
using testing::StartsWith;

namespace {
constexpr int handful = 7811002, subscription = 7811008, attackBuff = 7814001, sackOfGold = 7814004,
              golemTickets = 7814006, crate = 7814009, advertPass = 7814010, explorersBlessing = 7814012,
              stonesForElixir = 7813001, stonesForCoins = 7812001;

int DiaAdvert() { return ProductsOfTab(ShopTab::Dia).front()->shop_id; }
} // namespace

TEST_F(GrownShopTest, EachTabListsItsProductsAndWhatPaysForThem) {
    const std::tuple<std::string, int, int> tabs[] = {
        {"Dia", 8, 0}, {"Item", 12, 2}, {"Coin", 6, 3}, {"Elixir", 3, 1}};
    for (const auto& [tab, products, currencies] : tabs) {
        OpenShop(tab);
        EXPECT_EQ(RowCount("UI/Shop/" + tab + "List/Table"), products) << tab;
        EXPECT_EQ(RowCount("UI/Shop/HaveItems"), currencies) << tab;
        Screenshot("Shop" + tab);
    }
    OpenShop("Item");
    const auto crateBoxes = Part(crate, "Goods").GetInChildren<Shop_Item_Ctr>();
    EXPECT_EQ(crateBoxes[0]->Find<Sprite>("Icon")->SpriteName(), "7814009");
    EXPECT_FALSE(crateBoxes[1]->Showing()) << "the player gets only one of its goods";

    Data().contents_open_check->guild_raid_open = 0;
    OpenShop("Coin");
    EXPECT_EQ(RowCount("UI/Shop/HaveItems"), 2);

    Tap("ResourceInfo/Gold/PlusBtn");
    EXPECT_TRUE(IsShown("UI/Shop/ItemList"));
    Tap("UI/Shop/SceneUpDown");
    Screenshot("ShopUp");
    PressBack();
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(GrownShopTest, PricesAndGoodsGrowWithEachPurchaseUpToALimit) {
    Model::r_shop& product = Product(stonesForElixir);
    auto& growth = *FindOne(Data().r_shop_price_up_list, &Model::r_shop_price_up::goods_id, stonesForElixir);
    product.price_amount = product.item_amount[0] = 100;
    growth.goods_item_rate = 1.5f;
    const auto bought = std::make_shared<Model::p_shop>(Model::p_shop{.shop_id = stonesForElixir});
    Data().p_shop_list.push_back(bought);
    const struct {
        int type, rate, limit, purchases, price, amount;
    } cases[] = {
        {0, 50, 0, 0, 100, 100}, {0, 50, 0, 2, 200, 225}, {1, 2, 0, 3, 800, 337}, {1, 2, 3, 4, 400, 225}};
    for (const auto& each : cases) {
        growth.goods_price_type = each.type;
        growth.goods_price_rate = each.rate;
        growth.limit_level = each.limit;
        bought->buy_amount = each.purchases;
        EXPECT_EQ(OfferOf(product).price, each.price);
        EXPECT_EQ(OfferOf(product).firstAmount, each.amount);
    }
    SetBalance(Item::Elixir, 150); // enough for the first price only
    OpenShop("Elixir");
    EXPECT_EQ(TextIn(stonesForElixir, "BuyCount/Label"), "Purchase no. 5");
    EXPECT_FALSE(IsOn(stonesForElixir));
    Tap(Part(stonesForElixir, "BuyBtn"));
    EXPECT_FALSE(IsShown("ItemBuyCheck"));
}

TEST_F(GrownShopTest, ANewDayClosesTheQuestionThatNamesYesterdaysPrice) {
    OpenShop("Item");
    for (int purchase = 0; purchase < 3; ++purchase) {
        Buy(sackOfGold);
        EXPECT_TRUE(TakeRewards());
    }
    Tap(Part(sackOfGold, "BuyBtn"));
    EXPECT_EQ(TextOf("ItemBuyCheck/Popup/BuyBtn/Label"), "200");
    Skip(TimeSpan::FromDays(1));
    Play(3);
    EXPECT_FALSE(IsShown("ItemBuyCheck"));
    Tap(Part(sackOfGold, "BuyBtn"));
    EXPECT_EQ(TextOf("ItemBuyCheck/Popup/BuyBtn/Label"), "50");
}

TEST_F(GrownShopTest, TheFirstTapAfterANightDoesNotPayYesterdaysPrice) {
    OpenShop("Item");
    Buy(sackOfGold);
    EXPECT_TRUE(TakeRewards());
    Tap(Part(sackOfGold, "BuyBtn"));
    Pause(TimeSpan::FromHours(20));
    At("ItemBuyCheck/Popup/BuyBtn").Get<TouchArea>()->Click(); // before an answer has set the clock
    Play(3);
    EXPECT_EQ(RequestCount(buy), 1);
}

TEST_F(GrownShopTest, ASackShowsTheGoldThatItHasPaidThoughMoreIsEarnedSince) {
    const std::string levelUp = "api/Relics/TreasureLevelUpEX";
    SetFault(levelUp, late);
    Tap("BottomUI/Button/ButtonOoparts");
    Tap("Relics/Button/Jewel");
    Tap(*Row("Relics/Jewel/Bottom/ScrollView/Grid", 2).Find("UpButton")); // raises what quests pay
    OpenShop("Item");
    const std::string offered =
        Part(sackOfGold, "Goods").GetInChildren<Shop_Item_Ctr>()[0]->Find<Label>("Label")->Text();
    Buy(sackOfGold);
    SetFault(levelUp, works);
    EXPECT_EQ("x" + GameTest::TextIn(Row("ItemGetPopUp/ScrollView/Grid", 0), "Frame/Label"), offered);
    EXPECT_NE("x" + Num::MarkNum(CalcGoldShopItem(7200)), offered) << "what a sack would give by now";
}

TEST_F(GrownShopTest, ProductsArePaidWithDiamondsElixirAndCoins) {
    const BigInteger stones = Balance(Item::MemoryStone);
    OpenShop("Item");
    Tap(Part(golemTickets, "BuyBtn"));
    Screenshot("ItemBuyCheck");
    PressBack();
    EXPECT_EQ(RequestCount(buy), 0);
    Buy(golemTickets);
    EXPECT_TRUE(TakeRewards());
    EXPECT_EQ(TextIn(golemTickets, "BuyCount/Label"), "[007D61]4/5");

    const BigInteger gold = Balance(Item::Gold), sack = CalcGoldShopItem(7200);
    EXPECT_GT(sack, 0);
    Buy(sackOfGold);
    EXPECT_TRUE(TakeRewards());
    EXPECT_GE(Balance(Item::Gold), gold + sack);
    EXPECT_EQ(TextIn(sackOfGold, "BuyBtn/Price/Label"), "100");

    OpenShop("Coin");
    Buy(stonesForCoins);
    EXPECT_TRUE(TakeRewards());
    OpenShop("Elixir");
    for (const char* price : {"5000", "10.00a"}) {
        EXPECT_EQ(TextIn(stonesForElixir, "BuyBtn/Price/Label"), price);
        Buy(stonesForElixir);
        EXPECT_TRUE(TakeRewards());
    }
    Restart();
    EXPECT_EQ(Balance(Item::Dia), 100'000 - 100 - 50);
    EXPECT_EQ(Balance(Item::DungeonTicket), 6);
    EXPECT_EQ(Balance(Item::ArenaCoin), 4800);
    EXPECT_EQ(Balance(Item::MemoryStone), stones + 100 + 50 + 50);
}

TEST_F(ShopTest, AnItemInTwoSlotsOrAmongItsOwnGoodsHasOneRunningTotal) {
    Model::r_shop& product = Product(golemTickets);
    product.item_id[1] = Item::DungeonTicket, product.item_amount[1] = 4;
    product.item_id[2] = Item::Dia, product.item_amount[2] = 30;
    OpenShop("Item");
    Buy(golemTickets);
    Restart();
    EXPECT_EQ(Balance(Item::DungeonTicket), 3 + 3 + 4);
    EXPECT_EQ(Balance(Item::Dia), 300 - 100 + 30);
}

TEST_F(ShopTest, APurchaseIsToldToTheBarAndToTheScreensOfItsGoods) {
    constexpr int costume = 1000029, weapon = 752101;
    Model::r_shop& product = Product(golemTickets);
    product.item_id[1] = costume, product.item_id[2] = weapon;
    product.item_amount[1] = product.item_amount[2] = 1;
    OpenShop("Item");
    const EventCount spent{CONSUM_DIA_EFFECT}, equipment{EQUIP_BUY}, costumes{COSTUME_REFRESH};
    for (const auto& [fault, times] : {std::pair(Refused(), 0), {works, 1}}) {
        SetFault(buy, fault);
        Buy(golemTickets);
        EXPECT_THAT((std::array{spent(), equipment(), costumes()}), testing::Each(times));
    }
}

TEST_F(ShopTest, RandomGoodsAreDrawnAmongTheFirstSlotsAndTheRestIsFixed) {
    Model::r_shop& product = Product(crate);
    product.random_goods_range = 3, product.random_goods_amount = 2;
    for (int purchase = 0; purchase < 30; ++purchase) {
        const ShopOrder bought = OrderOf(product);
        BigInteger draws;
        for (int slot = 0; slot < 3; ++slot) {
            const auto& [item, total] = bought.totals[slot];
            EXPECT_EQ(item == 0, total == 0);
            draws += (total - Balance(item)) / product.item_amount[slot];
        }
        EXPECT_EQ(draws, 2);
        EXPECT_EQ(bought.totals[4].item_count, 1);
        EXPECT_EQ(bought.drawn.back()->item_id, Item::AncientTicket);
    }
}

TEST_F(ShopTest, ABuffIsNotSoldWhileMoreThanADayOfItIsLeft) {
    OpenShop("Item");
    Data().serverTime->reset_time = ServerNow().AddSeconds(-2); // the game's clock is a little behind
    Buy(attackBuff);
    EXPECT_TRUE(IsOn(attackBuff));
    Skip(TimeSpan::FromHours(12));
    Buy(attackBuff);
    EXPECT_EQ(Balance(Item::Dia), 100);
    EXPECT_FALSE(IsOn(attackBuff));
}

TEST_F(GrownShopTest, TheExplorersBlessingShortensTripsForADay) {
    OpenShop("Item");
    Buy(explorersBlessing);
    TakeRewards();
    Tap("BottomUI/Button/ButtonContents");
    Tap("Contents/List/Explore");
    Tap(*Row("Explore/List/Table", 0).Find("Open/TimeSelect"));
    EXPECT_EQ(TextOf("Popup/TimeSelect/Buff/Label"), "23 h");
    EXPECT_EQ(GameTest::TextIn(Row("Popup/TimeSelect/Time", 0), "TimeLabel"), "03:00:00");
}

TEST_F(ShopTest, ALostOrRefusedPurchaseGivesAndTakesNothing) {
    OpenShop("Item");
    for (const auto& fault : {lost, Refused()}) {
        SetFault(buy, fault);
        Buy(golemTickets);
        EXPECT_TRUE(IsAllClosed());
        EXPECT_EQ(Balance(Item::Dia), 300);
    }
    SetFault(buy, works);
    Buy(golemTickets);
    Restart();
    EXPECT_EQ(Balance(Item::Dia), 200);
    EXPECT_EQ(Balance(Item::DungeonTicket), 6);
}

TEST_F(ShopTest, AnAdvertPaysOnlyWhenWatchedAndThenCoolsDown) {
    OpenShop("Dia");
    for (const char* answer : {R"({"advert": "closed"})", R"({"advert": "none"})"}) {
        SetPhoneAnswers(answer);
        WatchFor(DiaAdvert());
        EXPECT_EQ(RequestCount(buy), 0);
        EXPECT_TRUE(IsAllClosed());
    }
    SetPhoneAnswers("{}");
    WatchFor(DiaAdvert());
    EXPECT_TRUE(TakeRewards());
    EXPECT_EQ(Balance(Item::Dia), 350);
    EXPECT_THAT(TextIn(DiaAdvert(), "BuyCount/Label"), EndsWith("(4/5)"));

    Skip(TimeSpan::FromMinutes(10));
    EXPECT_THAT(TextIn(DiaAdvert(), "AdBtn/Line/Label"), StartsWith("00:49:"));
    Screenshot("ShopCoolDown");
    WatchFor(DiaAdvert());
    EXPECT_EQ(RequestCount(buy), 1);

    Skip(TimeSpan::FromMinutes(50));
    OpenShop("Item");
    Buy(advertPass);
    TakeRewards();
    OpenShop("Dia");
    Tap(Part(DiaAdvert(), "AdBtn"));
    EXPECT_EQ(Balance(Item::Dia), 350 - 200 + 50); // at once
}

TEST_F(ShopTest, TheShopsDotIsLitOnlyWhileItsAdvertCanBeWatched) {
    constexpr auto dot = "BottomUI/Button/ButtonShop/RedDot";
    frameRate = 10;
    Data().p_stage->boss_kill = 0;
    OpenShop("Dia");
    for (int advert = 0; advert < 5; ++advert) {
        EXPECT_TRUE(IsShown(dot));
        WatchFor(ProductsOfTab(ShopTab::Dia).front()->shop_id);
        TakeRewards();
        EXPECT_FALSE(IsShown(dot));
        Skip(TimeSpan::FromMinutes(61));
        Play(1.1);
    }
    EXPECT_FALSE(IsShown(dot)) << "sold out for today";
}

TEST_F(ShopTest, AnOrderOfTheStoreIsBookedOnceWhateverGoesWrongOnItsWay) {
    const size_t mails = StoredMail().size();
    OpenShop("Dia");
    EXPECT_EQ(TextIn(handful, "BuyBtn/Price/Label"), "USD 2.99");
    SetPhoneAnswers(R"({"store": "cancelled"})");
    Buy(handful);
    EXPECT_EQ(RequestCount(order), 0);
    Screenshot("PackageBuyCheck");
    PressBack();

    SetPhoneAnswers("{}");
    SetFault(order, Refused());
    Buy(handful);
    EXPECT_EQ(TakeMessage(), "That did not work. Please try again.");
    EXPECT_TRUE(IsShown("PackageBuyCheck"));
    PressBack();
    SetFault(order, replyLost);
    Restart();
    Play(2);
    EXPECT_EQ(TakeMessage(), "Your purchase is complete.");
    EXPECT_EQ(StoredMail().size(), mails + 1);

    OpenShop("Dia");
    SetFault(order, lost);
    Buy(handful);
    Play(4);
    EXPECT_EQ(TakeMessage(), "That did not work. Please try again.");
    EXPECT_TRUE(IsAllClosed());
    EXPECT_EQ(StoredMail().size(), mails + 1);
}

TEST_F(ShopTest, WhatIsSoldOutIsNeverPaidForAgain) {
    constexpr int blade = 7831003; // each player can buy one
    Tap("TopRightInfo/ButtonWelcomePackage");
    for (const auto& fault : {lost, works}) { // the second purchase books the order of the first
        SetFault(order, fault);
        Buy(blade);
        Play(4);
        TakeMessage();
        EXPECT_FALSE(IsShown("PackageBuyCheck"));
    }

    constexpr int other = 7831002;
    Tap(Part(other, "BuyBtn"));
    Data().p_shop_list.push_back(
        std::make_shared<Model::p_shop>(Model::p_shop{.shop_id = other, .remaining = 0}));
    Tap("PackageBuyCheck/Popup/BuyBtn");
    Play(2);
    EXPECT_FALSE(IsShown("PackageBuyCheck"));
    EXPECT_EQ(RequestCount(order), tries + 1);
}

TEST_F(ShopTest, WhatIsPaidForComesThoughAnotherDeviceWasFirstAndGearThatIsOwnedIsPaidOut) {
    const int uid = Data().p_account->player_uid;
    const struct {
        const char *button, *tab;
        int package, gearPrice, diamonds;
    } packages[] = {{"TopRightInfo/ButtonWelcomePackage", "", 7831003, 1000, 1000},
                    {"TopRightInfo/ButtonEventShop", "EventShop/Popup/Button/Term", 7825001, 4000, 2000}};
    for (const auto& [button, tab, package, gearPrice, diamonds] : packages) {
        Tap(button);
        if (*tab) Tap(tab);
        LocalServer::Post(order, {{"player_uid", uid}, {"shop_id", package}, {"order", button}});
        EXPECT_EQ(StoredMail().back().at("reward1_amount"), std::to_string(diamonds));
        Buy(package);
        EXPECT_EQ(TakeMessage(), "Your purchase is complete.");
        EXPECT_EQ(StoredMail().back().at("reward1_amount"), std::to_string(gearPrice));
        EXPECT_EQ(StoredMail().back().at("reward2_amount"), std::to_string(diamonds));
        EXPECT_EQ(PurchaseOf(package)->remaining, 0);
        PressBack();
    }
}

TEST_F(ShopTest, APackageThatStillPaysOutCountsDownInPlaceOfItsButton) {
    OpenShop("Dia");
    Buy(subscription);
    TakeMessage();
    EXPECT_FALSE(CanTap(Part(subscription, "AdBtn")));
    EXPECT_EQ(Part(subscription, "AdBtn").Get<Sprite>()->SpriteName(), "btn_up_off");
    EXPECT_THAT(TextIn(subscription, "AdBtn/Line/Label"), StartsWith("713:0")); // 05:00 and 29 days, at noon
    Screenshot("ShopRunningPackage");

    const Model::p_shop anHour{.shelf_life = 60};
    Data().serverTime->reset_time = DateTime(2027, 3, 3, 4, 30);
    EXPECT_EQ(RunningPackageEnd(anHour), DateTime(2027, 3, 3, 6));
}

// ---- the event shop and the welcome shop

TEST_F(ShopTest, TheFirstDefeatBringsAnOfferThatComesByMail) {
    Tap("TopRightInfo/ButtonEventShop");
    EXPECT_FALSE(FindRowOf(firstDefeatOffer));
    PressBack();

    for (const char* button : {"TopRightInfo/ButtonMenu", "Menu/Popup/Mission"}) Tap(button);
    for (const auto& chapter : Data().r_stage_list) chapter->boss_time = 1;
    frameRate = 10;
    PlayUntil([&] { return IsShown("UI/EventShop"); }, 600);
    Play(0.5);
    Screenshot("EventShopLimit");
    Buy(firstDefeatOffer);
    EXPECT_EQ(TakeMessage(), "Your purchase is complete.");
    EXPECT_FALSE(FindRowOf(firstDefeatOffer));
    PressBack();
    EXPECT_FALSE(IsShown("UI/EventShop"));
    PressBack();
    EXPECT_FALSE(IsShown("UI/Mission"));
    for (const char* button : {"Menu/Popup/Mail", "Mail/Popup/AllButton"}) Tap(button);
    EXPECT_EQ(Balance(Item::Dia), 300 + 50 + 500); // with the first day's attendance
}

TEST_F(ShopTest, TheMonthlyPackageIsSoldAgainAfterThirtyDays) {
    constexpr int monthly = 7821017;
    Tap("TopRightInfo/ButtonEventShop");
    Buy(monthly);
    TakeMessage();
    EXPECT_THAT(TextIn(monthly, "BuyBtn/Label"), StartsWith("719:59"));
    EXPECT_FALSE(CanTap(Part(monthly, "BuyBtn")));
    EXPECT_EQ(Part(monthly, "BuyBtn").Get<Sprite>()->SpriteName(), "btn_up_off");
    Skip(TimeSpan::FromDays(30));
    EXPECT_EQ(TextIn(monthly, "BuyBtn/Label"), "USD 14.99");
    EXPECT_EQ(Part(monthly, "BuyBtn").Get<Sprite>()->SpriteName(), "btn_up_on");
    EXPECT_TRUE(Part(monthly, "BuyBtn").Get<TouchArea>()->Touchable());

    Buy(monthly);
    EXPECT_EQ(PurchaseOf(monthly)->shelf_life / (24 * 60), 28 + 30) << "the player has come on one day only";
}

TEST_F(ShopTest, FreeProductsComeBackEachDayWeekAndMonth) {
    const std::pair<std::string, int> gifts[] = {
        {"Daily", 7822001}, {"Weekly", 7823001}, {"Monthly", 7824001}};
    const auto dots = [&] {
        std::string shown;
        for (const auto& [tab, gift] : gifts)
            shown += IsShown("EventShop/Popup/Button/" + tab + "/RedDot") ? "*" : "-";
        return shown;
    };
    Tap("TopRightInfo/ButtonEventShop");
    EXPECT_EQ(dots(), "***");
    for (const auto& [tab, gift] : gifts) {
        Tap("EventShop/Popup/Button/" + tab);
        Screenshot("EventShop" + tab);
        Buy(gift);
        EXPECT_TRUE(TakeRewards());
        EXPECT_FALSE(IsOn(gift));
    }
    WatchFor(7824009);
    EXPECT_TRUE(TakeRewards());
    EXPECT_FALSE(IsOn(7824009, "AdBtn"));
    EXPECT_THAT(LocalServer::Post(buy, LastForm(buy)), HasSubstr(R"("rt_type":[0])"));
    Screenshot("EventShopSoldOut");
    EXPECT_EQ(dots(), "---");
    EXPECT_FALSE(IsShown("TopRightInfo/ButtonEventShop/RedDot"));
    EXPECT_EQ(Balance(Item::Dia), 300 + 10 + 50 + 200);

    for (const auto& [days, shown] : {std::pair(1, "*--"), {6, "**-"}, {23, "***"}}) {
        Skip(TimeSpan::FromDays(days));
        Play(2);
        EXPECT_EQ(dots(), shown) << days;
        EXPECT_TRUE(IsShown("TopRightInfo/ButtonEventShop/RedDot"));
    }
}

TEST_F(ShopTest, NewProductsAreMarkedUntilTheirTabHasBeenSeen) {
    Product(7822004).open_time = ServerNow().AddDays(-1);
    Preferences::SetInt("EVENT_SHOP_TOP_1", 1);
    Tap("TopRightInfo/ButtonEventShop");
    EXPECT_TRUE(IsShown("EventShop/Popup/Button/Daily/NewImg"));
    EXPECT_TRUE(MakesSound("EventShop/Popup/Button/Daily"));
    EXPECT_FALSE(MakesSound("EventShop/Popup/Button/Daily")) << "it is selected already";
    EXPECT_TRUE(Part(7822004, "New").Showing());
    EXPECT_FALSE(Part(7822001, "New").Showing());
    Screenshot("EventShopNew");
    Tap("EventShop/Popup/Button/Limit");
    EXPECT_FALSE(IsShown("EventShop/Popup/Button/Daily/NewImg"));
    Tap("EventShop/Popup/Button/Daily");
    EXPECT_FALSE(Part(7822004, "New").Showing());
}

TEST_F(ShopTest, TheSaleForATimeEnds) {
    for (const auto& product : ProductsOfTab(ShopTab::Term)) product->close_time = ServerNow().AddMinutes(10);
    Tap("TopRightInfo/ButtonEventShop");
    Tap("EventShop/Popup/Button/Term");
    EXPECT_THAT(TextOf("EventShop/Popup/RemainTime/Label"), HasSubstr("00:09:"));
    Screenshot("EventShopTerm");
    Skip(TimeSpan::FromMinutes(10));
    EXPECT_EQ(TextOf("EventShop/Popup/RemainTime/Label"), "[F15A5A]The sale is over");
    EXPECT_FALSE(FindRowOf(7825001));
    Screenshot("EventShopOver");
}

TEST_F(ShopTest, TheWelcomeShopClosesWhenAllIsBought) {
    Tap("TopRightInfo/ButtonWelcomePackage");
    EXPECT_THAT(TextOf("WelcomeShop/Popup/RemainTime/Label"), StartsWith("[97DEF2]71:59:"));
    Screenshot("WelcomeShop");
    for (const int package : {7831001, 7831002, 7831003}) {
        Buy(package);
        TakeMessage();
        EXPECT_FALSE(FindRowOf(package));
    }
    EXPECT_TRUE(IsAllClosed());
    EXPECT_FALSE(IsShown("TopRightInfo/ButtonWelcomePackage"));
}

TEST_F(ShopTest, TheWelcomeShopClosesWhenItsTimeIsOver) {
    Product(7831001).end_term = 10;
    Preferences::SetText("GameLang", "ja");
    Label::TranslateAll();
    Tap("TopRightInfo/ButtonWelcomePackage");
    Screenshot("WelcomeShopJapanese");
    Skip(TimeSpan::FromMinutes(10));
    EXPECT_TRUE(IsAllClosed());
}
