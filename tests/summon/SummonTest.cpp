#include "GameTest.h"
#include "core/Lookup.h"
#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "shell/UIManager.h"

using testing::StartsWith;

namespace {

constexpr const char *draw = "api/Gacha/GachaEX", *claim = "api/Gacha/GachaMileageEX";

struct SummonTest : GameTest {
    SummonTest()
        : GameTest("grown") {
        Preferences::SetInt("SETTING_DIRECT_ANIMA", 0);
        Tap("TopRightInfo/ButtonGacha");
    }

    /// The path of something on the attackers' tab.
    static std::string Offer(const std::string& path) { return "Gacha/AttackerSummon/Summon/" + path; }
    void WaitForRewards() {
        PlayUntil([&] { return IsShown("ItemGetPopUp"); }, 10);
        Play(1.1);
    }
    void CloseRewards() {
        for (int tries = 0; tries < 30 && IsShown("ItemGetPopUp"); ++tries) PressBack();
        ASSERT_FALSE(IsShown("ItemGetPopUp"));
    }
    /// Closes the reward popup, and returns the number of its boxes.
    int TakeRewards() {
        WaitForRewards();
        const int boxes = RowCount("ItemGetPopUp/ScrollView/Grid");
        CloseRewards();
        return boxes;
    }
    /// Begins the effect that the summon screen plays for a draw of these units.
    void PostDraw(std::vector<int> units, Callback<> finish) {
        ::Post(GACHA, nullptr, {units, Model::List<Model::p_ancient_equip>(), finish});
    }
    int Copies() {
        int copies = 0;
        for (const auto& [id, unit] : Data().p_unit_list) copies += unit->amount;
        return copies;
    }
};

} // namespace

TEST_F(SummonTest, TicketsAndDiamondsBringPartnersAndMemoryStones) {
    const BigInteger stones = Balance(Item::MemoryStone);
    const int copies = Copies();
    Screenshot("Attackers");
    Tap(Offer("Ten/ButtonTicket"));
    PressBack(); // blocked
    EXPECT_EQ(TakeRewards(), 11);
    EXPECT_GT(Copies(), copies);
    EXPECT_GE(Balance(Item::MemoryStone), stones + 10);
    EXPECT_LE(Balance(Item::MemoryStone), stones + 50);
    ChangeAccount([](Server::Account& account) {
        for (const auto& [mission, count] : {std::pair(810102, 10), {810215, 10}, {810222, 10}, {810216, 0}})
            EXPECT_EQ(
                Server::Big(Server::GetRow(account["p_mission"], "mission_id", mission), "current_count"),
                count)
                << mission;
    });

    Tap(Offer("One/ButtonDia"));
    SayNo();
    EXPECT_EQ(RequestCount(draw), 1);
    Tap(Offer("One/ButtonDia"));
    SetBalance(Item::Dia, 150); // while the popup asks for a confirmation
    SayYes();
    EXPECT_EQ(TakeRewards(), 2);
    EXPECT_EQ(TextOf("Gacha/Dia/Label"), "50");
    EXPECT_EQ(SpriteOf(Offer("One/ButtonDia")), "ok_btn3");
    Tap(Offer("One/ButtonDia"));
    EXPECT_FALSE(IsShown("PF_CommonYesNo"));

    Restart();
    EXPECT_EQ(Balance(Item::UnitTicket), 90);
    EXPECT_EQ(Balance(Item::Dia), 50);
}

TEST_F(SummonTest, ThePriceInElixirDoublesUntilTheNextDay) {
    for (const int draws : {0, 1}) {
        Tap(Offer("Elixir/ButtonElixir"));
        EXPECT_EQ(LastForm(draw).at("cur_amount"), draws);
        TakeRewards();
    }
    EXPECT_EQ(TextOf(Offer("Elixir/BuyCount/Label")), "Summon no. 3");
    Restart();
    Ui().gachaPopupCtr->Open();
    EXPECT_EQ(TextOf(Offer("Elixir/ButtonElixir/Label")), "8000");
    Skip(TimeSpan::FromDays(1));
    Play(3);
    EXPECT_EQ(TextOf(Offer("Elixir/ButtonElixir/Label")), "2000");
}

TEST_F(SummonTest, AnAdvertGivesADrawEveryThreeHours) {
    SetPhoneAnswers(R"({"advert": "closed"})");
    Tap(Offer("Advert/ButtonAds"));
    Play(4);
    EXPECT_EQ(RequestCount(draw), 0);

    SetPhoneAnswers("{}");
    Tap(Offer("Advert/ButtonAds"));
    WaitForRewards();
    EXPECT_TRUE(IsShown("ItemGetPopUp/btnClose"));
    CloseRewards();
    EXPECT_THAT(TextOf(Offer("Advert/Time/Label")), StartsWith("02 : 59 : "));
    EXPECT_FALSE(IsShown(Offer("Advert/RedDot")));
    Screenshot("AdvertWaits");
    Tap(Offer("Advert/ButtonAds"));
    Play(4);
    EXPECT_EQ(RequestCount(draw), 1);

    Skip(TimeSpan::FromHours(3));
    EXPECT_TRUE(IsShown(Offer("Advert/RedDot")));
    SetPhoneAnswers(R"({"advert": "none"})");
    Tap(Offer("Advert/ButtonAds"));
    EXPECT_EQ(TakeRewards(), 2);
    EXPECT_EQ(Balance(Item::Dia), 100'000);
}

TEST_F(SummonTest, WithThePassTheFreeDrawsNeedNoAdvertAndTheLastOnePutsOutTheDot) {
    constexpr auto dot = "TopRightInfo/ButtonGacha/RedDot";
    Data().p_buff->summon_dia_ad_buff = ServerNow().AddDays(1);
    SetPhoneAnswers(R"({"advert": "closed"})");
    frameRate = 10;
    const std::pair<std::string, std::string> tabs[] = {{"ButtonAttacker", "AttackerSummon"},
                                                        {"ButtonDeffender", "DeffenderSummon"},
                                                        {"ButtonAncient", "AcientSummon"}};
    for (const auto& [button, panel] : tabs) {
        EXPECT_TRUE(IsShown(dot));
        Tap("Gacha/Button/" + button);
        Tap("Gacha/" + panel + "/Summon/Advert/ButtonAds");
        TakeRewards();
    }
    EXPECT_FALSE(IsShown(dot));
}

TEST_F(SummonTest, ADrawThatEndsAfterTheScreenHasClosedStillShowsItsRewards) {
    Tap(Offer("Advert/ButtonAds"));
    Ui().gachaPopupCtr->Close();
    EXPECT_EQ(TakeRewards(), 2);
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(SummonTest, ALostOrRefusedDrawCostsNothingAndLeavesTheRowUsable) {
    for (const auto& fault : {lost, Refused()}) {
        SetFault(draw, fault);
        Tap(Offer("One/ButtonTicket"));
        Tap(Offer("One/ButtonDia"));
        SayYes();
        EXPECT_FALSE(IsShown("Gacha/UnitSummonEffect"));
    }
    EXPECT_EQ(RequestCount(draw), 2 * (tries + 1));
    PressBack();
    EXPECT_TRUE(IsAllClosed());
    Restart();
    EXPECT_EQ(Balance(Item::UnitTicket), 100);
    EXPECT_EQ(Balance(Item::Dia), 100'000);
}

TEST_F(SummonTest, TheOrbBurstsInTheColourOfTheRarestUnit) {
    const std::pair<int, std::string> cases[] = {
        {112001, "2_C"}, {114001, "2_C_purple"}, {115001, "2_C_rainbow"}};
    int finished = 0;
    const Callback<> finish{&Data(), [&] { ++finished; }};
    for (const auto& [unit, orb] : cases) {
        finished = 0;
        PostDraw({111001, unit}, finish);
        Play(0.5);
        Screenshot("Gathering");
        Play(0.9);
        EXPECT_EQ(SpriteOf("UnitSummonEffect/BG_Spr/Incubate_Spr/Orb"), orb);
        Screenshot("Burst" + orb);
        Play(1.3);
        EXPECT_EQ(finished, 0);
        Play(0.3);
        EXPECT_EQ(finished, 1);
        Play(0.6);
        EXPECT_FALSE(IsShown("Gacha/UnitSummonEffect"));
    }
    PostDraw({}, finish);
    EXPECT_EQ(finished, 2);
}

TEST_F(SummonTest, ANewRarePartnerIntroducesItself) {
    const std::string info = "UnitGetDetailPopUp/CharUI/AnchorBottom/CharInfo/";
    Preferences::SetInt("SETTING_DIRECT_ANIMA", 1);
    SetBalance(Item::UnitTicket, 3000);
    frameRate = 10;
    const auto isRare = [](const auto& drawn) { return drawn->unit_id >= 115001; };
    for (int draws = 0; draws < 30; ++draws) {
        Tap(Offer("Thirty/ButtonTicket"));
        if (std::ranges::any_of(Data().gacha_unit_result_list, isRare)) break;
        TakeRewards();
    }
    const int rare = (*std::ranges::find_if(Data().gacha_unit_result_list, isRare))->unit_id;
    PlayUntil([&] { return IsShown("UnitGetDetailPopUp"); }, 30);
    Play(0.6);
    Screenshot("NewPartner");
    EXPECT_EQ(TextOf(info + "LabelName"), Message::GetMessage("r_unit_name_" + std::to_string(rare)));
    EXPECT_EQ(RowCount(info + "grade"), rare % 10);
    Tap("UnitGetDetailPopUp/CharUI/AnchorTop/btnClose");
    EXPECT_TRUE(IsShown("ItemGetPopUp"));
    CloseRewards();
}

TEST_F(SummonTest, AncientEquipmentComesInAChestOnceItIsOpenToPlayers) {
    Data().contents_open_check->ancient_equip_open = 0;
    Tap("Gacha/Button/ButtonAncient");
    EXPECT_TRUE(IsShown("Gacha/Lock"));
    EXPECT_FALSE(IsShown("Gacha/AcientSummon"));
    Screenshot("Locked");

    Data().contents_open_check->ancient_equip_open = 1;
    Tap("Gacha/Button/ButtonAncient");
    Screenshot("Ancient");
    Tap("Gacha/AcientSummon/Summon/Ten/ButtonTicket");
    Play(1);
    Screenshot("Chest");
    Play(1.2);
    Screenshot("ChestOpens");
    PlayUntil([&] { return IsShown("ItemGetPopUp"); }, 2);
    PressBack(); // does nothing yet
    EXPECT_EQ(TextOf("ItemGetPopUp/LabelTitle"), "Ancient pieces received");
    EXPECT_EQ(TakeRewards(), 10);
    EXPECT_EQ(Balance(Item::AncientTicket), 90);
}

TEST_F(SummonTest, AFullMileageBarPaysItsRewardOnce) {
    const std::string bar = "Gacha/AttackerSummon/Mileage";
    constexpr int reward = 710203;
    EXPECT_EQ(TextOf(bar + "/Label"), "0/50");
    for (int draws = 0; draws < 2; ++draws) {
        Tap(bar);
        Tap(Offer("Thirty/ButtonTicket"));
        TakeRewards();
    }
    EXPECT_EQ(RequestCount(claim), 0);
    EXPECT_EQ(TextOf(bar + "/Label"), "60/50");
    Screenshot("MileageFull");
    for (const auto& fault : {lost, Refused()}) {
        SetFault(claim, fault);
        Tap(bar);
        EXPECT_FALSE(IsShown("ItemGetPopUp"));
    }
    SetFault(claim, works);
    Tap(bar);
    EXPECT_EQ(TakeRewards(), 1);
    EXPECT_EQ(Balance(reward), 4);
    EXPECT_EQ(TextOf(bar + "/Label"), "60/150");
    EXPECT_FALSE(IsShown(bar + "/HighlightEffect"));
}

TEST_F(SummonTest, EachTabTellsItsOwnRates) {
    const char *rarities = "UnitHelp/RareInfo/ProbObj", *units = "UnitHelp/UnitInfo/ProbScroll/ProbGrid";
    FindFirst(Data().r_gacha_list, &Model::r_gacha::gacha_id, 9101)->rare_appear[3] = 2.5f;
    Tap("Gacha/AttackerSummon/AtkHelp");
    Screenshot("UnitRates");
    EXPECT_EQ(TextIn(Row(rarities, 3), "Prob"), "3.5%");
    EXPECT_EQ(RowCount(units),
              std::ranges::count(Data().r_unit_list, 1, [](auto& unit) { return unit->unit_class; }));
    PressBack();

    Tap("Gacha/Button/ButtonDeffender");
    Screenshot("Defenders");
    Tap("Gacha/DeffenderSummon/DefHelp");
    EXPECT_EQ(TextIn(Row(rarities, 3), "Prob"), "2.5%");
    EXPECT_EQ(TextIn(Row(units, 10), "Rare"), "UR");
    EXPECT_EQ(TextIn(Row(units, 10), "Prob"), "0.75%"); // 30 of 100 have its grade
    Tap("Gacha/UnitHelp/UnitClose");

    Tap("Gacha/Button/ButtonAncient");
    Tap("Gacha/AcientSummon/ActHelp");
    Screenshot("AncientRates");
    EXPECT_EQ(TextIn(Row("AncientHelp/InfoSprite/ProbObj", 5), "Prob"), "3%");
    PressBack();
    PressBack();
    EXPECT_TRUE(IsAllClosed());

    Preferences::SetText("GameLang", "ja");
    Label::TranslateAll();
    Tap("TopRightInfo/ButtonGacha");
    EXPECT_TRUE(IsShown("Gacha/AcientSummon"));
    Screenshot("AncientJapanese");
}
