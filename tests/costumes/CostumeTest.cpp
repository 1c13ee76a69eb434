#include "GearTest.h"

#include "boot/ChangeCharNickCtr.h"
#include "engine/Preferences.h"
#include "shell/UIManager.h"
#include "shell/widgets/HeroFigure.h"

using testing::ElementsAre;

/// A player who owns and wears the first costume, at level 1. It adds 10 % attack and half a point with each
/// level. A level costs 100 elixir, and each further one 1 more.
struct CostumeTest : GearTest {
    static constexpr auto list = "Costume/ScrollView/Table";
    static constexpr auto buyCall = "api/Costume/BuyCostumeEX", enhanceCall = "api/Costume/CostumeEnhanceEX",
                          wearCall = "api/Costume/CostumeWearEX";
    enum { First, ForDiamonds, WithLevels = 5, ForRaidCoins };

    CostumeTest() { Enter(); }
    void Enter() {
        WatchSpending();
        Tap("BottomUI/Button/ButtonEquip");
        Tap("OrvanEquip/Button/Costume");
    }
    Object& Part(int row, const char* path) { return *Row(list, row).Find(path); }
    std::string Text(int row, const char* path) { return TextIn(Row(list, row), path); }
    void Confirm(int row, const char* button) {
        Tap(Part(row, button));
        SayYes();
    }
};

TEST_F(CostumeTest, BoughtWornAndEnhancedInEachCurrencyTheyOutlastAChangeOfCharacter) {
    const OPTION gold{271016}, quests{271013}, raid{271074};
    const BigInteger goldBefore = Stat(gold), questsBefore = Stat(quests), raidBefore = Stat(raid);
    EXPECT_EQ(RowCount(list), 7) << "two are listed only once owned";
    Screenshot("Costumes");
    Confirm(ForDiamonds, "ButtonBuy");
    EXPECT_EQ(Stat(gold), goldBefore + 10 * one);
    EXPECT_EQ(Stat(quests), questsBefore + 10 * one) << "the frame's";
    Tap(Part(ForDiamonds, "ButtonWear"));
    EXPECT_FALSE(Part(First, "Costume/SpriteWear").Showing());

    Tap("Costume/Top/LevelUpTen");
    Tap(Part(ForDiamonds, "ButtonElixirEnhance"));
    SetBalance(Item::HighElixir, 7);
    Tap("Costume/Top/LevelUpTen");
    Confirm(ForDiamonds, "ButtonHighElixirEnhance");
    EXPECT_EQ(Text(ForDiamonds, "LabelLevel"), "Lv.18");
    EXPECT_EQ(TextOf("Costume/Top/Cost1/Label"), "0");
    EXPECT_EQ(Text(ForDiamonds, "LabelValue"), "11.7%");
    EXPECT_EQ(Stat(gold), goldBefore + 11'700'000);
    Tap(Part(ForDiamonds, "ButtonHighElixirEnhance"));
    EXPECT_TRUE(IsAllClosed());

    Confirm(ForRaidCoins, "ButtonBuy");
    Confirm(ForRaidCoins, "ButtonRaidCoinEnhance");
    EXPECT_EQ(Text(ForRaidCoins, "RaidCoinBG/Label"), "3905"); // 5000 - 1000 - (5 + 6 + ... + 14)
    EXPECT_EQ(Stat(raid), raidBefore + 15 * one);
    EXPECT_THAT(spent, ElementsAre(500, 1045));
    Screenshot("CostumesRaid");

    dynamic_cast<ChangeCharNickCtr&>(*Ui().changeCharNickCtr).CharPopUpSetting(false);
    for (const char* path :
         {"ChangeCharPopup/CharRight", "ChangeCharPopup/BtnChange", "ChangeCharConfirmPopup/BtnComplete"})
        Tap(path);
    ASSERT_EQ(Data().p_account->gender, 1);
    EXPECT_EQ(Part(ForDiamonds, "Costume/Sprite").Get<Sprite>()->SpriteName(), "110012");
    EXPECT_TRUE(Part(ForDiamonds, "Costume/SpriteWear").Showing());
    EXPECT_EQ(Text(ForDiamonds, "LabelLevel"), "Lv.18");
    EXPECT_EQ(Stat(gold), goldBefore + 11'700'000);
    EXPECT_EQ(Stat(quests), questsBefore + 10 * one);

    Preferences::SetText("GameLang", "ja");
    Restart();
    EXPECT_EQ(Stat(gold), goldBefore + 11'700'000);
    Enter();
    Screenshot("CostumesJapanese");
}

TEST_F(CostumeTest, NothingIsSpentWithoutASuccessAndALostReplyCostsOnePrice) {
    const BigInteger diamonds = Balance(Item::Dia);
    for (Object* button : {&Part(ForDiamonds, "ButtonBuy"), &Part(First, "ButtonHighElixirEnhance")}) {
        Tap(*button);
        SayNo();
    }
    for (const auto& failure : {lost, Refused()}) {
        for (const char* call : {buyCall, enhanceCall}) SetFault(call, failure);
        Confirm(ForDiamonds, "ButtonBuy");
        Confirm(First, "ButtonHighElixirEnhance");
        Tap(Part(First, "ButtonElixirEnhance"));
        EXPECT_TRUE(IsAllClosed());
    }
    EXPECT_TRUE(spent.empty());
    EXPECT_EQ(Text(First, "LabelLevel"), "Lv.1");

    SetFault(buyCall, replyLost);
    Confirm(ForDiamonds, "ButtonBuy");
    EXPECT_EQ(Balance(Item::Dia), diamonds - 500);
    for (const auto& fault : {lost, replyLost}) {
        EXPECT_EQ(WornCostume()->costume_id, 100011);
        SetFault(wearCall, fault);
        Tap(Part(ForDiamonds, "ButtonWear"));
    }
    EXPECT_NE(WornCostume()->costume_id, 100011);
}

TEST_F(CostumeTest, TheLevelsOfOneWhoseAnswerNeverCameCountFromTheNextStart) {
    SetFault(buyCall, late);
    Confirm(WithLevels, "ButtonBuy");
    Restart();
    const BigInteger attack = Data().r_orvan_stat->attack;
    Restart(); // by now the levels have been reported
    EXPECT_EQ(attack, Data().r_orvan_stat->attack);
}

TEST_F(CostumeTest, ATapOnARaidCoinButtonIsAlwaysHeardAndTheQuestionAboutHighElixirNever) {
    const auto makesSound = [&](int row, const char* button) {
        return MakesSound([&] { Part(row, button).Get<TouchArea>()->Click(); });
    };
    EXPECT_TRUE(makesSound(First, "ButtonElixirEnhance"));
    Play(1);
    SetBalance(Item::HighElixir, 1);
    EXPECT_FALSE(makesSound(First, "ButtonHighElixirEnhance"));
    SayNo();
    Confirm(ForRaidCoins, "ButtonBuy");
    SetBalance(Item::RaidCoin, 0);
    EXPECT_TRUE(makesSound(ForRaidCoins, "ButtonRaidCoinEnhance"));
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(CostumeTest, ALateAnswerShowsThePriceThatWasSent) {
    SetBalance(Item::HighElixir, 3);
    Tap("Costume/Top/LevelUpTen");
    Tap(Part(First, "ButtonHighElixirEnhance"));
    Data().AddHighElixir(20, false); // while the question is open
    SayYes();
    EXPECT_EQ(Text(First, "LabelLevel"), "Lv.4");
    EXPECT_EQ(Balance(Item::HighElixir), 20);

    SetFault(enhanceCall, late);
    Tap(Part(First, "ButtonElixirEnhance"));
    EXPECT_FALSE(CanTap("Costume/Top/LevelUpOne"));
    SetFault(enhanceCall, works);
    EXPECT_THAT(spent, ElementsAre(1075)); // 103 + ... + 112
}

TEST_F(CostumeTest, ALatePurchaseBlocksAllTapsAndALateChangeOfCostumeOnlyItsButton) {
    SetFault(buyCall, late);
    Confirm(ForDiamonds, "ButtonBuy");
    EXPECT_FALSE(CanTap("Costume/Top/LevelUpOne"));
    SetFault(buyCall, works);
    EXPECT_THAT(spent, ElementsAre(500));

    SetFault(wearCall, late);
    Tap(Part(ForDiamonds, "ButtonWear"));
    EXPECT_FALSE(CanTap(Part(ForDiamonds, "ButtonWear")));
    Tap("OrvanEquip/Button/Equip");
    SetFault(wearCall, works);
    Tap("OrvanEquip/Button/Costume");
    EXPECT_TRUE(Part(ForDiamonds, "Costume/SpriteWear").Showing());
}

TEST_F(CostumeTest, AStepEndsAtTheLastLevelAndTheViewShowsTheFigure) {
    ChangeAccount([](Server::Account& account) {
        account["p_costume"][0]["costume_level"] = 995;
        account.FindOrAddRow("p_costume", {{"costume_id", 100029}, {"costume_level", 1}, {"wear", 0}});
    });
    Restart();
    Enter();
    EXPECT_EQ(RowCount(list), 8);
    Tap("Costume/Top/LevelUpTen");
    EXPECT_EQ(Text(First, "ButtonElixirEnhance/LabelEnhance"), "Enhance +5");
    Confirm(First, "ButtonHighElixirEnhance");
    EXPECT_EQ(Text(First, "LabelValue"), "509.5%");
    EXPECT_FALSE(Part(First, "ButtonElixirEnhance").Showing());

    Tap(Part(2, "ButtonView"));
    Screenshot("CostumePreview");
    Tap("Costume/Detail/Figure");
    EXPECT_FALSE(IsShown("Costume/Detail"));
}

TEST_F(CostumeTest, ALateReplyToWearingTakesNoLevelsBack) {
    Confirm(ForDiamonds, "ButtonBuy");
    SetFault(wearCall, late);
    Tap(Part(ForDiamonds, "ButtonWear"));
    Tap(Part(First, "ButtonElixirEnhance"));
    SetFault(wearCall, works);
    EXPECT_EQ(Data().p_costume_list.Find(100011)->costume_level, 2);
}
