#include "EventCount.h"
#include "GameTest.h"
#include "battle/BattleSceneManager.h"
#include "battle/BattleUnit.h"
#include "battle/UnitCtr.h"
#include "core/state/Num.h"

static const std::string enhanceTab = "OrvanInfo/Enhance/";
static const std::string enhanceButton = enhanceTab + "Enhance/ButtonEnhance";
static const std::string evolutionButton = enhanceTab + "Evolution/ButtonEvolution";

struct OrvanEnhanceTest : GameTest {
    OrvanEnhanceTest()
        : GameTest("grown") {
        frameRate = 15;
        Tap("OrvanInfo/Button/Enhance");
    }
    std::string Text(const std::string& path) { return TextOf(enhanceTab + path); }
    int FilledBlocks() {
        int filled = 0;
        for (int i = 0; i < RowCount(enhanceTab + "Orvan/Level"); ++i)
            filled += Row(enhanceTab + "Orvan/Level", i).Get<Sprite>()->SpriteName() == "enhance_gauge";
        return filled;
    }
    void EnhanceTimes(int times) {
        for (int i = 0; i < times; ++i) Tap(enhanceButton);
    }
};

TEST_F(OrvanEnhanceTest, FromNothingToTheTopTheAttackRisesWithEveryStep) {
    std::shared_ptr<Model::battle_unit> hero;
    const auto record = [&](EVENT_TYPE, Component*, const Parameters& parameters) {
        hero = parameters[0].Record<Model::battle_unit>();
    };
    EventManager::Ins().AddListener(ORVAN_INFO_UPDATE, {&Data(), record});
    EXPECT_EQ(Text("Enhance/ButtonEnhance/Cost/Label"), "20");
    EXPECT_EQ(Text("Enhance/Enhance/EnhanceLevel/InfoBG/Label"), "Next evolution at +10");
    EXPECT_EQ(FilledBlocks(), 1);

    BigInteger attack;
    for (int step = 1; step <= 109; ++step) {
        const bool isEvolution = step % 11 == 0;
        const std::string promised = Text(isEvolution ? "Evolution/AttackIncrease/NotMax/NextLevel"
                                                      : "Enhance/Enhance/AttackIncrease/NextLevel");
        Tap(isEvolution ? evolutionButton : enhanceButton);
        ASSERT_GT(hero->attack, attack) << step;
        attack = hero->attack;
        ASSERT_EQ(TextOf("OrvanInfo/Level/Stat/Attack/Label"), Num::MarkNum(attack)) << step;
        ASSERT_EQ(promised.substr(0, 3), Num::MarkNum(attack).substr(0, 3)) << step;
        if (step != 36 && step != 43 && step != 103) continue;
        Play(0.5);
        Screenshot("Enhance" + std::to_string(step));
    }
    EXPECT_EQ(Text("Orvan/CurLevelLabel"), "+100");
    EXPECT_EQ(SpriteOf(enhanceTab + "Orvan/DecoCard/Sprite"), "enhance_ch_panel_10");
    EXPECT_TRUE(IsShown(enhanceTab + "Evolution/Max"));
    EXPECT_FALSE(IsShown(evolutionButton));
    Play(0.5);
    Screenshot("EnhanceTop");

    Restart();
    Tap("OrvanInfo/Button/Enhance");
    EXPECT_EQ(Text("Evolution/AttackIncrease/Max/CurLevel"), Num::MarkNum(attack));
}

TEST_F(OrvanEnhanceTest, TheServerKnowsThePowerAfterEachKindOfGrowth) {
    const auto ratio = [&] { // in per cent
        const Model::battle_unit& hero = *BattleSceneManager::Ins().unitCtr_Player->battle_unit;
        BigInteger known;
        ChangeAccount([&](Server::Account& player) {
            known = Server::Big(player.SingleRow("p_account"), "attack_power");
        });
        return int(known * 100 / (hero.attack + hero.maxhp));
    };
    EnhanceTimes(10);
    EXPECT_EQ(ratio(), 100);
    Tap(evolutionButton);
    EXPECT_EQ(ratio(), 100);
    SetBalance(Item::Gold, BigInteger::FromText("1" + std::string(60, '0')));
    Tap("OrvanInfo/Button/Level");
    for (int i = 0; i < 5; ++i) Tap("OrvanInfo/Level/LevelUp/LevelUpButton_100");
    EXPECT_NEAR(ratio(), 100, 1);
}

TEST_F(OrvanEnhanceTest, ALevelUpCountsTheLevelsOfOptionsOfWhichTheServerHasNotHeard) {
    const auto attack = [] { return BattleSceneManager::Ins().unitCtr_Player->battle_unit->attack; };
    SetFault("api/Common/SaveOptionInfoEX", lost);
    Data().p_build_option_list.push_back(
        std::make_shared<Model::p_option>(State::OPTION::ORVAN_LEVEL_UP, 300'000'000L, 1, 0));
    ::Post(COSTUME_CAL_COMPLETE, nullptr);
    Play(1);
    const BigInteger before = attack();
    SetBalance(Item::Gold, BigInteger::FromText("1" + std::string(60, '0')));
    Tap("OrvanInfo/Button/Level");
    Tap("OrvanInfo/Level/LevelUp/LevelUpButton_1");
    EXPECT_GT(attack(), before);
}

TEST_F(OrvanEnhanceTest, ItsAttackFollowsWhatIsRaisedElsewhere) {
    const std::string before = Text("Enhance/Enhance/AttackIncrease/CurLevel");
    Tap("OrvanInfo/Button/Skill");
    Tap(*Row("OrvanInfo/Skill/Bottom/ScrollView/Grid", 1).Find("UpButton"));
    Tap("OrvanInfo/Button/Enhance");
    EXPECT_NE(Text("Enhance/Enhance/AttackIncrease/CurLevel"), before);
    EXPECT_EQ(Text("Enhance/Enhance/AttackIncrease/CurLevel"), TextOf("OrvanInfo/Level/Stat/Attack/Label"));
}

TEST_F(OrvanEnhanceTest, AnEvolutionWaitsForBothPricesAndOnlyAShortOneIsRed) {
    EnhanceTimes(10);
    EXPECT_FALSE(IsShown(enhanceButton));
    EXPECT_EQ(FilledBlocks(), 11);
    EXPECT_EQ(Text("Evolution/ButtonEvolution/Cost1/Label"), "53"); // 20, grown ten times by 1.12
    const auto isRed = [&](const char* cost) {
        return At(evolutionButton + cost + "/Label").Get<Label>()->GetColor() == Color::Hex(0xe2404b);
    };
    SetBalance(Item::SoulStone, 52);
    SetBalance(Item::Essence, 49);
    EXPECT_TRUE(isRed("/Cost1") && isRed("/Cost2"));
    SetBalance(Item::SoulStone, 53);
    EXPECT_FALSE(isRed("/Cost1"));
    EXPECT_TRUE(isRed("/Cost2"));
    EXPECT_FALSE(CanTap(evolutionButton));
    Screenshot("EvolutionShort");

    SetBalance(Item::Essence, 50);
    Tap(evolutionButton);
    EXPECT_EQ(Text("Goods/SoulStone/Label") + Text("Goods/Essence/Label"), "00");
    EXPECT_EQ(Text("Enhance/Enhance/MinLevelLabel") + "-" + Text("Enhance/Enhance/MaxLevelLabel"), "10-20");
    EXPECT_EQ(FilledBlocks(), 1);
    EXPECT_EQ(SpriteOf(enhanceButton), "enhance_btn_3_b");
}

TEST_F(OrvanEnhanceTest, AStepThatIsLostOrRefusedCostsNothingAndTheNextTapWorks) {
    const auto tryStep = [&](const std::string& endpoint, const std::string& button) {
        const EventCount steps{ORVAN_ENHANCE_UP, ORVAN_EVOLUTION};
        const BigInteger before = Balance(Item::SoulStone);
        const int children = At("OrvanInfo/Enhance").ChildCount();
        for (const auto& fault : {lost, Refused()}) {
            SetFault(endpoint, fault);
            Tap(button);
            EXPECT_EQ(Balance(Item::SoulStone), before);
            EXPECT_EQ(At("OrvanInfo/Enhance").ChildCount(), children) << "sparks";
        }
        SetFault(endpoint, late);
        Tap(button);
        EXPECT_FALSE(CanTap(button));
        EXPECT_EQ(steps(), 0);
        SetFault(endpoint, works);
        EXPECT_EQ(steps(), 1);
        EXPECT_LT(Balance(Item::SoulStone), before);
    };
    tryStep("api/Orvan/OrvanEnhanceEX", enhanceButton);
    EnhanceTimes(9);
    tryStep("api/Orvan/OrvanEvolutionEX", evolutionButton);
}

TEST_F(OrvanEnhanceTest, AStepThatIsAnsweredLateShowsOnTheTabThatHasBeenOpenedMeanwhile) {
    ChangeAccount([](Server::Account& account) {
        account.SingleRow("p_orvan").update({{"orvan_level", 299}, {"orvan_enhance", 9}});
    });
    Restart();
    SetBalance(Item::Gold, BigInteger::FromText("1" + std::string(60, '0')));
    const struct {
        std::string tab, button, call;
        int skill; // which the step opens
    } steps[] = {{"Level", "OrvanInfo/Level/LevelUp/LevelUpButton_1", "api/Orvan/OrvanLevelUpEX", 6},
                 {"Enhance", enhanceButton, "api/Orvan/OrvanEnhanceEX", 7}};
    for (const auto& [tab, button, call, skill] : steps) {
        Tap("OrvanInfo/Button/" + tab);
        SetFault(call, late);
        Tap(button);
        Tap("OrvanInfo/Button/Skill");
        const Object& condition =
            *Row("OrvanInfo/Skill/Bottom/ScrollView/Grid", skill).Find("UpButton/LabelCondition");
        EXPECT_TRUE(condition.Showing()) << tab;
        SetFault(call, works);
        EXPECT_FALSE(condition.Showing()) << tab;
    }

    Tap("OrvanInfo/Button/Enhance");
    SetFault("api/Orvan/OrvanEvolutionEX", late);
    Tap(evolutionButton);
    Tap("OrvanInfo/Button/Level");
    SetFault("api/Orvan/OrvanEvolutionEX", works);
    EXPECT_EQ(SpriteOf("OrvanInfo/Level/OrvanBackSprite/Panel/Rank"), "rare_nr");
}
