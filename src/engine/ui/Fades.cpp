#include "engine/ui/Fades.h"

Tween FadeTo(Drawable& drawable, float alpha, float seconds) {
    return Tween::To(
        drawable, [&drawable] { return drawable.Alpha(); }, [&drawable](float to) { drawable.SetAlpha(to); },
        alpha, seconds);
}

Tween ColorTo(Drawable& drawable, Color color, float seconds) {
    return Tween(drawable, seconds,
                 [&drawable, color, start = std::optional<Color>()](float part, float) mutable {
                     if (!start) start = drawable.GetColor();
                     const auto mix = [part](float a, float b) { return a + (b - a) * part; };
                     drawable.SetColor({mix(start->r, color.r), mix(start->g, color.g),
                                        mix(start->b, color.b), mix(start->a, color.a)});
                 });
}

Tween DepthTo(Drawable& drawable, int depth, float seconds) {
    return Tween::To(
        drawable, [&drawable] { return float(drawable.Depth()); },
        [&drawable](float to) { drawable.SetDepth(int(to)); }, float(depth), seconds);
}

Tween SizeTo(Widget& widget, Vec2 size, float seconds) {
    return Tween::To(
        widget, [&widget] { return widget.Size(); }, [&widget](Vec2 to) { widget.SetSize(to); }, size,
        seconds);
}

Tween HeightTo(Widget& widget, float height, float seconds) {
    return Tween::To(
        widget, [&widget] { return widget.Height(); }, [&widget](float to) { widget.SetHeight(to); }, height,
        seconds);
}

Tween FillTo(Sprite& sprite, float amount, float seconds) {
    return Tween::To(
        sprite, [&sprite] { return sprite.Fill(); }, [&sprite](float to) { sprite.SetFill(to); }, amount,
        seconds);
}
