/*
 * Loads one scene with a case of each kind and expects exactly these five reports, in this order;
 * a report on covered text would be a sixth and fail.
 */
#include "TextOverflows.h"

#include "engine/UiTest.h"

#include <gmock/gmock.h>

using TextOverflowsTest = UiTest;

TEST_F(TextOverflowsTest, FindsEachKindAndNothingThatIsCovered) {
    Load("../tests/scenes/TextOverflows");
    EXPECT_THAT(TextOverflows(),
                testing::ElementsAre(testing::HasSubstr("runs into"), testing::EndsWith("leaves its button"),
                                     testing::EndsWith("too small to read"),
                                     testing::EndsWith("leaves its list"),
                                     testing::EndsWith("leaves the screen")));
}
