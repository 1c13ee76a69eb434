#include "GameTest.h"

#include "core/Lookup.h"
#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "shell/services/IAPManager.h"

struct StoreTest : GameTest {
    static constexpr int diamonds = 7811002, moreDiamonds = 7811003;
    static constexpr auto order = "api/Shop/BuyOrderShopItemEX";
    std::vector<std::string> orders; // reported by Purchase

    /// Buys a product as a shop's row does, and returns the message that follows.
    std::string Buy(int shop_id) {
        IAPManager::Ins().Purchase(shop_id, {&Data(), [this, shop_id](const std::string& paid) {
                                                 orders.push_back(paid);
                                                 IAPManager::Ins().BookOrder(shop_id, paid, {});
                                             }});
        Play(1.5);
        return TakeMessage();
    }
    int Booked() {
        int count = 0;
        ChangeAccount([&](Server::Account& account) {
            for (const auto& mail : account["p_mail"])
                count += mail.at("mail_title") == "MAIL_TITLE_PURCHASE";
        });
        return count;
    }
    static bool IsPending(int shop_id) {
        return Store::Ins().PendingOrder("j_" + std::to_string(shop_id)).has_value();
    }
};

TEST_F(StoreTest, OnlyWhatIsPaidIsBookedAndNoOutcomeLeavesTheTapsBlocked) {
    const std::string unreachable = Message::GetMessage("IAP_FAILED_TXT"),
                      thanks = Message::GetMessage("BUY_END_TXT");
    const struct {
        std::string answer, message;
        int booked;
    } outcomes[] = {{"cancelled", "", 0},
                    {"declined", "", 0},
                    {"unavailable", unreachable, 0},
                    {"bought", thanks, 1},
                    {"bought", thanks, 2}};
    for (const auto& each : outcomes) {
        SetPhoneAnswers(R"({"store": ")" + each.answer + R"("})");
        EXPECT_EQ(Buy(diamonds), each.message) << each.answer;
        EXPECT_EQ(Booked(), each.booked) << each.answer;
        EXPECT_TRUE(IsAllClosed() && !IsPending(diamonds)) << each.answer;
    }

    EXPECT_EQ(IAPManager::Ins().GetPrice(diamonds), "USD 2.99");
    SetPhoneAnswers(R"({"store": "failed"})");
    Restart();
    EXPECT_EQ(Buy(diamonds), unreachable);
    EXPECT_EQ(IAPManager::Ins().GetPrice(diamonds), "0");
}

TEST_F(StoreTest, WhatWasPaidForWaitsNearlyAYearInTheMailbox) {
    Buy(diamonds);
    Restart(TimeSpan::FromDays(360));
    LocalServer::Post("api/Mail/LoadMailEX", {{"player_uid", Data().p_account->player_uid}});
    EXPECT_EQ(Booked(), 1);
}

TEST_F(StoreTest, AnOrderThatGetsLostIsBookedExactlyOnceAtTheNextTryOrTheNextStart) {
    int booked = 0;
    for (const auto& fault : {lost, Refused(0)})
        for (const bool restarts : {false, true}) {
            SetFault(order, fault);
            std::string messages = Buy(diamonds);
            Play(4);
            messages += TakeMessage();
            EXPECT_EQ(messages, Message::GetMessage("COMMON_REQUEST_FAILED"));
            EXPECT_TRUE(IsPending(diamonds));
            if (restarts) {
                Restart();
                EXPECT_TRUE(IsAllClosed()) << "there is nothing to try again";
                Play(4);
                EXPECT_EQ(TakeMessage(), "");
            }
            SetFault(order, works);
            if (restarts) {
                Restart();
                TakeMessage();
            } else {
                Buy(diamonds);
            }
            EXPECT_FALSE(IsPending(diamonds));
            EXPECT_EQ(Booked(), ++booked);
            EXPECT_TRUE(IsAllClosed());
        }
}

TEST_F(StoreTest, AnOrderIsBookedAtItsBuyersNextLoginAndForNobodyElse) {
    const auto signInAs = [this](const char* button) {
        Preferences::SetText("account_id", ""); // else the game signs in by itself
        Scenes::Load("StartScene");
        Step();
        SignIn(button);
        TakeMessage();
        return Data().p_account->player_uid;
    };
    const int buyer = Data().p_account->player_uid;
    SetFault(order, lost);
    IAPManager::Ins().Purchase(diamonds, {&Data(), [this](const std::string& paid) {
                                              orders.push_back(paid);
                                              IAPManager::Ins().BookOrder(diamonds, paid, {});
                                          }});
    Play(1);
    const int another = signInAs("btnGoogle");
    SetFault(order, works);
    ASSERT_NE(another, buyer);
    EXPECT_EQ(Booked(), 0);
    Buy(diamonds);
    EXPECT_EQ(Booked(), 1) << "this player's own";

    ASSERT_EQ(signInAs("btnGuest"), buyer);
    EXPECT_EQ(Booked(), 1);
    EXPECT_FALSE(IsPending(diamonds));
    const Form repeated = {{"player_uid", another}, {"shop_id", diamonds}, {"order", orders.at(0)}};
    EXPECT_EQ(Document(LocalServer::Post(order, repeated)).First<int>("rt_type"), 0);
}

TEST_F(StoreTest, WhoBuysWhatIsJustBeingBookedPaysOnce) {
    SetFault(order, lost);
    Buy(diamonds);
    Play(4);
    TakeMessage();
    SetFault(order, late);
    Restart();
    Play(1);
    EXPECT_EQ(server.host->HeldAnswerCount(), 1);
    IAPManager::Ins().Purchase(diamonds, {&Data(), [](const std::string& paid) {
                                              IAPManager::Ins().BookOrder(diamonds, paid, {});
                                          }});
    SetFault(order, works);
    Play(2);
    EXPECT_EQ(Booked(), 1);
    EXPECT_FALSE(IsPending(diamonds));
    EXPECT_EQ(TakeMessage(), Message::GetMessage("BUY_END_TXT"));
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(StoreTest, AScreensActionGetsNeitherAnotherProductsOrderNorOneAfterItsPurchaseFailed) {
    SetPhoneAnswers(R"({"store": "cancelled"})");
    IAPManager::Ins().Purchase(diamonds,
                               {&Data(), [this](const std::string& paid) { orders.push_back(paid); }});
    IAPManager::Ins().ProcessPurchase("j_7811003", "of another product");
    Play(1);
    EXPECT_EQ(LastForm(order)["shop_id"], moreDiamonds);
    IAPManager::Ins().ProcessPurchase("j_7811002", "late");
    Play(1);
    EXPECT_THAT(orders, testing::IsEmpty());
    EXPECT_EQ(Booked(), 2);
}

TEST_F(StoreTest, APackageTellsOfEachPieceOfEquipmentAndOnceOfItsCostumes) {
    std::vector<EVENT_TYPE> events;
    for (const EVENT_TYPE type : {EQUIP_BUY, COSTUME_REFRESH}) {
        EventManager::Ins().RemoveEvent(type);
        EventManager::Ins().AddListener(
            type, {&Data(), [&](EVENT_TYPE posted, auto&&...) { events.push_back(posted); }});
    }
    const auto package = FindFirst(Data().r_shop_list, &Model::r_shop::shop_id, diamonds);
    package->item_id = {751101, 1000012, 752101, 1000013, Item::Dia};
    IAPManager::Ins().CheckRefresh(diamonds);
    EXPECT_THAT(events, testing::ElementsAre(EQUIP_BUY, EQUIP_BUY, COSTUME_REFRESH));
}

TEST(StorePriceTest, APriceKeepsItsFraction) {
    EXPECT_EQ(StorePriceText(980, "JPY"), "¥ 980");
    EXPECT_EQ(StorePriceText(1490, "TWD"), "NT$ 1,490");
    EXPECT_EQ(StorePriceText(4.99, "USD"), "USD 4.99");
    EXPECT_EQ(StorePriceText(1200.05, "EUR"), "EUR 1,200.05");
}
