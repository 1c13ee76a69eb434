#include "RelicsTest.h"

#include "engine/Preferences.h"
#include "engine/Script.h"
#include "engine/motion/Particles.h"
#include "gear/artifact/ArtifactRules.h"

#include <set>

struct ArtifactTest : RelicsTest {
    static constexpr int blade = 731001, cup = 731002; // of attack and of elixir
    static constexpr auto list = "Relics/Artifact/Bottom/ScrollView/Grid";
    static inline const std::string bar = "Relics/Artifact/Bottom/JewelBG/", levelUp = "Artifact/LevelUp/",
                                    advance = "Artifact/AdvanceUp/", change = "Artifact/ArtifactChangePopup/";

    /// Restarts the game with the blade as the player's only artifact.
    void OwnBlade(int copies, int level, int upgrade = 0) {
        ChangeAccount([&](Server::Account& account) {
            account["p_artifact"] = Server::Json::array({{{"artifact_id", blade},
                                                          {"artifact_level", level},
                                                          {"artifact_upgrade", upgrade},
                                                          {"amount", copies}}});
        });
        Return("Artifact");
    }
    void ReachLevel(int level) {
        Data().p_account->player_level = level;
        Sync();
    }
    void TapRow(const char* button) { Tap(*Row(list, 0).Find(button)); }
    /// Expects that the battle counts what a first copy adds.
    void ExpectFirstCopy(int id, const std::map<OPTION, BigInteger>& before) {
        const auto step = ArtifactStep(id, 0);
        const OPTION option{step->hold_effect};
        EXPECT_EQ(Stat(option) - before.at(option), std::lround(step->hold_effect_glowth * one));
    }
    static std::map<OPTION, BigInteger> AllStats() {
        std::map<OPTION, BigInteger> stats;
        for (const auto& row : Data().r_option_list) stats[row->option_id] = Stat(row->option_id);
        return stats;
    }
};

TEST_F(ArtifactTest, APurchaseIsRevealedAndAddsItsStatAndOnlyASuccessCostsDiamonds) {
    constexpr auto call = "api/Artifact/BuyArtifactEX";
    Tap("Relics/Button/Artifact");
    EXPECT_EQ(TextOf(bar + "JewelCount"), "0/8");
    Screenshot("ArtifactsEmpty");
    const auto before = AllStats();
    SetBalance(Item::Dia, 900);
    const Vec2 buy = Script::ScrollToTouchPoint(At(bar + "BuyButton")).value();
    for (int i = 0; i < 2; ++i) Touch(buy, 0.1), Play(0.3);
    EXPECT_EQ(RequestCount(call), 0) << "a double click doesn't answer the question";
    SayNo();
    for (const auto& failure : failures) {
        SetFault(call, failure);
        Tap(bar + "BuyButton");
        SayYes();
        EXPECT_TRUE(IsAllClosed());
    }
    EXPECT_TRUE(spent.empty());

    SetFault(call, late);
    Tap(bar + "BuyButton");
    SayYes();
    EXPECT_FALSE(CanTap(bar + "BuyButton"));
    SetFault(call, works);
    WatchReveal("Artifact/ArtifactGetEffect");
    EXPECT_THAT(spent, testing::ElementsAre(900));
    EXPECT_EQ(Balance(Item::Dia), 0);
    EXPECT_EQ(SpriteOf(bar + "BuyButton"), "btn_up_off");
    EXPECT_EQ(RowCount(list), 1);
    EXPECT_FALSE(IsShown("Artifact/Bottom/Empty"));
    ExpectFirstCopy(Data().p_artifact_list.begin()->first, before);
}

TEST_F(ArtifactTest, BothWaysRaiseItUpToTheHighestLevelOfItsStep) {
    constexpr auto call = "api/Artifact/ArtifactLevelUpEX";
    OwnBlade(1, 1);
    const BigInteger before = Stat(OPTION::ATTACK_UP), highElixir = Balance(Item::HighElixir);
    Tap("Relics/SceneUpDown");
    TapRow("ButtonEnhance");
    EXPECT_EQ(At("Artifact/LevelUp").WorldPosition(), Vec2());
    EXPECT_FALSE(CanTap("BottomUI/Button/ButtonOrvan"));
    EXPECT_EQ(TextOf(levelUp + "ElixerButton/Label"), " 5.000%(+1)");
    Screenshot("ArtifactLevelUp");
    for (const auto& failure : failures) {
        SetFault(call, failure);
        Tap(levelUp + "ElixerButton");
    }
    EXPECT_TRUE(spent.empty());
    SetFault(call, late);
    Tap(levelUp + "ElixerButton");
    EXPECT_FALSE(CanTap(levelUp + "CloseButton"));
    SetFault(call, works);
    EXPECT_THAT(spent, testing::ElementsAre(5512)); // 5000 x 1.05 x 1.05
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 5 * one);

    Tap(levelUp + "HundredButton");
    Tap(levelUp + "HighElixerButton");
    SayNo();
    Tap(levelUp + "HighElixerButton");
    SayYes();
    EXPECT_EQ(Balance(Item::HighElixir), highElixir - 98);
    EXPECT_EQ(spent.size(), 1u);
    EXPECT_TRUE(IsShown(levelUp + "MaxElixir"));
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 495 * one);
    PressBack();
    EXPECT_EQ(TextIn(Row(list, 0), "Info2"), "500.000%");
    EXPECT_TRUE(Row(list, 0).Find("EnhanceMax")->Showing());

    Restart();
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 495 * one);
}

TEST_F(ArtifactTest, AChangeOfTheBalanceLightsTheLevelsThatItPaysFor) {
    OwnBlade(1, 1);
    TapRow("ButtonEnhance");
    for (const int balance : {0, 1}) {
        SetBalance(Item::HighElixir, balance);
        EXPECT_EQ(SpriteOf(levelUp + "HighElixerButton"), balance < 1 ? "btn_up_off" : "btn_up_on");
    }
}

TEST_F(ArtifactTest, AnAdvanceNeedsAllThreeConditionsAndCannotBeLeftUntilItHasBeenShown) {
    constexpr auto call = "api/Artifact/ArtifactAdvanceUpEX";
    OwnBlade(2, 100);
    const BigInteger before = Stat(OPTION::ATTACK_UP);
    const auto expectRefused = [&](const std::string& redLabel) {
        TapRow("ButtonAdvancement");
        EXPECT_EQ(At(advance + redLabel).Get<Label>()->GetColor(), Color::Hex(0xe94242)) << redLabel;
        Tap(advance + "AdvanceButton");
        PressBack();
        EXPECT_TRUE(IsAllClosed()) << "nothing was asked";
    };
    expectRefused("InnerBG/LabelLevelCondition");
    EXPECT_EQ(At(advance + "AdvanceButton/PriceBG/Label").Get<Label>()->GetColor(), Color::Hex(0x5d2b01))
        << "it could be paid";
    ReachLevel(210);
    SetBalance(Item::HighElixir, 99);
    expectRefused("HighElixerBG/Label");

    TapRow("ButtonAdvancement");
    SetBalance(Item::HighElixir, 100);
    EXPECT_EQ(TextOf(advance + "HighElixerBG/Label"), "100");
    EXPECT_EQ(SpriteOf(advance + "AdvanceButton"), "btn_up_on");
    EXPECT_EQ(TextOf(advance + "Info/MaxLevel/Label"), "Maximum level +100");
    Screenshot("ArtifactAdvance");
    for (const auto& fault : {lost, Refusal(), late}) {
        SetFault(call, fault);
        Tap(advance + "AdvanceButton");
        SayYes();
    }
    PressBack();
    SetFault(call, works);
    PressBack();
    EXPECT_EQ(SpriteOf(advance + "InnerBG/ItemBG/SpriteRare"), "card_rare_1");
    Screenshot("ArtifactAdvancing");
    const auto flash = At(advance + "InnerBG/AdvanceEffect").Child(1)->Get<Particles>();
    EXPECT_GT(flash->Bounds().Width(), 0) << "that of the new step";
    Play(1);
    EXPECT_EQ(SpriteOf(advance + "InnerBG/ItemBG/SpriteRare"), "card_rare_2");
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 100 * one);
    EXPECT_EQ(Balance(Item::HighElixir), 0);
    PressBack();
    EXPECT_EQ(TextIn(Row(list, 0), "PF_SkillIcon/Background/Amount"), "1/2");
    EXPECT_TRUE(Row(list, 0).Find("ButtonEnhance")->Showing());

    ReachLevel(225);
    SetBalance(Item::HighElixir, 300);
    expectRefused("ArtifactBG/Label");
    Restart();
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 100 * one);
}

TEST_F(ArtifactTest, TheServerKnowsTheLevelAndAnAdvanceCountsAlthoughItsAnswerIsLost) {
    constexpr auto call = "api/Artifact/ArtifactAdvanceUpEX";
    OwnBlade(9, 100);
    const BigInteger before = Stat(OPTION::ATTACK_UP), highElixir = Balance(Item::HighElixir);
    const auto tryWith = [&](const Server::Fault& fault) {
        SetFault(call, fault);
        Tap(advance + "AdvanceButton");
        SayYes();
    };
    Sync(); // so that the next sync is far off
    Data().p_account->player_level = 210;
    TapRow("ButtonAdvancement");
    tryWith(works);
    EXPECT_EQ(ArtifactCopies(blade), 9);

    ReachLevel(210);
    tryWith(replyLost);
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 100 * one);
    EXPECT_EQ(Balance(Item::HighElixir), highElixir - 100);
}

TEST_F(ArtifactTest, TheLastAdvanceLeavesNothingToAdvance) {
    OwnBlade(5, 400, 3);
    ReachLevel(270);
    TapRow("ButtonAdvancement");
    Tap(advance + "AdvanceButton");
    SayYes();
    Play(1.3);
    EXPECT_EQ(TextOf(advance + "Info/Effect/Label"), "Fully advanced");
    EXPECT_TRUE(IsShown(advance + "MaxAdvance"));
    EXPECT_FALSE(IsShown(advance + "Info/Next"));
    PressBack();
    EXPECT_EQ(TextIn(Row(list, 0), "PF_SkillIcon/Background/Amount"), "Max");
    EXPECT_TRUE(Row(list, 0).Find("AdvancementMax")->Showing());
}

TEST_F(ArtifactTest, ThreeCopiesBecomeOneOfAnotherWhoseStatCountsAtOnce) {
    constexpr auto call = "api/Artifact/ChangeArtifactEX";
    OwnBlade(7, 1);
    const auto before = AllStats();
    const auto pick = [&](int cell) { Tap(Row(change + "ScrollView/Grid", cell)); };
    const auto choose = [&](int target) {
        pick(0);
        Tap(change + "ReplaceTab");
        pick(target);
    };
    Tap(bar + "ChangeButton");
    pick(1);
    EXPECT_EQ(TextOf(change + "BotInfo/ConsumeObj/Amount"), "") << "it isn't owned";
    choose(0);
    Tap(change + "ChangeBtn");
    EXPECT_EQ(RequestCount(call), 0) << "the same on both sides";
    pick(1);
    SetFault(call, lost);
    Tap(change + "ChangeBtn");
    EXPECT_EQ(TextOf(change + "BotInfo/ReplaceObj/Amount"), "");

    choose(1);
    const struct {
        const char *button, *count;
        bool makesSound;
    } counts[] = {{"MinusBtn", "1", false}, {"MaxBtn", "2", true}, {"MaxBtn", "2", false},
                  {"PlusBtn", "2", false},  {"MinBtn", "1", true}, {"PlusBtn", "2", true}};
    for (const auto& [button, count, makesSound] : counts) {
        EXPECT_EQ(MakesSound(change + "BotInfo/AmountObj/" + button), makesSound) << button;
        EXPECT_EQ(TextOf(change + "BotInfo/AmountObj/Count"), count) << button;
    }
    EXPECT_EQ(TextOf(change + "BotInfo/ConsumeObj/Amount"), "7([D43031]-6[-])");
    EXPECT_EQ(TextOf(change + "BotInfo/ReplaceObj/Amount"), "0([6DEF47]+2[-])");
    Screenshot("ArtifactChange");
    SetFault(call, late);
    Tap(change + "ChangeBtn");
    PressBack();
    EXPECT_FALSE(CanTap(change + "BotInfo/AmountObj/MinBtn"));
    SetFault(call, works);
    Tap(change + "ChangeBtn");
    EXPECT_EQ(RequestCount(call), tries + 1) << "none during the effect";
    Screenshot("ArtifactChanging");
    EXPECT_EQ(ArtifactCopies(blade), 1);
    EXPECT_EQ(ArtifactCopies(cup), 2);
    ExpectFirstCopy(cup, before);
    Play(1);
    pick(0);
    EXPECT_EQ(TextOf(change + "BotInfo/ConsumeObj/Amount"), "") << "too few are left";
    PressBack();
    EXPECT_EQ(RowCount(list), 2);
    Screenshot("Artifacts");
    Preferences::SetText("GameLang", "ja");
    Return("Artifact");
    ExpectFirstCopy(cup, before);
    Screenshot("ArtifactsJapanese");
}

struct ArtifactStoreTest : ArtifactTest {
    static constexpr auto slots = "Artifact/Store/ScrollView/Grid", call = "api/Artifact/BuyArtifactStoreEX";

    void Buy() {
        Tap(*Row(slots, 0).Find("BuyButton"));
        Screenshot("ArtifactStoreConfirm");
        Tap("ArtifactStoreConfirmPopup/Popup/BuyBtn");
    }
    std::string Price() { return TextIn(Row(slots, 0), "BuyButton/PriceBG/Label"); }
};

TEST_F(ArtifactStoreTest, TheFirstCopyIsFreeAndWhatIsSoldOutGoes) {
    ChangeAccount([](Server::Account& account) {
        Server::Json slot = account["p_artifact_store"][0];
        slot["target_amount"] = 2;
        account["p_artifact_store"] = Server::Json::array({slot});
    });
    Return("Artifact");
    const auto before = AllStats();
    SetBalance(Item::Dia, 0);
    Tap(bar + "StoreButton");
    for (const auto& failure : failures) {
        SetFault(call, failure);
        Buy();
        EXPECT_EQ(TakeMessage(), "");
        EXPECT_EQ(Price(), "0");
    }
    SetFault(call, late);
    Buy();
    PressBack();
    EXPECT_FALSE(CanTap("ArtifactStoreConfirmPopup/Popup/CloseBtn"));
    SetFault(call, works);
    EXPECT_EQ(TakeMessage(), "Your purchase is complete.");
    ExpectFirstCopy(Data().p_artifact_store_list[0]->artifact_id, before);
    EXPECT_EQ(TextIn(Row(slots, 0), "CountBG/Label"), "Left: 1/2");
    Tap(*Row(slots, 0).Find("BuyButton"));
    EXPECT_FALSE(IsShown("Artifact/ArtifactStoreConfirmPopup"));

    SetBalance(Item::Dia, 300);
    EXPECT_EQ(Row(slots, 0).Find("BuyButton")->Get<Sprite>()->SpriteName(), "btn_up_on");
    SetFault(call, replyLost);
    Buy();
    EXPECT_EQ(TakeMessage(), "Your purchase is complete.");
    EXPECT_EQ(ArtifactCopies(Data().p_artifact_store_list[0]->artifact_id), 2);
    EXPECT_EQ(TextOf("Artifact/Store/DiaBG/Label"), "0");
    EXPECT_TRUE(IsShown("Artifact/Store/EndShopIcon"));
    Screenshot("ArtifactStoreSoldOut");
    PressBack();
    EXPECT_TRUE(IsAllClosed());
    EXPECT_EQ(RowCount(list), 1);
}

TEST_F(ArtifactStoreTest, ANewDayRefillsTheOpenStoreAndClosesItsQuestion) {
    constexpr auto newDay = "api/User/UserDayResetEX", question = "Artifact/ArtifactStoreConfirmPopup";
    Tap("Relics/Button/Artifact");
    Tap(bar + "StoreButton");
    Screenshot("ArtifactStore");
    std::set<std::string> names;
    for (const bool buysMeanwhile : {false, true}) {
        Buy();
        EXPECT_EQ(TakeMessage(), "Your purchase is complete.");
        EXPECT_EQ(Price(), "300");
        names.insert(TextIn(Row(slots, 0), "Name"));

        Tap(*Row(slots, 0).Find("BuyButton"));
        SetFault(newDay, late);
        Skip(TimeSpan::FromDays(1));
        Play(1.5);
        if (buysMeanwhile) Tap("ArtifactStoreConfirmPopup/Popup/BuyBtn"); // it is no longer on offer
        EXPECT_TRUE(IsShown(question));
        SetFault(newDay, works);
        Play(1);
        EXPECT_FALSE(IsShown(question));
        EXPECT_FALSE(names.contains(TextIn(Row(slots, 0), "Name")));
        EXPECT_EQ(Price(), "0");
    }
    Buy();
    EXPECT_EQ(TakeMessage(), "Your purchase is complete.");
    PressBack();
    Tap(bar + "StoreButton");
    EXPECT_EQ(Price(), "300") << "what was bought is no longer the first offer";
    Return("Artifact");
    Tap(bar + "StoreButton");
    EXPECT_EQ(Price(), "300") << "a login renews nothing";
}
