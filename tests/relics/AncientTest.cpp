#include "RelicsTest.h"

/// A player who owns, all at level 1, the whole first set, two pieces of the second and one of the third.
struct AncientTest : RelicsTest {
    static constexpr auto sets = "Relics/Ancient/Bottom/ScrollView/Grid",
                          call = "api/Relics/AncientEquipLevelUpEX";
    static inline const std::string levelUp = "Ancient/LevelUp/", power = "Ancient/Bottom/EquipBG/",
                                    elixir = levelUp + "ElixerButton/ElixerButton",
                                    premium = levelUp + "HighElixerButton/HighElixerButton";

    AncientTest() { Tap("Relics/Button/Ancient"); }
    Object& Piece(int set, int index) { return *Row(sets, set).Find("Grid")->Child(index); }
};

TEST_F(AncientTest, BothWaysRaiseAPieceAndWithItTheSetsEffectsAndThePower) {
    const BigInteger before = Stat(OPTION::ATTACK_UP), highElixir = Balance(Item::HighElixir);
    EXPECT_EQ(TextOf(power + "Progress Bar/Label"), "13 / 25");
    Screenshot("Ancient");
    Tap(Piece(0, 0));
    Tap(elixir);
    EXPECT_THAT(spent, testing::ElementsAre(500));
    Tap(levelUp + "TenButton");
    Screenshot("AncientLevelUp");
    Tap(premium);
    SayNo();
    Tap(premium);
    SayYes();
    EXPECT_EQ(Balance(Item::HighElixir), highElixir - 10);
    EXPECT_EQ(TextOf(premium + "/PriceBG/Label"), "9") << "the copies that are left";
    Tap(premium);
    SayYes();
    Tap(elixir);
    EXPECT_EQ(RequestCount(call), 3) << "none without a copy";
    Tap(levelUp + "CloseButton");

    // Levels 21 and 1 give the set's attack 2 x 11 in place of 2 x 1, and power 2 gives 30 in place of 20.
    EXPECT_EQ(TextIn(Piece(0, 0), "Level"), "Lv.21");
    EXPECT_EQ(TextOf(power + "Name"), "Ancient power Lv.2");
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 30 * one);
    Restart();
    EXPECT_EQ(Stat(OPTION::ATTACK_UP), before + 30 * one);
}

TEST_F(AncientTest, AFailureSpendsNothingAndALateAnswerCountsForThePieceThatWasTapped) {
    Tap(Piece(0, 0));
    for (const auto& failure : failures) {
        SetFault(call, failure);
        Tap(elixir);
        Tap(premium);
        SayYes();
    }
    EXPECT_TRUE(spent.empty());

    SetFault(call, late);
    Tap(elixir);
    EXPECT_FALSE(CanTap(elixir));
    PressBack();
    Tap(Piece(1, 0));
    SetFault(call, works);
    EXPECT_THAT(spent, testing::ElementsAre(500));
    EXPECT_EQ(TextOf(levelUp + "InnerBG/ItemBG/Level"), "Lv.1");
    EXPECT_EQ(TextIn(Piece(0, 0), "Level"), "Lv.2");
    EXPECT_TRUE(CanTap(elixir));
}

TEST_F(AncientTest, AChangeOfTheBalanceRenewsTheButtonsButNotTheBatch) {
    Tap(Piece(0, 0));
    Tap(levelUp + "TenButton");
    SetBalance(Item::Elixir, 600);
    EXPECT_EQ(SpriteOf(elixir), "btn_up_off");
    EXPECT_THAT(TextOf(elixir + "/Label"), testing::EndsWith("(10)"));
    SetBalance(Item::HighElixir, 9);
    EXPECT_EQ(SpriteOf(premium), "btn_up_off");
}

TEST_F(AncientTest, ThePopupsTellOfSetsAndPowerAndStayInPlaceWhileThePanelGoesUp) {
    At("Relics/SceneUpDown").Get<TouchArea>()->Click();
    Tap(power + "InfoButton");
    EXPECT_EQ(At("Ancient/AncientPowerInfo").WorldPosition(), Vec2());
    constexpr auto effects = "AncientPowerInfo/OptionInfo/Option";
    EXPECT_EQ(TextIn(Row(effects, 0), "Value/BeforeValue"), "20.00%");
    EXPECT_EQ(TextIn(Row(effects, 0), "Value/NextValue"), "30.00%");
    EXPECT_EQ(TextIn(Row(effects, 1), "LabelCondition"), "From ancient power Lv.5");
    Screenshot("AncientPower");
    PressBack();
    Screenshot("AncientRaised");
    EXPECT_FALSE(CanTap(Piece(1, 2))) << "it isn't owned";

    Tap(*Row(sets, 1).Find("InfoButton"));
    constexpr auto lines = "Ancient/Detail/EffectTable";
    EXPECT_EQ(TextOf("Ancient/Detail/EffectBG/Label"), "Set effect (2/6)");
    EXPECT_EQ(TextIn(Row(lines, 0), "Value"), "0.04%");
    EXPECT_THAT(TextIn(Row(lines, 1), "Open"), testing::StartsWith("Own 4 pieces"));
    EXPECT_FALSE(Row(lines, 1).Find("Value")->Showing());
    Screenshot("AncientDetail");
}

TEST_F(AncientTest, AtTheHighestLevelsNothingIsLeftToBuy) {
    ChangeAccount([](Server::Account& account) {
        account["p_ancient_equip"] = Server::Json::array();
        for (const auto& piece : account.content["r_ancient_equip"])
            account["p_ancient_equip"].push_back(
                {{"ancient_equip_id", piece.at("ancient_equip_id")}, {"amount", 1}, {"enhance_lv", 100}});
    });
    Return("Ancient");
    Tap("Relics/Button/Ancient");
    EXPECT_EQ(TextOf(power + "Progress Bar/Label"), "Max");
    Tap(power + "InfoButton");
    EXPECT_EQ(TextIn(Row("AncientPowerInfo/OptionInfo/Option", 1), "Value/NextValue"), "Max");
    PressBack();
    Tap(Piece(0, 0));
    EXPECT_FALSE(IsShown(elixir) || IsShown(premium));
}

TEST_F(AncientTest, PiecesOfASummonCountAtOnceWhetherTheTabShowsOrNot) {
    const auto summon = [](std::initializer_list<int> ids) { // as its reply and its screen do
        Model::List<Model::p_ancient_equip> drawn;
        for (const int id : ids) {
            const Server::Json row = {{"ancient_equip_id", id}, {"amount", 4}, {"enhance_lv", 1}};
            drawn.push_back(Document(Server::Json{{"p_ancient_equip", Server::Json::array({row})}}.dump())
                                .Single<Model::p_ancient_equip>());
            std::erase_if(Data().p_ancient_equip_list,
                          [=](const auto& old) { return old->ancient_equip_id == id; });
            Data().p_ancient_equip_list.push_back(drawn.back());
        }
        ::Post(GACHA, nullptr, {std::vector<int>(), drawn, Callback<>()});
    };
    const BigInteger hp = Stat(OPTION::HP_UP), elixirUp = Stat(OPTION{271017});
    summon({741301, 741302});
    EXPECT_EQ(TextIn(Row(sets, 2), "TitleBG/LabelAmount"), "[2/6]");
    EXPECT_EQ(TextIn(Piece(2, 0), "LabelAmount"), "4/1");
    EXPECT_EQ(Stat(OPTION::HP_UP), hp + 4 * one);

    Tap("BottomUI/Button/ButtonOrvan");
    summon({741401, 741402});
    EXPECT_EQ(Stat(OPTION{271017}), elixirUp + 1 * one);
    Tap("BottomUI/Button/ButtonOoparts");
    EXPECT_TRUE(CanTap(Piece(3, 1)));
}
