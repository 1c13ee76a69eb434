/*
 * Runs gains, spends and balance lookups on the fixture's state and compares balances, posted
 * events, running counts and the stored gold row. A gain may wait before it reaches the balance,
 * so balance and events are checked apart. Listen has to come before the calls whose events are
 * compared.
 */
#include "StateTest.h"

using testing::ElementsAre;
using testing::Pair;

struct CurrencyTest : StateTest {
    BigInteger Gold() { return data.GetMarkItemAmount(Item::Gold); }
};

TEST_F(CurrencyTest, SmallGainsWaitBesideALargeBalance) {
    Listen(GET_GOLD, GET_GOLD_EFFECT);
    SetItem(Item::Gold, 1, 100'000);
    data.AddGold(6, true);
    EXPECT_EQ(Gold(), 100'000);
    // The 6 held back so far joins this one: 100,000 + 12 = 100,012. The count holds both gains,
    // though only one pair of events was posted.
    data.AddGold(6, false);
    EXPECT_EQ(Gold(), 100'012);
    EXPECT_THAT(events, ElementsAre(Pair(GET_GOLD_EFFECT, "6"), Pair(GET_GOLD, "")));
    EXPECT_EQ(data.mission_count.total_gold_get_count, 12);
    EXPECT_EQ(
        Preferences::GetText("item_gold"),
        R"({"item_gold":[{"item_id":710103,"item_mark":1,"amount":0,"item_category":0,"amountList":"100012"}]})");

    data.AddGold(6, false);
    // Two gains of 6 moved the balance above; with ClearGold between them they leave it at
    // 100,012.
    data.ClearGold();
    data.AddGold(6, false);
    EXPECT_EQ(Gold(), 100'012);
}

TEST_F(CurrencyTest, AGainIsCollectedOnceThoughAHandlerGainsMore) {
    // The handler gains 5 more at a balance of 5, while the first gain is still being announced.
    // If that first 5 were still waiting, it would be collected twice and give 15.
    EventManager::Ins().AddListener(GET_GOLD, {&data, [this](EVENT_TYPE, Component*, const Parameters&) {
                                                   if (Gold() < 10) data.AddGold(5, false);
                                               }});
    data.AddGold(5, false);
    EXPECT_EQ(Gold(), 10);
}

TEST_F(CurrencyTest, HotTimeRaisesGains) {
    Data().hotTime = {true, 2, 3};
    data.AddGold(10, false);
    data.AddElixir(10, false);
    EXPECT_EQ(Gold(), 20);
    EXPECT_EQ(data.GetMarkItemAmount(Item::Elixir), 30);
}

TEST_F(CurrencyTest, EachCurrencyHasItsEvents) {
    Listen(GET_GOLD, CONSUM_GOLD_EFFECT, GET_ELIXIR, GET_ELIXIR_EFFECT, CONSUM_ELIXIR_EFFECT, GET_HIGH_ELIXIR,
           GET_HIGH_ELIXIR_EFFECT, GET_DIA, GET_DIA_EFFECT, CONSUM_DIA_EFFECT);
    data.AddDia(9, true);
    data.MinusDia(2, true);
    data.MinusHighElixir(3, true);
    // For elixir the flag picks the effect: true posts GET_ELIXIR_EFFECT, false
    // CONSUM_ELIXIR_EFFECT.
    data.MinusElixir(4, true);
    data.MinusElixir(5, false);
    data.MinusGold(6, true);
    EXPECT_THAT(events, ElementsAre(Pair(GET_DIA, ""), Pair(GET_DIA_EFFECT, "9"), Pair(GET_DIA, ""),
                                    Pair(CONSUM_DIA_EFFECT, "2"), Pair(GET_HIGH_ELIXIR, ""),
                                    Pair(GET_HIGH_ELIXIR_EFFECT, "3"), Pair(GET_ELIXIR, ""),
                                    Pair(GET_ELIXIR_EFFECT, "4"), Pair(GET_ELIXIR, ""),
                                    Pair(CONSUM_ELIXIR_EFFECT, "5"), Pair(GET_GOLD, ""),
                                    Pair(CONSUM_GOLD_EFFECT, "6")));
    EXPECT_EQ(data.GetMarkItemAmount(Item::Dia), 7);
    EXPECT_EQ(data.mission_count.total_dia_get_count, 9);
}

TEST_F(CurrencyTest, BalancesAreFoundHoweverTheRowCounts) {
    SetItem(1, 0, 25);
    SetItem(2, 2, BigInteger::FromText("12345678901234567890"));
    EXPECT_EQ(data.GetMarkItemAmount(1), 25);
    EXPECT_EQ(data.GetItemAmount(1), 25);
    EXPECT_EQ(data.GetMarkItemAmount(2).Text(), "12345678901234567890");
    EXPECT_EQ(data.GetMarkItemAmount(3), 0);
    EXPECT_EQ(data.GetItemAmount(3), 0);
    // Asking for an item without a row gives 0 and adds no row.
    EXPECT_FALSE(data.item_list.Has(3));
}
