/*
 * Works out the figures of a stage fight from the player's position, speed and options: walking
 * time, number of monsters and their hit points. The functions keep no state of their own.
 * WalkSeconds feeds RunSpeed, so the run animation fits the length of the walk.
 */
#include "battle/StageRules.h"

#include "battle/OptionRules.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "core/state/Stages.h"

#include <cmath>

using Common::OptionValueSum;
using Num::Percent;
using State::OPTION;

std::shared_ptr<Model::r_stage> CurrentChapter() {
    const Model::p_stage& position = *Data().p_stage;
    return ChapterAt(position.continent_id, position.chapter);
}

std::string CurrentContinentName() { return ContinentName(Data().p_stage->continent_id); }

bool IsBuffActive(const DateTime& end, int unlimit) { return unlimit == 1 || end >= ServerNow(); }

float WalkSeconds(float moveSpeed, bool isSpeedUp) {
    // A speed of 1200 gives 200 * 0.005 = 1, whose logarithm is 0, so the walk takes 1 second.
    // Sped up, it gives 20.5 and about 0.34 seconds.
    const float speed = (moveSpeed + (isSpeedUp ? 3900 : 0) - 1000) * 0.005f;
    // The logarithm needs a speed above 0: slower heroes walk at the lowest one.
    const float seconds = float(1 - std::log(double(std::max(speed, 0.01f))) / std::log(95.0));
    return std::max(seconds, 0.12f);
}

// The cap matches the shortest walk, 1 / 0.12.
float RunSpeed(float walkSeconds) { return std::min(1 / walkSeconds, 8.333334f); }

int FieldCount(const Model::r_stage& chapter) {
    const int fewer = PointsOf(OPTION::MONSTER_APPEAR_REDUCE);
    return std::max(chapter.field - fewer, 1); // the boss always comes
}

float GoldGiaChance() { return PercentOf(OPTION::GOLDGIA_APPEAR_UP); }

MonsterHp CalculateMonsterHp(const BigInteger& stageHp) {
    // Multiplied before dividing to lose less in whole numbers: 1000 gives 95, the other way round
    // 90.
    const BigInteger ordinary = stageHp * 10 / 105;
    return {.npcHp = Num::ReduceValue(ordinary, Percent(OptionValueSum(OPTION::MONSTER_HP_REDUCE))),
            .bossHp = Num::ReduceValue(stageHp, Percent(OptionValueSum(OPTION::BOSS_HP_REDUCE))),
            .goldGiaHp = ordinary};
}
