#include "engine/Geometry.h"

#include <charconv>
#include <numbers>

Color Color::Read(std::string_view text) {
    if (text.starts_with('#')) text.remove_prefix(1);
    uint32_t number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number, 16);
    return text.size() > 6 ? Hex(number >> 8, float(number & 255) / 255) : Hex(number);
}

Transform Transform::Of(Vec2 position, float degrees, Vec2 scale) {
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    const float c = std::cos(angle), s = std::sin(angle);
    return {c * scale.x, s * scale.x, -s * scale.y, c * scale.y, position.x, position.y};
}
