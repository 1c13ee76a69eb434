#pragma once

#include "engine/Tween.h"
#include "engine/ui/Sprite.h"

// Tweens of the looks of widgets, skeletons and particles.
Tween FadeTo(Drawable& drawable, float alpha, float seconds);
Tween DepthTo(Drawable& drawable, int depth, float seconds);
Tween FillTo(Sprite& sprite, float amount, float seconds);
