/*
 * Each function builds a tween from a getter, a setter, a goal and a duration.
 */
#include "engine/ui/Fades.h"

Tween FadeTo(Drawable& drawable, float alpha, float seconds) {
    return Tween::To(
        drawable, [&drawable] { return drawable.Alpha(); }, [&drawable](float to) { drawable.SetAlpha(to); },
        alpha, seconds);
}

// The setter drops the fraction: on the way from 0 to 3, a value of 2.9 still sets depth 2.
Tween DepthTo(Drawable& drawable, int depth, float seconds) {
    return Tween::To(
        drawable, [&drawable] { return float(drawable.Depth()); },
        [&drawable](float to) { drawable.SetDepth(int(to)); }, float(depth), seconds);
}

Tween FillTo(Sprite& sprite, float amount, float seconds) {
    return Tween::To(
        sprite, [&sprite] { return sprite.Fill(); }, [&sprite](float to) { sprite.SetFill(to); }, amount,
        seconds);
}
