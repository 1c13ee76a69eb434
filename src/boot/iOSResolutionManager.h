#pragma once

#include "engine/ui/Panel.h"

/// Moves widgets inwards from a notch and from a curved lower edge, by the inset times `rate`. Never called
/// by the game, but agreed on with others.
namespace iOSResolutionManager {
constexpr int SAFE_AREA_TOP = 100; // units
constexpr int SAFE_AREA_BOTTOM = 63;

void SetNotchUITop(Widget& widget, float rate);
void SetNotchUITop(Object& anchor, float rate);
void SetNotchUITop(Panel& panel, float rate); // only its lower edge moves
void SetNotchUIBottom(Widget& widget, float rate);
void SetNotchUIBottom(Object& anchor, float rate);
void SetNotchUIBottom(Panel& panel, float rate);
/// Keeps the widget clear of the insets at both ends of the screen.
void SetNotchUICenter(Widget& widget);
} // namespace iOSResolutionManager
