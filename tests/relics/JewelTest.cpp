#include "RelicsTest.h"

#include "engine/Preferences.h"

/// A player who owns the jewels of attack at level 20, of hit points at 10 and of the quests' rewards at 1.
struct JewelTest : RelicsTest {
    static constexpr auto list = "Relics/Jewel/Bottom/ScrollView/Grid";
    static constexpr auto buyButton = "Relics/Jewel/Bottom/JewelBG/BuyButton";
    static constexpr auto levelUpCall = "api/Relics/TreasureLevelUpEX", buyCall = "api/Relics/BuyTreasureEX";

    Object& Button(int row, const char* name) { return *Row(list, row).Find(name); }
    std::string Level(int row) { return TextIn(Row(list, row), "PF_SkillIcon/Level"); }
};

TEST_F(JewelTest, BothWaysRaiseTheStatAtOnceAndItIsThereAfterARestart) {
    const BigInteger before = Stat(OPTION::QUEST_REWARD_UP), highElixir = Balance(Item::HighElixir);
    Screenshot("Jewels");
    EXPECT_EQ(TextIn(Row(list, 2), "Info2"), "5.000%");
    Tap("Jewel/Top/LevelUpTen");
    EXPECT_EQ(TextIn(Row(list, 2), "UpButton/Label"), "+10%(10)");
    Tap(Button(2, "UpButton"));
    EXPECT_THAT(spent, testing::ElementsAre(1090)); // 100 + 102 + ... + 118
    EXPECT_EQ(Stat(OPTION::QUEST_REWARD_UP), before + 10 * one);

    Tap(Button(2, "PremiumButton"));
    SayNo();
    Tap(Button(2, "PremiumButton"));
    Data().AddHighElixir(7, false); // while the question is open
    SayYes();
    EXPECT_EQ(Balance(Item::HighElixir), highElixir + 7 - 10);
    EXPECT_EQ(spent.size(), 1u);
    EXPECT_EQ(Level(2), "Lv.21");
    EXPECT_EQ(Stat(OPTION::QUEST_REWARD_UP), before + 20 * one);

    Restart();
    EXPECT_EQ(Stat(OPTION::QUEST_REWARD_UP), before + 20 * one);
}

TEST_F(JewelTest, ALateAnswerShowsThePriceThatWasSentAndAFailureShowsNone) {
    for (const auto& failure : failures) {
        SetFault(levelUpCall, failure);
        Tap(Button(2, "UpButton"));
        Tap(Button(2, "PremiumButton"));
        SayYes();
        EXPECT_EQ(Level(2), "Lv.1");
    }
    EXPECT_TRUE(spent.empty());

    SetFault(levelUpCall, late);
    Tap(Button(2, "UpButton"));
    Tap("Jewel/Top/LevelUpHundred");
    EXPECT_FALSE(CanTap(Button(2, "UpButton")));
    SetFault(levelUpCall, works);
    EXPECT_THAT(spent, testing::ElementsAre(100));
    EXPECT_EQ(Level(2), "Lv.2");
    EXPECT_TRUE(CanTap(Button(2, "UpButton")));
}

TEST_F(JewelTest, ALevelWhoseAnswerIsLostCountsOnce) {
    const BigInteger before = Stat(OPTION::QUEST_REWARD_UP);
    SetFault(levelUpCall, replyLost);
    Tap(Button(2, "UpButton"));
    EXPECT_EQ(Level(2), "Lv.2");
    EXPECT_EQ(Stat(OPTION::QUEST_REWARD_UP), before + one);
}

TEST_F(JewelTest, ABatchEndsWhereTheBalanceOrTheLevelsDoAndTheFilterHidesWhatIsMaxed) {
    ChangeAccount([](Server::Account& account) { account["p_treasure"][0]["level"] = 997; });
    Return("Jewel");
    SetBalance(Item::HighElixir, 5);
    Tap("Jewel/Top/LevelUpTen");
    EXPECT_EQ(TextIn(Row(list, 0), "PremiumButton/Label"), "+6%(3)");
    EXPECT_EQ(TextIn(Row(list, 1), "PremiumButton/Label"), "+10%(5)");
    Tap("Jewel/Bottom/JewelBG/MaxButton/Max");
    Tap(Button(0, "PremiumButton"));
    SayYes();
    EXPECT_TRUE(Button(0, "UpMax").Showing());
    EXPECT_EQ(TextOf("Jewel/Top/Pink/Label"), "2");
    EXPECT_EQ(TextIn(Row(list, 1), "PremiumButton/Label"), "+4%(2)");
    EXPECT_EQ(RowCount(list), 3) << "until the filter is applied again";
    Tap("Relics/Button/Jewel");
    EXPECT_EQ(RowCount(list), 2);

    SetBalance(Item::HighElixir, 0);
    Tap(Button(0, "PremiumButton"));
    EXPECT_TRUE(IsAllClosed()) << "nothing is asked";
    Tap("Jewel/Top/LevelUpOne");
    EXPECT_EQ(TextIn(Row(list, 0), "PremiumButton/PriceBG/Label"), "1");
}

TEST_F(JewelTest, AVialOpenedOverThemLightsTheirButtons) {
    constexpr int vial = 710224;
    const auto looksEnabled = [&] {
        return Button(0, "PremiumButton").Get<Sprite>()->SpriteName() != "btn_up_off";
    };
    SetBalance(Item::HighElixir, 0);
    SetBalance(vial, 9); // more than of any other box, so that it is listed first
    EXPECT_FALSE(looksEnabled());
    Tap("TopRightInfo/ButtonInventory");
    Tap("MenuTap/Box");
    Tap(*Row("Inventory/Popup/ScrollView/Grid", 0).Find("Background"));
    Tap("Inventory/Detail/Button/OKButton");
    EXPECT_TRUE(looksEnabled());
}

TEST_F(JewelTest, OnlyAFirstOrAnotherBatchIsHeard) {
    for (const auto& [tab, makesSound] : {std::pair("One", true), {"One", false}, {"Ten", true}})
        EXPECT_EQ(MakesSound([&] { At("Jewel/Top/LevelUp" + std::string(tab)).Get<TouchArea>()->Click(); }),
                  makesSound);
}

TEST_F(JewelTest, APurchaseIsRevealedAndAddsItsStatAndOnlyASuccessCostsDiamonds) {
    ChangeAccount([](Server::Account& account) { // all but the one that grows by a factor
        for (int id = 721004; id <= 721014; ++id)
            if (id != 721013) account.FindOrAddRow("p_treasure", {{"treasure_id", id}, {"level", 1}});
    });
    Return("Jewel");
    const OPTION option{271009};
    const BigInteger before = Stat(option);
    SetBalance(Item::Dia, 299);
    Tap(buyButton);
    EXPECT_TRUE(IsAllClosed());

    SetBalance(Item::Dia, 300);
    Tap(buyButton);
    SayNo();
    for (const auto& failure : failures) {
        SetFault(buyCall, failure);
        Tap(buyButton);
        SayYes();
        EXPECT_TRUE(IsAllClosed());
    }
    EXPECT_TRUE(spent.empty());

    SetFault(buyCall, late);
    Tap(buyButton);
    SayYes();
    EXPECT_FALSE(CanTap("Relics/Button/Ancient"));
    SetFault(buyCall, works);
    WatchReveal("Jewel/RelicsGetEffect");
    EXPECT_THAT(spent, testing::ElementsAre(300));
    EXPECT_EQ(Balance(Item::Dia), 0);
    EXPECT_EQ(Stat(option), before + 5 * one);
    EXPECT_EQ(TextOf("Jewel/Bottom/JewelBG/JewelCount"), "14/14");
    EXPECT_FALSE(IsShown(buyButton) || IsShown("Jewel/Bottom/JewelBG/Info"));

    Tap("Jewel/Top/LevelUpHundred");
    Tap(Button(13, "UpButton"));
    const BigInteger grown = Stat(option);
    EXPECT_NEAR(double(grown - before), 5 * one * std::pow(1.006, 100), 200);
    Preferences::SetText("GameLang", "ja");
    Return("Jewel");
    EXPECT_EQ(Stat(option), grown);
    Tap("Relics/SceneUpDown");
    Screenshot("JewelsRaisedJapanese");
}

TEST_F(JewelTest, WhatOnlyANewerGameKnowsIsLeftOut) {
    constexpr int unknownId = 999001;
    constexpr auto login = "api/Start/CheckPlayerLoginEX", buyArtifact = "api/Artifact/BuyArtifactEX";
    const Server::Json jewel = {{"treasure_id", unknownId}, {"level", 1}};
    const Server::Json artifact = {
        {"artifact_id", unknownId}, {"artifact_level", 1}, {"artifact_upgrade", 0}, {"amount", 5}};
    const Server::Json others = {
        {"p_treasure", jewel},
        {"p_artifact", artifact},
        {"p_ancient_equip", {{"ancient_equip_id", unknownId}, {"amount", 1}, {"enhance_lv", 1}}},
        {"p_tutorial_mission", {{"tutorial_mission_id", unknownId}, {"cur_count", 0}, {"complete", 0}}}};
    Server::Fault newer{.lists = Server::Json::object()};
    for (const auto& [table, row] : others.items()) {
        newer.lists[table] = server.host->ReceivedBy(login).reply.at(table);
        newer.lists[table].push_back(row);
    }
    SetFault(login, newer);
    Return("Jewel");
    EXPECT_EQ(TextOf("Jewel/Bottom/JewelBG/JewelCount"), "3/14");

    SetBalance(Item::Dia, 2100);
    SetFault(buyCall, {.lists = {{"p_treasure", Server::Json::array({jewel})}}});
    Tap(buyButton);
    SayYes();
    EXPECT_TRUE(IsAllClosed());
    Tap("Relics/Button/Artifact");
    for (const Server::Fault& odd :
         {Server::Fault{.lists = {{"p_artifact", Server::Json::array({artifact})}}},
          Server::Fault{.missingTable = "p_artifact"}}) {
        SetFault(buyArtifact, odd);
        Tap("Relics/Artifact/Bottom/JewelBG/BuyButton");
        SayYes();
        EXPECT_TRUE(IsAllClosed());
    }
    EXPECT_EQ(Balance(Item::Dia), 0);
    EXPECT_TRUE(IsShown("Artifact/Bottom/Empty"));
}

TEST_F(JewelTest, ThePanelKeepsItsTabCoversOneThatIsOutOfServiceAndClosesLowered) {
    const Vec2 position = At(list).WorldPosition();
    Data().contents_open_check->artifact_open = 0;
    Tap("Relics/Button/Artifact");
    EXPECT_TRUE(IsShown("Relics/LockContents"));
    EXPECT_FALSE(IsShown("Relics/Artifact"));
    Tap("Relics/Button/Ancient");
    EXPECT_FALSE(IsShown("Relics/LockContents"));
    Tap("Relics/SceneUpDown");
    Tap("BottomUI/Button/ButtonOrvan");
    EXPECT_TRUE(IsAllClosed());
    Tap("BottomUI/Button/ButtonOoparts");
    EXPECT_TRUE(IsShown("Relics/Ancient"));
    EXPECT_EQ(At(list).WorldPosition(), position);
}

struct NewRelicsTest : GameTest {};

TEST_F(NewRelicsTest, ANewPlayerHasNoJewelsAndFindsTheArtifactsOpenAtLevel200) {
    Tap("BottomUI/Button/ButtonOoparts");
    EXPECT_TRUE(IsShown("Jewel/Bottom/Empty"));
    Screenshot("JewelsEmpty");
    Data().p_account->player_level = 199;
    Tap("Relics/Button/Artifact");
    EXPECT_EQ(TextOf("Relics/Artifact/Lock/Label"), "From player level 200");
    EXPECT_FALSE(IsShown("Relics/Artifact/Bottom"));
    Screenshot("ArtifactsLocked");
    Tap("BottomUI/Button/ButtonOrvan");
    Data().p_account->player_level = 200;
    Tap("BottomUI/Button/ButtonOoparts");
    EXPECT_TRUE(IsShown("Relics/Artifact/Bottom"));
}
