#include "BattleScene.h"

#include <fstream>
#include <unistd.h>

/// The memory in use, in MB.
static double Memory() {
    long all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE)) / 1e6;
}

/// To be run in a build without sanitizers, where it takes a minute: the battle goes on by itself, through
/// the whole world and on in its last stage.
TEST_F(BattleScene, DISABLED_EightHours) {
    MakeStrong();
    Enter("MainScene");
    double early = 0;
    for (int minute = 1; minute <= 8 * 60; ++minute) {
        const BigInteger kills = data.p_info->monster_kill;
        Play(60);
        EXPECT_GT(data.p_info->monster_kill - kills, 10) << "minute " << minute;
        if (minute == 120) early = Memory(); // everything has been painted by then
        if (minute % 30 == 0)
            std::cout << minute << " min: stage " << data.p_stage->continent_id << "-"
                      << data.p_stage->chapter << "-" << data.p_stage->cur_stage << ", "
                      << data.p_info->monster_kill << " kills, " << Memory() << " MB, " << Tweens::Count()
                      << " tweens, " << Routines::Count() << " routines\n";
    }
    EXPECT_LT(Memory() - early, 1);
    EXPECT_EQ(LoggedErrors(), errors);
}
