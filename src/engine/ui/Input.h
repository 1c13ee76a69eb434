#pragma once

#include "engine/ui/TextInput.h"

#include <SDL_events.h>
#include <optional>

class Canvas;

/// What the finger, the mouse and the keyboard do, in canvas units of the screen. The frame loop, scripts and
/// tests all come this way.
///
/// A finger taps the place on an object where it came down, also when that moves away below it. One that
/// comes down on a fast list only stops it. For a moment after a tap that a click handler took, a finger near
/// it taps only the same area again, or others in its list: the second click of a double click never means
/// what the first one has brought there. Where that spends (`spends="true"`), even a finger that taps on and
/// on doesn't.
namespace Input {
void Press(Vec2 point);
void Move(Vec2 point);
void Release(Vec2 point);
/// Ends the touch without a tap.
void LetGo();
/// What a finger that comes down there now can tap.
Ref<TouchArea> AreaMeantAt(Vec2 point);
void Wheel(Vec2 point, float steps); // away from the player is positive

void Type(std::string_view text);
void Key(TextInput::Key key);
void Back(); // the back key: leaves a text input, else the game asks for it

/// Passes on what the window reports.
void Take(const SDL_Event& event, const Canvas& canvas);
/// Tells the input method whether text is being typed, and where. Once a frame.
void GuideInputMethod(const Canvas& canvas);

/// Called by an area that is hidden: it is another one for the player when it shows again.
void Forget(const TouchArea& hidden);

/// Whether a finger came down in this frame, and where it is. For effects; taps go to touch areas.
bool TouchBegan();
Vec2 TouchPoint();
/// Whether the back key went down in this frame.
bool BackPressed();
} // namespace Input
