#pragma once

#include "engine/ui/TextInput.h"

#include <SDL_events.h>
#include <optional>

class Canvas;

/// What the finger, the mouse and the keyboard do, in canvas units of the screen. The frame loop, scripts and
/// tests all come this way.
///
/// A finger taps the place on an object where it came down, even if the object moves away below it. A finger
/// that comes down on a fast list only stops it. For a moment after a tap that a click handler took, a finger
/// near it can tap only the same area again, or others in its list, so that the second click of a double
/// click never hits what the first one has opened. What has appeared since that tap is guarded longer, also
/// in a list. So is a button that spends (`spends="true"`), until the finger pauses.
namespace Input {
void Press(Vec2 point);
void Move(Vec2 point);
void Release(Vec2 point);
/// Ends the touch without a tap.
void CancelTouch();
/// Ignores taps that begin within this many seconds. To be called when something opens or closes by itself: a
/// finger may be on its way to what was there before.
void IgnoreTaps(double seconds);
/// The area that a finger would tap if it came down there now.
WeakRef<TouchArea> TapTargetAt(Vec2 point);
void Wheel(Vec2 point, float steps); // away from the player is positive

void Type(std::string_view text);
void Key(TextInput::Key key);
void Back(); // the back key: leaves a text input, else BackPressed reports it

/// Handles an event of the window.
void HandleEvent(const SDL_Event& event, const Canvas& canvas);
/// Tells the input method whether text is being typed, and where. Called once a frame.
void UpdateInputMethod(const Canvas& canvas);

/// Called by an area that is hidden. A touch or tap from before means nothing when the area shows again.
void OnAreaHidden(const TouchArea& hidden);

/// Whether a finger came down in this frame, and where it is. For effects; taps go to touch areas.
bool TouchBegan();
Vec2 TouchPoint();
/// Whether the back key went down in this frame.
bool BackPressed();
} // namespace Input
