#pragma once

/// Ids of the guild raid's bosses, each of which appears for a week.
namespace RaidBoss {
enum Id : int { Wyrm = 181211, Newt = 181221, Colossus = 181231, Ogre = 181241 };
}
