#include "BattleScene.h"

#include "engine/Clock.h"
#include "growth/quest/QuestCtr.h"

#include <fstream>
#include <ranges>
#include <unistd.h>

/// A new player with the sample content, who buys all the levels that the gold allows.
struct LongRunTest : BattleScene {
    bool isWatched = false; // drawn now and then, so that its pictures get painted

    void Click(const WeakRef<Object>& button) {
        if (const auto area = button->Get<TouchArea>(); area->Showing() && area->Touchable()) area->Click();
        Play(0.4);
    }
    /// Buys levels of the best quests first, and of the hero with what is left.
    void BuyLevels() {
        Tap("BottomUI/Button/ButtonQuest");
        const auto quests = World::Find("UI/Quest")->GetInChildren<QuestCtr>();
        for (QuestCtr* quest : quests | std::views::reverse) Click(quest->object().Find("ButtonLevelUp"));
        Tap("BottomUI/Button/ButtonOrvan");
        Click(World::Find("OrvanInfo/Level/LevelUp/LevelUpButton_Max"));
    }
    void PlayAMinute() {
        const BigInteger kills = data.p_info->monster_kill;
        for (const double end = Clock::RealTime() + 60; Clock::RealTime() < end;) {
            BuyLevels();
            if (isWatched) Paint();
        }
        EXPECT_GT(data.p_info->monster_kill, kills) << "the battle stands still";
    }
};

TEST_F(LongRunTest, LevelUpsAloneLeadIntoTheNextContinent) {
    frameRate = 15;
    Enter("MainScene");
    for (int minute = 0; data.p_stage->continent_id == 310101; ++minute) {
        ASSERT_LT(minute, 90) << data.p_stage->chapter << "-" << data.p_stage->cur_stage;
        ASSERT_EQ(data.p_stage->boss_kill, 1) << "a boss has won in chapter " << data.p_stage->chapter;
        PlayAMinute();
    }
    EXPECT_EQ(data.p_stage->continent_id, 310102);
}

/// The memory in use, in MB.
static double Memory() {
    Device::ReturnFreeMemory();
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

/// Plays eight hours in a minute or two. Needs a build without sanitizers, which hold freed memory back:
///
///     tools/setup build/play -- test_battle_scene
///     build/play/test_battle_scene --gtest_also_run_disabled_tests --gtest_filter='*EightHours'
TEST_F(LongRunTest, DISABLED_EightHours) {
    data.p_equip_list = {std::make_shared<Model::p_equip>(Model::p_equip{.equip_id = 751101})}; // opens gifts
    data.p_orvan_skill_list.Set(261001, std::make_shared<Model::p_orvan_skill>()); // the anima rise
    Enter("MainScene");
    isWatched = true;
    double early = 0;
    for (int minute = 1; minute <= 8 * 60; ++minute) {
        PlayAMinute();
        if (data.p_stage->boss_kill == 0 && minute % 5 == 0) Tap("TopRightInfo/ButtonRetreat"); // tries again
        if (minute == 10) early = Memory();
        if (minute != 10 && minute % 30 != 0) continue;
        std::cout << minute << " min: stage " << data.p_stage->continent_id << "-" << data.p_stage->chapter
                  << "-" << data.p_stage->cur_stage << ", " << data.p_info->monster_kill << " kills, "
                  << Memory() << " MB, " << Tweens::Count() << " tweens, " << Routines::Count()
                  << " routines\n";
    }
    constexpr double landscape = 8; // MB: each new continent's is painted once, and kept
    EXPECT_LT(Memory() - early, 1 + landscape * (data.p_stage->continent_id - 310101));
}
