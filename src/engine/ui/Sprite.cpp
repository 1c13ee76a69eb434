#include "engine/ui/Sprite.h"

#include "engine/Fields.h"
#include "engine/art/Atlas.h"

COMPONENT(Sprite);
COMPONENT(TiledSprite);

void Sprite::SetSprite(std::string_view name) {
    if (sprite_ == name) return;
    sprite_ = name;
    RequestRebuild();
}

void Sprite::SetAtlas(std::string_view name) {
    if (atlas_ == name) return;
    atlas_ = name;
    RequestRebuild();
}

void Sprite::SetFill(float amount) {
    // 0 / 0 copies is not a number and means an empty bar.
    amount = amount > 0 ? std::min(amount, 1.f) : 0;
    if (fill_ == PictureStyle::Fill::Whole) fill_ = PictureStyle::Fill::Right;
    if (amount_ == amount) return;
    amount_ = amount;
    RequestRebuild();
}

Picture Sprite::GetPicture() const {
    const auto own = atlas_.empty() ? std::nullopt : Atlas::Find(atlas_);
    return own.value_or(Atlas::Common()).Get(sprite_);
}

Vec2 Sprite::NaturalSize() const { return GetPicture().size; }

Vec2 Sprite::Size() const {
    const Vec2 given = GivenSize();
    return given == Vec2() ? NaturalSize() : given;
}

void Sprite::Build(std::vector<Quad>& quads) const {
    AddPicture(quads, GetPicture(), Area(), {.flipX = flip_, .fill = fill_, .amount = amount_});
}

void Sprite::Fields(FieldList& field) {
    Widget::Fields(field);
    field("sprite", sprite_);
    field("atlas", atlas_);
    field("fill", fill_, "whole right left up down");
    field("filled", amount_);
    field("flip", flip_);
}

void TiledSprite::SetUv(Vec2 uv) {
    if (uv_ == uv) return;
    uv_ = uv;
    RequestRebuild();
}

void TiledSprite::Build(std::vector<Quad>& quads) const {
    constexpr float most = 64; // a slip in a scene file must not fill the memory
    const Rect area = Area();
    const Vec2 repeat{std::clamp(repeat_.x, 0.01f, most), std::clamp(repeat_.y, 0.01f, most)};
    const Vec2 tile{area.Width() / repeat.x, area.Height() / repeat.y};
    const Vec2 begin{uv_.x - std::floor(uv_.x), uv_.y - std::floor(uv_.y)};
    for (float y = area.bottom - begin.y * tile.y; y < area.top; y += tile.y)
        for (float x = area.left - begin.x * tile.x; x < area.right; x += tile.x)
            AddPicture(quads, GetPicture(), {x, y, x + tile.x, y + tile.y});
    CutQuads(quads, area);
}

void TiledSprite::Fields(FieldList& field) {
    Sprite::Fields(field);
    field("uv", uv_);
    field("repeat", repeat_);
}
