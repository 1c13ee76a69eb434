#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/TouchArea.h"

class Canvas;

/// The screen as a whole: what is seen, and what a finger touches.
namespace Screen {
/// Lays out the tables and applies the anchors that were asked for in this frame.
void Arrange();
/// The visible area in canvas units: 1080 x 1920, and more where the window has another shape.
const Rect& VisibleArea();
/// Whether anything has changed since it was last drawn. The frame loop draws only then.
bool NeedsDrawing();
void Draw(Canvas& canvas);

/// The touch area that a finger at this point of the screen reaches, if any.
WeakRef<TouchArea> AreaAt(Vec2 point);
/// Where a finger reaches this object itself and nothing that lies above it; none where it can't.
std::optional<Vec2> TouchPoint(const Object& object);
/// The list that a finger would scroll from there, if any.
WeakRef<ScrollView> ScrollViewAt(Vec2 point);
} // namespace Screen
