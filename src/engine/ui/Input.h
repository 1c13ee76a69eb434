#pragma once

#include "engine/Geometry.h"

/// What the finger or the mouse does, in canvas units of the screen. The frame loop, scripts and tests all
/// come this way.
namespace Input {
void Press(Vec2 point);
void Move(Vec2 point);
void Release(Vec2 point);
void Wheel(Vec2 point, float steps); // away from the player is positive

/// Whether a finger is down, since when, and where. For effects under the finger; taps go to touch areas.
bool Touching();
bool TouchBegan(); // in this frame
Vec2 TouchPoint();
} // namespace Input
