#include "EventCount.h"
#include "GameTest.h"
#include "engine/ui/ScrollView.h"
#include "growth/skill/SkillRules.h"

static const std::string skillTab = "OrvanInfo/Skill/";
static const std::string skillGrid = skillTab + "Bottom/ScrollView/Grid";
static const std::string skillCall = "api/Orvan/OrvanSkillLevelUpEX";

struct SkillTest : GameTest {
    explicit SkillTest(const std::string& start = "new")
        : GameTest(start) {}

    Object& Of(int row, std::string_view path) { return *Row(skillGrid, row).Find(path); }
    std::string Text(int row, std::string_view path) { return Of(row, path).Get<Label>()->Text(); }
    bool LooksEnabled(int row) { return Of(row, "UpButton").Get<Sprite>()->SpriteName() == "btn_up_on"; }
    void Buy(int row) { Tap(Of(row, "UpButton")); }
};

TEST_F(SkillTest, ANewPlayerLearnsTheAnimaRiseWithTheElixirEarnedAndSeesItComeAndGo) {
    frameRate = 10;
    Tap("OrvanInfo/Button/Skill");
    EXPECT_EQ(Text(0, "UpButton/LabelCondition"), "From Orvan level 20");
    EXPECT_EQ(Text(7, "UpButton/LabelCondition"), "From Orvan +10");
    EXPECT_FALSE(Of(0, "UpButton/Label").Showing());

    Tap("OrvanInfo/Button/Level");
    const std::string levelButton = "OrvanInfo/Level/LevelUp/LevelUpButton_1";
    while (Data().p_orvan->orvan_level < 20) {
        PlayUntil([&] { return SpriteOf(levelButton) == "btn_on_version3"; });
        Tap(levelButton);
    }
    Tap("OrvanInfo/Button/Skill");
    PlayUntil([&] { return LooksEnabled(0); });

    const EventCount begun{ANIMARISE_USE}, ended{ANIMARISE_END};
    Buy(0);
    EXPECT_EQ(Text(0, "PF_SkillIcon/Unlock/Level"), "Lv.1");
    EXPECT_EQ(Data().OptionTotal(State::OPTION::ADD_ATTACK), 6'000'000);
    PlayUntil([&] { return begun() == 1; }, 70);
    EXPECT_EQ(ended(), 0);
    PlayUntil([&] { return ended() == 1; }, 20);

    Tap(skillTab + "Top/LevelUpHundred");
    while (LooksEnabled(0)) Buy(0);
    PlayUntil([&] { return LooksEnabled(0); });
    EXPECT_EQ(TextOf(skillTab + "Top/Resource/Label"), Num::MarkNum(Balance(Item::Elixir)));
}

struct GrownSkillTest : SkillTest {
    GrownSkillTest()
        : SkillTest("grown") {}

    void Learn(std::initializer_list<std::pair<int, int>> levels, int enhance) {
        ChangeAccount([&](Server::Account& account) {
            account.SingleRow("p_orvan")["orvan_enhance"] = enhance;
            for (const auto& [id, level] : levels)
                account.FindOrAddRow("p_orvan_skill", {{"skill_id", id}, {"skill_level", 0}})["skill_level"] =
                    level;
        });
        Restart();
        Tap("OrvanInfo/Button/Skill");
    }
};

TEST_F(GrownSkillTest, ABatchEndsAtTheHighestLevelAndTheFilterHidesWhatIsFinished) {
    Learn({{261001, 12}, {261007, 497}}, 0);
    EXPECT_EQ(Data().OptionTotal(State::OPTION::ADD_ATTACK), 72'000'000);
    Tap(skillTab + "Top/LevelUpTen");
    EXPECT_EQ(Text(0, "UpButton/Label"), "60%(+10)");
    EXPECT_EQ(Text(1, "UpButton/Label"), "90%(+10)");
    Screenshot("Skills");
    Buy(7);
    EXPECT_EQ(RequestCount(skillCall), 0) << "it's locked";
    EXPECT_FALSE(LooksEnabled(7));

    SetBalance(Item::Elixir, BigInteger(1'000'000'000) * 1'000'000'000);
    Tap(skillTab + "Top/LevelUpHundred");
    EXPECT_EQ(Text(6, "UpButton/Label"), "60%(+3)");
    Buy(5);
    Buy(6);
    EXPECT_EQ(Text(6, "Value"), "10.00a%");
    EXPECT_TRUE(Of(6, "LevelMax").Showing());
    Buy(7);
    Play(1.5);
    Screenshot("SkillsFinished");
    Tap(skillTab + "Top/MaxButton/Max");
    EXPECT_EQ(RowCount(skillGrid), 9);

    ScrollView& list = *At(skillTab + "Bottom/ScrollView").Get<ScrollView>();
    list.Wheel(-1);
    const float offset = list.Offset();
    EXPECT_GT(offset, 0);
    Tap("OrvanInfo/Button/Level");
    Tap("OrvanInfo/Button/Skill");
    EXPECT_EQ(list.Offset(), offset);
}

TEST_F(GrownSkillTest, OtherRowsShowANewCoolTimeAtOnce) {
    Learn({{261001, 1}, {261009, 199}}, 20);
    SetBalance(Item::Elixir, BigInteger(100'000'000'000));
    EXPECT_EQ(Text(0, "Value_03"), "30.15 s");
    Buy(8);
    EXPECT_EQ(Text(0, "Value_03"), "30.00 s");
    EXPECT_TRUE(Of(8, "LevelMax").Showing());
    EXPECT_EQ(Text(0, "Value_02"), "15.00 s");
    EXPECT_FALSE(Of(1, "Value_03").Showing());
}

TEST_F(GrownSkillTest, RaisingTheAnimaRiseLeavesItsClockAlone) {
    frameRate = 10;
    Learn({{261001, 1}}, 0);
    SetBalance(Item::Elixir, BigInteger(100'000'000'000));
    const EventCount ready{ANIMARISE_READY}, begun{ANIMARISE_USE}, ended{ANIMARISE_END};
    const auto secondsUntil = [&](const EventCount& event, int count, int levels) {
        const double start = Clock::RealTime();
        for (; levels > 0; --levels) {
            Buy(0);
            Play(1.5);
        }
        PlayUntil([&] { return event() == count; }, 70);
        return Clock::RealTime() - start;
    };
    secondsUntil(ended, 1, 0);
    EXPECT_NEAR(secondsUntil(ready, 1, 4), 60, 1);
    Buy(0);
    secondsUntil(begun, 1, 0);
    EXPECT_NEAR(secondsUntil(ended, 2, 4), 15, 1);
    EXPECT_EQ(ready(), 1);
}

TEST_F(GrownSkillTest, ALevelThatIsLostOrRefusedCostsNothingAndWhatIsShownCanBeBought) {
    Learn({{261001, 1}}, 0);
    Tap(skillTab + "Top/LevelUpTen");
    const EventCount levelUps{ORVAN_SKILL_LEVEL_UP};
    for (const auto& fault : {lost, Refused()}) {
        SetFault(skillCall, fault);
        const BigInteger before = Balance(Item::Elixir);
        Buy(0);
        EXPECT_GE(Balance(Item::Elixir), before); // the battle goes on
        EXPECT_EQ(levelUps(), 0);
    }
    SetFault(skillCall, works);
    SetBalance(Item::Elixir, 209);
    EXPECT_FALSE(LooksEnabled(0));
    SetBalance(Item::Elixir, 215); // the levels cost 210 and 220
    EXPECT_TRUE(LooksEnabled(0));
    EXPECT_EQ(Text(0, "UpButton/PriceBG/Label"), "210");
    Of(0, "UpButton").Get<TouchArea>()->Click();
    Play(1);
    EXPECT_EQ(Text(0, "PF_SkillIcon/Unlock/Level"), "Lv.2");
}

TEST_F(SkillTest, EffectsLoseTheirDecimalsFromOneOn) {
    using enum State::OPTION;
    const struct {
        State::OPTION option;
        float value;
        int level;
        const char* text;
    } cases[] = {{ATTACK_UP, 5.5f, 0, "5.50%"},     {ATTACK_UP, 5.5f, 1, "5%"},
                 {ATTACK_UP, 0.25f, 2, "0.50%"},    {ATTACK_SPEED_UP, 0.25f, 2, "0.5"},
                 {QUEST_TIME_DOWN, 1.5f, 3, "4 s"}, {ATTACK_UP, 100, 123, "12.30a%"}};
    for (const auto& each : cases)
        EXPECT_EQ(
            SkillEffectText({.skill_effect = each.option, .skill_effect_value = each.value}, each.level),
            each.text);
}
