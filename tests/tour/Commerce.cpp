#include "Tour.h"

#include "commerce/shop/ShopRules.h"
#include "core/state/EventManager.h"
#include "engine/Preferences.h"
#include "events/EventsTest.h"
#include "shell/popups/Rewards.h"
#include "shop/ShopTest.h"

// ---- shops

using ShopTour = Tour<GrownShopTest>;
IN_EACH_LANGUAGE(ShopTour);

TEST_P(ShopTour, Tabs) {
    Tap("BottomUI/Button/ButtonShop");
    OpenTabs({{"UI/Shop/Button/Item", "ShopItem"},
              {"UI/Shop/Button/Coin", "ShopCoin"},
              {"UI/Shop/Button/Elixir", "ShopElixir"},
              {"UI/Shop/Button/Dia", "ShopDia"}});
    WatchFor(ProductsOfTab(ShopTab::Dia).front()->shop_id);
    TakeRewards();
    Tap("UI/Shop/SceneUpDown");
    CheckScreen("ShopDiaUp");
    Tap(Part(7811008, "BuyBtn"));
    CheckScreen("ShopPackageCheck");
    Tap("PackageBuyCheck/Popup/BuyBtn");
    Play(2);
    TakeMessage();
    CheckScreen("ShopRunningPackage");

    SetBalance(Item::Dia, 120);
    Tap("UI/Shop/Button/Item");
    CheckScreen("ShopItemUp");
    Tap(Part(7814009, "BuyBtn"));
    CheckScreen("ShopItemCheck");
    PressBack();
    CheckScreen("ShopItemEnd");
    Tap(Part(7814004, "BuyBtn"));
    CheckScreen("ShopGoldCheck");
    PressBack();
    Tap("UI/Shop/Button/Coin");
    CheckScreen("ShopCoinUp");
}

using EventShopTour = Tour<ShopTest>;
IN_EACH_LANGUAGE(EventShopTour);

TEST_P(EventShopTour, Tabs) {
    Data().p_shop_list.push_back(
        std::make_shared<Model::p_shop>(Model::p_shop{.shop_id = firstDefeatOffer, .remaining = 1}));
    for (const int product : {7821001, 7822004}) Product(product).open_time = ServerNow().AddDays(-1);
    for (const char* tab : {"0", "1", "4"}) Preferences::SetInt(std::string("EVENT_SHOP_TOP_") + tab, 1);
    Open("TopRightInfo/ButtonEventShop", "EventShopLimit");
    Buy(7821017);
    TakeMessage();
    CheckScreen("EventShopMonthlyPackage");
    const std::string tab = "EventShop/Popup/Button/";
    OpenTabs({{tab + "Daily", "EventShopDaily"},
              {tab + "Weekly", "EventShopWeekly"},
              {tab + "Term", "EventShopTerm"},
              {tab + "Monthly", "EventShopMonthly"}});
    Buy(7824001);
    TakeRewards();
    WatchFor(7824009);
    TakeRewards();
    CheckScreen("EventShopSoldOut");
    for (const auto& product : ProductsOfTab(ShopTab::Term)) product->close_time = ServerNow();
    Tap(tab + "Term");
    CheckScreen("EventShopOver");
    PressBack();
    Open("TopRightInfo/ButtonWelcomePackage", "WelcomeShop");
}

// ---- summons

struct SummonTour : Tour<> {
    void TakeRewards(const std::string& name) {
        PlayUntil([&] { return IsShown("ItemGetPopUp"); }, 10);
        Play(2.5);
        CheckScreen(name);
        for (int tries = 0; tries < 30 && IsShown("ItemGetPopUp"); ++tries) PressBack();
    }
};
IN_EACH_LANGUAGE(SummonTour);

TEST_P(SummonTour, Tabs) {
    Open("TopRightInfo/ButtonGacha", "SummonAttackers");
    Open("Gacha/AttackerSummon/AtkHelp", "SummonUnitRates");
    PressBack();
    OpenTabs({{"Gacha/Button/ButtonDeffender", "SummonDefenders"},
              {"Gacha/Button/ButtonAncient", "SummonAncient"}});
    Open("Gacha/AcientSummon/ActHelp", "SummonAncientRates");
    PressBack();
    Open("Gacha/AcientSummon/Summon/Ten/ButtonDia", "SummonQuestion");
    SayYes();
    Play(1.8);
    CheckScreen("SummonChest");
    TakeRewards("SummonedEquipment");
    Data().contents_open_check->ancient_equip_open = 0;
    Tap("Gacha/Button/ButtonAncient");
    CheckScreen("SummonLocked");
    Tap("Gacha/Button/ButtonDeffender");
    Open("Gacha/DeffenderSummon/DefHelp", "SummonDefenderRates");
}

TEST_P(SummonTour, ANewPartner) {
    constexpr int attackers = 9000, rarePartner = 116001;
    frameRate = 10;
    SetBalance(Item::Dia, 500);
    ChangeAccount([=](Server::Account& account) {
        account.FindOrAddRow("p_mileage", {{"gacha_origin_id", attackers}, {"gacha_count", 49}});
    });
    Tap("TopRightInfo/ButtonGacha");
    Tap("Gacha/AttackerSummon/Summon/Advert/ButtonAds");
    PlayUntil([&] { return IsShown("Gacha/UnitSummonEffect"); }, 10);
    Play(1);
    CheckScreen("SummonOrb");
    TakeRewards("SummonedPartner");
    CheckScreen("SummonAfterwards");
    ShowRewards({Reward(rarePartner, 1, true)}, {.title = TITLE_TYPE::UNIT_GET});
    PlayUntil([&] { return IsShown("UnitGetDetailPopUp"); }, 10);
    Play(0.4);
    CheckScreen("SummonNewPartner");
}

// ---- the frog

struct GrownRewards : EventsTest {
    GrownRewards()
        : EventsTest("grown") {}
};
using FrogTour = Tour<GrownRewards>;
IN_EACH_LANGUAGE(FrogTour);

TEST_P(FrogTour, Tabs) {
    const std::string tab = "FrogShop/Popup/Button/";
    SetBalance(Item::FrogCoin, 15);
    SetBalance(Item::FrogCake, 25);
    Tap("TopRightInfo/ButtonMenu");
    Open("Menu/Popup/FrogShop", "FrogDraw");
    Tap("FrogShopPanel/TenButton");
    Play(1.5);
    CheckScreen("FrogDrawnTen");
    PressBack();
    Tap("FrogShopPanel/AdButton");
    Play(3.2);
    CheckScreen("FrogDrawnOne");
    OpenTabs({{tab + "Store", "FrogStore"}, {tab + "WeeklyRank", "FrogRanking"}});
    Open("MyRank/DetailButton", "FrogPrizes");
    PressBack();
    Tap(tab + "Store");
    Tap(*Row("StorePanel/ScrollView/Table", 0).Find("BuyBtn"));
    CheckScreen("FrogStoreCheck");
    PressBack();
    ChangeAccount([](Server::Account& account) { account.accounts.Get(0)["frog_draws"].clear(); });
    Tap(tab + "WeeklyRank");
    CheckScreen("FrogNoRanking");
}

// ---- events

using EventTour = Tour<EventsTest>;
IN_EACH_LANGUAGE(EventTour);

TEST_P(EventTour, Quests) {
    for (const char* quest :
         {"r_event_guild_1", "r_event_guild_4", "r_event_day_quest", "r_event_day_summon"})
        Count(quest, 20);
    Count("r_event_guild_2", 400);
    Sync();
    Open("TopLeftUI/Event", "Events");
    OpenEvent(Guild);
    Claim(Row("Event/Guild/ScrollView/Grid", 0));
    CheckScreen("GuildEvent");
    PressBack();
    OpenEvent(Days);
    Claim(Row(dayMissions, 1));
    CheckScreen("DayEvent");
    Tap(Row(days, 2));
    CheckScreen("DayEventLocked");
    PressBack();
    OpenEvent(Level);
    CheckScreen("LevelEvent");
    CloseAll();

    for (const auto& quest : Data().r_event_list) quest->close_time = ServerNow();
    Data().p_event_list.clear();
    Tap("TopLeftUI/Event");
    CheckScreen("NoEvents");
}

TEST_P(EventTour, PointsAndCards) {
    SetBalance(Item::EventPoint, 450);
    Count("r_event_point_summon", 20);
    OpenEvent(Points);
    Claim(Row(pointQuests, 0));
    CheckScreen("PointEvent");
    Open("MonthMission/Banner/Button", "PointStore");
    Tap(*Row(products, 0).Find("BuyButton"));
    CheckScreen("PointStoreCheck");
    CloseAll();

    OpenEvent(Cards);
    TurnPair(1);
    TurnCard(PairOf(2)[0]);
    CheckScreen("CardEvent");
    Open("Card/Banner/Button", "CardRewards");
}

// ---- missions, mail, attendance and gifts

using RewardTour = Tour<RewardsTest>;
IN_EACH_LANGUAGE(RewardTour);

TEST_P(RewardTour, Missions) {
    ChangeAccount([](Server::Account& account) {
        for (const auto& [mission, count] : {std::pair(810102, 10), {810103, 1}, {810104, 3}, {810215, 12}})
            SetMissionCount(account, mission, count);
    });
    Tap("TopRightInfo/ButtonMenu");
    Open("Menu/Popup/Mission", "DailyMissions");
    Tap(*Row("DailyMission/Scrollview/Grid", 0).Find("RewardGetButton"));
    Play(3);
    OpenTabs({{"TabButton/DailyMissionButton", "DailyMissionClaimed"},
              {"TabButton/AchievementsButton", "Achievements"}});
    Tap(*Row("Achievements/Scrollview/Grid", 0).Find("GoCafeButton"));
    CheckScreen("WebPage");
    CloseAll();
    PlayUntil([&] { return IsShown("TutorialInfoCtr/Complete"); });
    CheckScreen("TutorialDone");
}

TEST_P(RewardTour, MailAndGifts) {
    ChangeAccount([](Server::Account& account) {
        SendMail(account, {"MAIL_TITLE_PURCHASE"},
                 {{Item::Dia, 1000},
                  {710203, 1},
                  {Item::UnitTicket, 30},
                  {Item::SoulStone, 12'345},
                  {Item::FrogCoin, 5}},
                 Server::paidMailDays);
        for (const int minutes : {30, 90, 30 * 60}) {
            SendMail(account, {"MAIL_TITLE_EVENT"}, {{Item::MemoryStone, 50}});
            account["p_mail"].back()["expire_time"] = account.now.AddMinutes(minutes).Text();
        }
    });
    Tap("TopRightInfo/ButtonMenu");
    Open("Menu/Popup/Mail", "Mail");
    Tap("Mail/Popup/AllButton");
    CheckScreen("NoMail");
    PressBack();
    Data().p_attendance->attendance_day = 10;
    Open("Menu/Popup/Attendance", "Attendance");
    CloseAll();

    Skip(TimeSpan::FromHours(1));
    Open("TopLeftUI/SpecialGift", "SpecialGift");
    CloseAll();
    ::Post(GIFT_REWARD_POPUP_OPEN, nullptr, {Reward(Item::Dia, 10), false, 7});
    Play(0.3);
    CheckScreen("GiftForAdvert");
}
