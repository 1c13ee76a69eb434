#pragma once

#include "shell/SceneManager.h"

/// Shakes the screen. Each stroke is weaker than the last by the factor `decrease`.
inline void RaidShake(float strength, float seconds, float decrease) {
    SceneManager::Ins().Camera_Shake(strength, seconds, SceneManager::Both, decrease);
}
