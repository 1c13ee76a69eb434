#pragma once

/// The bosses that take turns, a week each.
namespace RaidBoss {
enum Id : int { Wyrm = 181211, Newt = 181221, Colossus = 181231, Ogre = 181241 };
}
