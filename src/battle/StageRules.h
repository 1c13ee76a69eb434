#pragma once

#include "core/model/Model.h"

/// The chapter in which the player fights.
std::shared_ptr<Model::r_stage> CurrentChapter();
std::string CurrentContinentName();

/// Whether a timed buff of the player works now.
bool IsBuffActive(const DateTime& end, int unlimit = 0);

/// The seconds that the way to the next monster takes, by the hero's move speed.
float WalkSeconds(float moveSpeed, bool isSpeedUp);
/// The playing speed of the run animation on a walk of this many seconds.
float RunSpeed(float walkSeconds);

/// The number of monsters in a stage, its boss included.
int FieldCount(const Model::r_stage& chapter);
/// The chance of a gold monster in place of an ordinary one, in percent.
float GoldGiaChance();

/// The hit points of the monsters of one stage.
struct MonsterHp {
    BigInteger npcHp;
    BigInteger bossHp;
    BigInteger goldGiaHp;
};
MonsterHp CalculateMonsterHp(const BigInteger& stageHp);
