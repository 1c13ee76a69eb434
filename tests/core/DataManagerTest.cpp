/*
 * Checks that Data() takes its options from preferences stored beforehand and stays the same
 * object when a scene is entered.
 */
#include "StateTest.h"

TEST(DataManagerTest, ReadsTheSettingsOnceAndOutlivesTheScenes) {
    Preferences::DeleteAll();
    Preferences::SetInt("OptionNightPush", 0);
    const WeakRef<DataManager> data = &Data();
    EXPECT_FALSE(data->optionNightPush);
    EXPECT_TRUE(data->optionWeeklyPush); // on unless switched off

    StateTest::EnterScene("MainScene");
    EXPECT_EQ(&Data(), data.Get());
    World::Reset();
}
