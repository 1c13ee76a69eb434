#include "GearTest.h"

#include "engine/Preferences.h"
#include "gear/equip/EquipRules.h"
#include "shell/UIManager.h"
#include "shell/popups/ItemGetPopUpCtr.h"

#include <set>

using testing::ElementsAre;

/// A player who owns no equipment, and has the equipment tab open.
struct EquipTest : GearTest {
    static constexpr auto mainButton = "Equip/Skill/LimitBreak/UpButton", claimButton = "Top/Get/ButtonGet";
    static constexpr auto buyCall = "api/Equip/BuyEquipEX", levelCall = "api/Equip/EquipEffectLevelUpEX",
                          breakCall = "api/Equip/EquipLimitBreakEX", claimCall = "api/Equip/GetMemoryStoneEX",
                          buyFixCall = "api/Equip/BuyEquipRemodelingEX",
                          fixLevelCall = "api/Equip/EquipRemodelingLevelUpEX";
    enum { Lantern, Blade, Hourglass };
    static constexpr int bladeId = 752101;

    EquipTest() { Enter(); }
    void Enter() {
        WatchSpending();
        Tap("BottomUI/Button/ButtonEquip");
    }
    /// Lets the stones gather for this many hours more, while the game is closed.
    void ReturnAfter(int hours) {
        Restart(TimeSpan::FromHours(hours));
        Tap("Popup/GetButton"); // what the offline time has brought
        if (Ui().itemGetPopUpCtr->Showing()) Ui().itemGetPopUpCtr->Close();
        Enter();
    }
    Object& Cell(int piece) { return Row("Equip/Equip/ScrollView/Table", piece); }
    Object& Effect(int slot) { return Row("Equip/Skill/Table", slot); }
    Object& Remodeling(int row) { return Row("Equip/Fix/ScrollView/Table", row); }
    void Confirm(Object& button) {
        Tap(button);
        SayYes();
    }
    void Buy(int piece) {
        Tap(Cell(piece));
        Confirm(At(mainButton));
    }
    /// Sets the level of the blade's attack, which saves that many taps.
    void SetBladeLevel(int level) {
        ChangeAccount(
            [=](Server::Account& account) { account["p_equip"][0]["equip_effect2_level"] = level; });
        OwnedEquip(bladeId)->equip_effect_level[1] = level;
    }
    /// The attack power that the battle last reported to the server.
    std::string Strength() { return LastForm("api/Common/SaveOptionInfoEX").at("attack_power").dump(); }

    std::set<EVENT_TYPE> events;
};

TEST_F(EquipTest, APurchaseStartsWhatThePieceDoes) {
    Screenshot("EquipLocked");
    EXPECT_EQ(TextIn(Effect(1), "LabelName"), "Lv.0 Gift boxes per day");
    Tap(*Effect(1).Find("UpButton"));
    EXPECT_EQ(RequestCount(levelCall), 0);
    EventManager::Ins().AddListener(
        {GET_GIFT_AUTO_ABLE, ORVAN_DPS_ATTACK},
        {&Data(), [this](EVENT_TYPE type, Component*, const Parameters&) { events.insert(type); }});
    Buy(Lantern);
    EXPECT_THAT(events, ElementsAre(GET_GIFT_AUTO_ABLE));
    EXPECT_EQ(TextIn(Effect(0), "LabelCoolTime"), "300.00 s");
    EXPECT_EQ(TextIn(Cell(Lantern), "Sprite/Label"), "SR");

    Buy(Blade);
    PlayUntil([&] { return events.contains(ORVAN_DPS_ATTACK); }, 60);
    EXPECT_FALSE(IsShown("Top/Get"));
    EXPECT_THAT(spent, ElementsAre(500, 1000));
    for (int piece : {2, 3, 4}) Tap(Cell(piece)); // no text or picture is missing
}

TEST_F(EquipTest, OnePieceGoesThroughAllLimitBreaksAndIsRemodeled) {
    const BigInteger before = Stat(OPTION::ATTACK_UP);
    Buy(Blade);
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 15 * one);
    const std::pair<int, std::string> gates[] = {{10, "SSR"}, {25, "UR"}, {40, "UUR"},
                                                 {55, "S"},   {70, "SS"}, {85, "SSS"}};
    for (const auto& [level, rarity] : gates) {
        SetBladeLevel(level - 1);
        Tap(mainButton);
        ASSERT_TRUE(IsAllClosed()) << "one level short";
        for (int taps = 0; taps < 2; ++taps) Tap(*Effect(1).Find("UpButton"));
        EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + (10 + 5 * level) * one);
        EXPECT_EQ(TextIn(Effect(1), "UpButton/Label"), "Opens at " + rarity);
        EXPECT_EQ(Effect(1).Find("UpButton/PriceBG/Label")->Get<Label>()->GetColor(), Color::Hex(0x5d2b01))
            << "it could be paid";
        if (level == 40) Screenshot("EquipGate");
        Confirm(At(mainButton));
    }
    EXPECT_THAT(spent, ElementsAre(1000, 50, 100, 200, 400, 700, 1000));
    EXPECT_FALSE(IsShown(mainButton));
    EXPECT_TRUE(Cell(Blade).Find("Sprite/Sprite")->Showing());
    SetBladeLevel(99);
    Tap(*Effect(1).Find("UpButton"));
    EXPECT_TRUE(Effect(1).Find("LevelMax")->Showing());

    Tap("Equip/Top/ButtonFix");
    const std::string strength = Strength();
    const BigInteger essence = Balance(Item::Essence);
    Confirm(*Remodeling(0).Find("ButtonBuy"));
    EXPECT_NE(Strength(), strength) << "the hero has heard of it";
    for (int taps = 0; taps < 2; ++taps) Tap(*Remodeling(0).Find("ButtonElixirEnhance"));
    EXPECT_EQ(Balance(Item::Essence), essence - 20 - 21);
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + (510 + 24) * one);
    Screenshot("EquipRemodel");

    Restart();
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + (510 + 24) * one);
}

TEST_F(EquipTest, MemoryStonesGatherFromNothingAndAreClaimedAsTheyWereTapped) {
    const auto amount = [&] { return TextOf("Top/Get/LabelAmount"); };
    Buy(Hourglass);
    EXPECT_EQ(amount(), "0/138"); // 0.01 a second for three hours and fifty minutes
    Tap(*Effect(1).Find("UpButton"));
    EXPECT_EQ(amount(), "0/153");
    EXPECT_FALSE(CanTap(claimButton));
    frameRate = 5;
    Play(61);
    Tap(claimButton);
    EXPECT_EQ(RequestCount(claimCall), 0) << "not one stone yet";

    Preferences::SetText("GameLang", "ja");
    ReturnAfter(3);
    Screenshot("EquipStonesJapanese");
    const BigInteger stones = Balance(Item::MemoryStone);
    for (const auto& failure : {lost, Refused()}) {
        SetFault(claimCall, failure);
        Tap(claimButton);
    }
    EXPECT_EQ(Balance(Item::MemoryStone), stones);
    ASSERT_EQ(amount(), "108/153");
    SetFault(claimCall, late);
    Tap(claimButton);
    Play(3);
    EXPECT_FALSE(CanTap(claimButton));
    SetFault(claimCall, works);
    EXPECT_EQ(Balance(Item::MemoryStone), stones + 108);
    EXPECT_EQ(amount(), "0/153");

    Pause(TimeSpan::FromHours(5));
    PlayUntil([&] { return IsShown("PF_OfflinePopup"); });
    Play(1);
    Tap("PF_OfflinePopup/Popup/GetButton");
    EXPECT_EQ(amount(), "153/153") << "they gather in the background too";
    Screenshot("EquipStonesFull");
    const BigInteger before = Balance(Item::MemoryStone);
    Tap(claimButton);
    EXPECT_EQ(Balance(Item::MemoryStone), before + 153);

    ReturnAfter(5);
    EXPECT_EQ(TextOf("Top/Get/Time/LabelTime"), "00:00:00");
    Tap(Cell(Hourglass));
    Tap(*Effect(1).Find("UpButton"));
    EXPECT_EQ(amount(), "153/168") << "a larger storage brings no stones by itself";
}

TEST_F(EquipTest, FailuresSpendNothingAndALostReplyBuysOnce) {
    const BigInteger diamonds = Balance(Item::Dia);
    const auto failThenBuy = [&](const char* call, Object& button, bool asks) {
        if (asks) {
            Tap(button);
            SayNo();
        }
        for (const auto& fault : {lost, Refused(), replyLost}) {
            SetFault(call, fault);
            Tap(button);
            if (asks) SayYes();
            EXPECT_TRUE(IsAllClosed());
        }
    };
    Tap(Cell(Blade));
    failThenBuy(buyCall, At(mainButton), true);
    SetBladeLevel(9);
    failThenBuy(levelCall, *Effect(1).Find("UpButton"), false);
    failThenBuy(breakCall, At(mainButton), true);
    Tap("Equip/Top/ButtonFix");
    failThenBuy(buyFixCall, *Remodeling(0).Find("ButtonBuy"), true);
    failThenBuy(fixLevelCall, *Remodeling(0).Find("ButtonElixirEnhance"), false);

    EXPECT_THAT(spent, ElementsAre(1000, 50, 300));
    EXPECT_EQ(Balance(Item::Dia), diamonds - 1350);
    EXPECT_EQ(OwnedEquip(bladeId)->rare, 4);
    EXPECT_EQ(OwnedEquip(bladeId)->equip_effect_level[1], 10);
    EXPECT_THAT(TextIn(Remodeling(0), "LabelLevel"), testing::StartsWith("Lv.2 "));
}

TEST_F(EquipTest, ALateReplyBelongsToThePieceThatWasConfirmed) {
    const BigInteger before = Stat(OPTION::ATTACK_UP);
    SetFault(buyCall, late);
    Buy(Blade);
    Tap(Cell(Lantern));
    EXPECT_FALSE(CanTap(mainButton));
    SetFault(buyCall, works);
    EXPECT_THAT(spent, ElementsAre(1000));
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 15 * one);
    EXPECT_EQ(TextIn(At(mainButton), "PriceBG/Label"), "500");

    Tap(Cell(Blade));
    const std::string strength = Strength();
    SetFault(levelCall, late);
    Tap(*Effect(1).Find("UpButton"));
    Tap(Cell(Lantern));
    SetFault(levelCall, works);
    EXPECT_NE(Strength(), strength);
}

TEST_F(EquipTest, ALateLimitBreakOrRemodelingBelongsToItsPieceToo) {
    Buy(Blade);
    SetBladeLevel(10);
    const auto answerLate = [&](const char* call, Object& button) {
        SetFault(call, late);
        Confirm(button);
        EXPECT_FALSE(CanTap(button));
        Tap(Cell(Lantern));
        SetFault(call, works);
        Tap(Cell(Blade));
    };
    answerLate(breakCall, At(mainButton));
    EXPECT_EQ(TextIn(Cell(Blade), "Sprite/Label"), "SSR");

    Tap("Equip/Top/ButtonFix");
    const BigInteger before = Stat(OPTION::ATTACK_UP);
    answerLate(buyFixCall, *Remodeling(0).Find("ButtonBuy"));
    EXPECT_THAT(spent, ElementsAre(1000, 50, 300));
    Tap("Equip/Top/ButtonFix");
    SetFault(fixLevelCall, late);
    Tap(*Remodeling(0).Find("ButtonElixirEnhance"));
    EXPECT_FALSE(CanTap(Cell(Lantern)));
    SetFault(fixLevelCall, works);
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 22 * one);
}

TEST_F(EquipTest, WhatIsNotOwnedOrCannotBePaidSellsNothing) {
    Tap("Equip/Top/ButtonFix");
    Screenshot("EquipRemodelLocked");
    EXPECT_EQ(TextIn(Remodeling(0), "Lock/Label"), "Own the Gift lantern first");
    Tap(*Remodeling(0).Find("ButtonBuy"));
    EXPECT_TRUE(IsAllClosed());
    Tap(Cell(Blade));
    EXPECT_FALSE(IsShown("Equip/Fix"));
    SetBalance(Item::Dia, 999);
    Tap(mainButton);
    EXPECT_TRUE(IsAllClosed());
}

TEST_F(EquipTest, WhatWasSpentOrWonInAnotherTabShowsOnAllButtons) {
    Buy(Blade);
    const auto looksEnabledWith = [&](int balance, int item, Object& button) {
        Tap("OrvanEquip/Button/Costume");
        SetBalance(item, balance);
        Tap("OrvanEquip/Button/Equip");
        return button.Get<Sprite>()->SpriteName() != "btn_up_off";
    };
    for (const int balance : {0, 1000})
        EXPECT_EQ(looksEnabledWith(balance, Item::Essence, *Effect(1).Find("UpButton")), balance > 0);
    Tap("Equip/Top/ButtonFix");
    for (const int balance : {0, 1000})
        EXPECT_EQ(looksEnabledWith(balance, Item::Dia, *Remodeling(0).Find("ButtonBuy")), balance > 0);
}

TEST_F(EquipTest, ValuesAreWrittenByTheirKind) {
    const auto piece = std::make_shared<Model::r_equip>(*FirstEquip());
    const struct {
        int option;
        float value;
        int level;
        const char* text;
    } cases[] = {{271003, 12.9f, 0, "12"},
                 {271001, 12.345f, 0, "12.35"},
                 {271001, 25'000, 0, "25.00a"},
                 {271031, 7, 9, "9"},
                 {271031, 7, 30, "21"}}; // it rises in steps, whatever its own columns say
    for (const auto& each : cases) {
        piece->equip_effect[0] = OPTION(each.option);
        piece->equip_effect_value[0] = each.value;
        EXPECT_EQ((EquipEffect{piece, 0}.ValueText(each.level)), each.text);
    }
}

TEST_F(EquipTest, LevelsBeyondTheLastOneComeBackToItAndWaitForTheirLimitBreaks) {
    Buy(Lantern);
    Buy(Hourglass);
    ChangeAccount([](Server::Account& account) {
        for (Server::Json& equip : account["p_equip"])
            for (const char* level : {"equip_effect1_level", "equip_effect2_level", "equip_effect3_level"})
                equip[level] = 100;
        account["p_equip"][0]["rare"] = 9;
    });
    Restart();
    Enter();
    Tap(Cell(Lantern));
    Screenshot("EquipLanternMost");
    EXPECT_EQ(TextIn(Effect(1), "LabelValue"), "21");
    EXPECT_EQ(TextIn(Effect(0), "LabelCoolTime"), "100.00 s");
    EXPECT_TRUE(Effect(1).Find("LevelMax")->Showing());

    Tap(Cell(Hourglass));
    EXPECT_EQ(TextIn(Effect(1), "UpButton/Label"), "Opens at SSR");
    for (int breaks = 0; breaks < 6; ++breaks) Confirm(At(mainButton));
    EXPECT_TRUE(Effect(1).Find("LevelMax")->Showing());
    Screenshot("EquipHourglassMost");
}
