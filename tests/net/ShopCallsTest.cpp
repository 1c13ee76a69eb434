#include "CallTest.h"
#include "core/state/EventManager.h"
#include "engine/ui/TouchArea.h"

#include <nlohmann/json.hpp>

using testing::ElementsAre;
using testing::IsEmpty;

struct ShopCallsTest : CallTest {
    std::vector<std::string> shown; // by the popup after a purchase

    ShopCallsTest() {
        Data().shopGold = 10;
        hooks.showPurchase = {&screen, [this](const Model::List<Model::reward_item>& items) {
                                  for (const auto& item : items)
                                      shown.push_back(std::to_string(item->item_id) + " x " +
                                                      item->item_count.Text());
                              }};
    }
};

TEST_F(ShopCallsTest, APurchaseShowsWhatItHasGiven) {
    using namespace Item;
    const auto drawn = std::make_shared<Model::reward_item>(710202, 1);
    const struct {
        const char* what;
        int shop;
        int goods;
        std::vector<Model::reward> items; // new balances; the player has 50 memory stones
        Model::List<Model::reward_item> rewards;
        bool isOnlyAd;
        std::vector<std::string> shown;
        int ends; // how often SHOP_BUY_END is posted
    } cases[] = {
        {"the product's items", 7814006, Dia, {{DungeonTicket, 6}}, {}, false, {"710108 x 3"}, 1},
        {"the gain where goods grow", 7813001, Elixir, {{MemoryStone, 130}}, {}, false, {"710107 x 80"}, 1},
        {"gold by what a kill gives", 7814004, Dia, {{Gold, 9}}, {}, false, {"710103 x 36360"}, 1},
        {"no buffs", 7814001, Dia, {{AttackBuff, 1}}, {}, false, {}, 1},
        {"what was drawn", 7814009, Dia, {{710202, 1}}, {drawn}, false, {"710202 x 1"}, 1},
        {"nothing after an advert for a mode", 7851001, 1, {}, {}, true, {}, 0},
    };
    int ends = 0;
    EventManager::Ins().AddListener(SHOP_BUY_END,
                                    {&screen, [&](EVENT_TYPE, Component*, const Parameters&) { ++ends; }});
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        results.clear();
        shown.clear();
        ends = 0;
        calls.BuyShopItem(each.shop, each.goods, 7, each.items, each.rewards, end, each.isOnlyAd);
        WaitForEnd();
        EXPECT_THAT(results, ElementsAre("1"));
        EXPECT_EQ(shown, each.shown);
        EXPECT_EQ(ends, each.ends);
    }
    EXPECT_GT(data.p_buff->attack_up, data.serverTime->reset_time);
}

TEST_F(ShopCallsTest, AnOrderIsBookedOnceAndBringsWhatItGaveHoweverOftenItComes) {
    const auto before = data.p_costume_list;
    for (int i = 0; i < 2; ++i) {
        data.p_shop_list.clear(); // as after a start that began before the order was booked
        data.p_costume_list = before;
        data.p_costume_option_list.clear();
        data.p_costume_profile_option_list.clear();
        RESULT_OF(BuyShopItemOrder(7825001, "order 1", end));
        EXPECT_THAT(results, ElementsAre("1"));
        EXPECT_EQ(data.p_shop_list.size(), 1u);
        EXPECT_EQ(data.p_costume_list.size(), before.size() + 2);
    }
    // The order gives a costume for each of the two characters, of which only one counts for this player. The
    // rest comes by mail.
    EXPECT_EQ(data.p_costume_option_list.size(), 1u);
    EXPECT_EQ(data.p_costume_profile_option_list.size(), 1u);
    RESULT_OF(LoadMail(end));
    const auto isPurchase = [](const auto& mail) { return mail->mail_title == "Your purchase"; };
    EXPECT_EQ(std::ranges::count_if(data.p_mail_list, isPurchase), 1);

    // The server refuses an order for a product that is paid in the game. Without a callback nobody confirms
    // it, so it stays pending in the store.
    results.clear();
    calls.BuyShopItemOrder(7814006, "order 2", end);
    Until([this] { return !clicksBlocked; });
    EXPECT_THAT(results, IsEmpty());
}

TEST_F(ShopCallsTest, EachPurchaseOfADailyPackagePaysThirtyTimesUntilTheCountdownEnds) {
    constexpr int subscription = 7811008;
    const auto countdownEnd = [this] {
        return data.p_reset->reset_time.AddMinutes(data.p_shop_list.at(0)->shelf_life);
    };
    const auto payments = [this] {
        int count = 0;
        Change([&](Server::Account& account) {
            for (const auto& mail : account["p_mail"]) count += mail.at("mail_title") == "MAIL_TITLE_PACKAGE";
        });
        return count;
    };
    RESULT_OF(BuyShopItemOrder(subscription, "first package", end));
    EXPECT_EQ(countdownEnd(), DateTime(2026, 2, 5, 5, 1)); // the first payment comes on January 7
    for (int day = 1; day <= 61; ++day) {
        if (day == 10) RESULT_OF(BuyShopItemOrder(subscription, "second package", end));
        const DateTime lastMinute = countdownEnd();
        now = data.p_reset->reset_time;
        RESULT_OF(CoNextDay(end));
        EXPECT_EQ(payments(), std::min(day, 60));
        if (day == 60) EXPECT_EQ(lastMinute, now.load().AddMinutes(1));
    }
}

TEST_F(ShopCallsTest, ADrawMarksTheFirstOfWhatIsNew) {
    const auto unit = [&](int id) {
        return Server::Json{{"player_uid", 1}, {"unit_id", id}, {"enhance_lv", 1},
                            {"link", 0},       {"is_join", 0},  {"amount", 1}};
    };
    const auto result = [](int id) { return Server::Json{{"unit_id", id}}; };
    server->host->SetFault(
        "api/Gacha/GachaEX",
        {.lists = {{"p_unit", {unit(111003), unit(111001)}},
                   {"gacha_unit_result", {result(111001), result(111003), result(111003)}}}});
    const WeakRef<Object> button = World::Scene().NewChild("button");
    button->Add<TouchArea>().SetTouchable(false);
    std::vector<int> drawn;
    const DataUpdateManager::GachaCallback drawEnd(&screen,
                                                   [&](int code, const std::vector<int>& units, auto) {
                                                       results.push_back(std::to_string(code));
                                                       drawn = units;
                                                   });
    calls.Gacha(9001, Item::Dia, 200, 51, drawEnd, nullptr, -1);
    calls.Gacha(9001, Item::Dia, 200, 51, drawEnd, button, -1); // while the first is under way
    EXPECT_TRUE(button->Get<TouchArea>()->Touchable());
    WaitForEnd();

    EXPECT_THAT(results, ElementsAre("1"));
    EXPECT_THAT(drawn, ElementsAre(111003, 111001));
    std::vector<bool> isNew;
    for (const auto& each : data.gacha_unit_result_list) isNew.push_back(each->isNew);
    EXPECT_THAT(isNew, ElementsAre(false, true, false));
    const auto received = server->host->ReceivedBy("api/Gacha/GachaEX");
    EXPECT_EQ(received.count, 1);
    EXPECT_EQ(received.form.at("cur_amount"), "300"); // the balance before, as text

    results.clear();
    calls.Gacha(9003, Item::Elixir, 0, 51, drawEnd, nullptr, 4);
    WaitForEnd();
    EXPECT_EQ(server->host->ReceivedBy("api/Gacha/GachaEX").form.at("cur_amount"), 4);
}
