#pragma once

#include "engine/Tween.h"
#include "engine/ui/Sprite.h"

// Tweens of what widgets, skeletons and particles look like.
Tween FadeTo(Drawable& drawable, float alpha, float seconds);
Tween ColorTo(Drawable& drawable, Color color, float seconds);
Tween DepthTo(Drawable& drawable, int depth, float seconds);
Tween SizeTo(Widget& widget, Vec2 size, float seconds);
Tween HeightTo(Widget& widget, float height, float seconds);
Tween FillTo(Sprite& sprite, float amount, float seconds);
