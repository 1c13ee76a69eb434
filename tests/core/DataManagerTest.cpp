#include "StateTest.h"

TEST(DataManagerTest, ReadsTheSettingsOnceAndOutlivesTheScenes) {
    Preferences::DeleteAll();
    Preferences::SetInt("OptionNightPush", 0);
    const Ref<DataManager> data = &DataManager::Ins();
    EXPECT_FALSE(data->optionNightPush);
    EXPECT_TRUE(data->optionWeeklyPush); // on unless switched off

    StateTest::EnterScene("MainScene");
    EXPECT_EQ(&DataManager::Ins(), data.Get());
    World::Reset();
}
