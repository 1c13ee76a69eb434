/*
 * Loads one scene that holds a case of each kind and compares all that Misfits() reports with the
 * five expected lines.
 */
#include "Misfits.h"

#include "engine/UiFixture.h"

#include <gmock/gmock.h>

using MisfitsTest = UiTest;

TEST_F(MisfitsTest, FindsEachKindAndNothingThatIsCovered) {
    Load("../tests/scenes/Misfits");
    // ElementsAre also fixes number and order, so one extra report fails.
    EXPECT_THAT(Misfits(), testing::ElementsAre(
                               testing::HasSubstr("runs into"), testing::EndsWith("leaves its button"),
                               testing::EndsWith("too small to read"), testing::EndsWith("leaves its list"),
                               testing::EndsWith("leaves the screen")));
}
