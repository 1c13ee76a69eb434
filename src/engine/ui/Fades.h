#pragma once

#include "engine/Tween.h"
#include "engine/ui/Sprite.h"

// Tweens of what widgets, skeletons and particles look like.
Tween FadeTo(Drawable& drawable, float alpha, float seconds);
Tween DepthTo(Drawable& drawable, int depth, float seconds);
Tween FillTo(Sprite& sprite, float amount, float seconds);
