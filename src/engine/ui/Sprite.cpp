#include "engine/ui/Sprite.h"

#include "engine/Fields.h"
#include "engine/draw/Atlas.h"

COMPONENT(Sprite);

void Sprite::SetSprite(std::string_view name) {
    if (sprite_ == name) return;
    sprite_ = name;
    Reshape();
}

void Sprite::SetAtlas(std::string_view name) {
    if (atlas_ == name) return;
    atlas_ = name;
    Reshape();
}

void Sprite::SetFill(float amount) {
    // Not a number comes from 0 / 0 copies and means an empty bar.
    amount = amount > 0 ? std::min(amount, 1.f) : 0;
    if (fill_ == PictureStyle::Fill::Whole) fill_ = PictureStyle::Fill::Right;
    if (amount_ == amount) return;
    amount_ = amount;
    Reshape();
}

void Sprite::SetFlip(bool flip) {
    if (flip_ == flip) return;
    flip_ = flip;
    Reshape();
}

Picture Sprite::GetPicture() const {
    const Atlas* own = atlas_.empty() ? nullptr : Atlas::Find(atlas_);
    return (own ? *own : Atlas::Common()).Get(sprite_);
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
    field("amount", amount_);
    field("flip", flip_);
}
