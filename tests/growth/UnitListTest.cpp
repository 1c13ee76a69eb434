#include "GrowthTest.h"

using testing::ElementsAre;

struct UnitListTest : GrowthTest {
    WeakRef<Object> Card(int index) { return World::Find("UnitList/ScrollView/Table")->Child(index); }
    std::string Text(int card, std::string_view path) { return Card(card)->Find(path)->Get<Label>()->Text(); }
    /// A stat's total without what the first costume adds.
    BigInteger Total(State::OPTION option) {
        data.p_costume_option_list.clear();
        data.AllOption();
        return data.OptionTotal(option) / 1'000'000;
    }
};

TEST_F(UnitListTest, StatsOfUnitsAreThereFromTheStartAndFollowWhatHappensToThem) {
    EXPECT_EQ(Total(State::OPTION::ATTACK_UP), 37);
    Listen({UNIT_OPTION_CAL_COMPLETE, UNIT_OPTION_CAL_COMPLETE_LIST, UNIT_POPUP_OPEN});
    const auto unit = data.p_unit_list.Find(111001);
    unit->is_join = 0;
    Post(UNIT_JOIN);
    EXPECT_EQ(Total(State::OPTION::ATTACK_UP), 22);
    Ui().UnitListOpen();
    unit->enhance_lv = 11;
    Post(UNIT_ENHANCE, {unit, std::vector<State::OPTION>{State::OPTION::ATTACK_UP}});
    EXPECT_EQ(Total(State::OPTION::ATTACK_UP), 27);
    EXPECT_EQ(Text(0, "Amount/LabelEnhance"), "11");
    EXPECT_THAT(events, ElementsAre(UNIT_OPTION_CAL_COMPLETE, UNIT_OPTION_CAL_COMPLETE_LIST));
}

TEST_F(UnitListTest, ACardTellsOfItsUnitAndWhetherTheNextLevelCanBePaid) {
    Ui().UnitListOpen();
    EXPECT_EQ(Text(0, "Amount/LabelEnhance"), "1");
    EXPECT_EQ(Text(0, "Amount/Label"), "0/2");
    EXPECT_TRUE(Card(0)->Find("SpriteWear")->Showing());
    EXPECT_TRUE(Card(0)->Find("GradeAble")->Showing());
    EXPECT_EQ(Text(1, "Amount/LabelEnhance"), "0");
    EXPECT_FALSE(Card(1)->Find("GradeAble")->Showing());

    BigInteger& stones = data.item_list.Find(data.r_unit_list[0]->cost_num)->amountList;
    for (const int amount : {0, 50}) {
        stones = amount;
        Frames(1);
        EXPECT_EQ(Card(0)->Find("GradeAble")->Showing(), amount > 0);
    }

    const auto unit = data.p_unit_list.Find(111001);
    unit->enhance_lv = 60; // 5 * 1.07 ^ 59 is more than the new player's 50
    unit->is_join = 2;
    Post(EXPLORE_START);
    EXPECT_FALSE(Card(0)->Find("GradeAble")->Showing());
    EXPECT_TRUE(Card(0)->Find("Explore")->Showing());

    unit->link = 1;
    Post(GACHA_SUMMON);
    EXPECT_TRUE(Card(0)->Find("SpriteUnitLink")->Showing());
    EXPECT_FALSE(Card(0)->Find("SpriteUnit")->Showing());
}

TEST_F(UnitListTest, TabsShowAttackersOrDefendersAndATapMarksACard) {
    Ui().UnitListOpen();
    const auto classes = [&] {
        std::set<int> shown;
        for (size_t i = 0; i < data.r_unit_list.size(); ++i)
            if (Card(int(i))->Showing()) shown.insert(data.r_unit_list[i]->unit_class);
        return shown;
    };
    EXPECT_EQ(classes(), std::set{1});
    Tap("UnitList/Button/ButtonDeffence");
    EXPECT_EQ(classes(), std::set{2});
    Tap("UnitList/Button/ButtonAttack");
    EXPECT_EQ(classes(), std::set{1});

    Card(1)->Get<TouchArea>()->Click();
    EXPECT_TRUE(Card(1)->Find("SpriteSelect")->Showing());
    EXPECT_FALSE(Card(0)->Find("SpriteSelect")->Showing());
    Ui().UnitListOpen();
    EXPECT_FALSE(Card(1)->Find("SpriteSelect")->Showing());
}
