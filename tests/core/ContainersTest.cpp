/*
 * Checks three pointer lookups on one list, in which 2 occurs twice, and a map that hands out its
 * entries by insertion.
 */
#include "core/Lookup.h"
#include "core/OrderedMap.h"

#include <gtest/gtest.h>

TEST(Lookup, DiffersByHowManyMayMatch) {
    std::vector<std::shared_ptr<int>> list;
    for (int number : {1, 2, 2}) list.push_back(std::make_shared<int>(number));
    auto is = [](int wanted) { return [wanted](int number) { return number == wanted; }; };

    EXPECT_EQ(FindOne(list, is(1)), list[0]);
    EXPECT_EQ(FindOneOrNone(list, is(1)), list[0]);
    EXPECT_EQ(FindFirst(list, is(2)), list[1]);
    EXPECT_EQ(FindOneOrNone(list, is(3)), nullptr);
    EXPECT_EQ(FindFirst(list, is(3)), nullptr);
    EXPECT_THROW(FindOne(list, is(3)), std::logic_error);
    // With two matches FindOne and FindOneOrNone both throw, while FindFirst takes the earlier
    // one; with no match only FindOne throws.
    EXPECT_THROW(FindOne(list, is(2)), std::logic_error);
    EXPECT_THROW(FindOneOrNone(list, is(2)), std::logic_error);
}

TEST(OrderedMap, KeepsTheOrderOfInsertion) {
    OrderedMap<int, int> map;
    // Each value is the size before its Set, so the second 1 replaces value 1 by 3 but keeps its
    // place.
    for (int key : {5, 1, 9, 1}) map.Set(key, std::make_shared<int>(int(map.size())));
    std::vector<std::pair<int, int>> seen;
    for (const auto& [key, value] : map) seen.emplace_back(key, *value);
    EXPECT_EQ(seen, (std::vector<std::pair<int, int>>{{5, 0}, {1, 3}, {9, 2}}));
    EXPECT_EQ(map.Find(2), nullptr);
}
