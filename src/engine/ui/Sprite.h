#pragma once

#include "engine/draw/Picture.h"
#include "engine/ui/Widget.h"

#include <string>

/// A picture of an atlas. An empty name draws nothing, an unknown one a tile that bears it.
class Sprite : public Widget {
public:
    void SetSprite(std::string_view name);
    /// As it was set: some screens keep their state in it.
    const std::string& SpriteName() const { return sprite_; }
    /// The atlas that is asked first; the common one follows. Empty: the common one only.
    void SetAtlas(std::string_view name);

    bool IsNameTile() const { return GetPicture().isNameTile; }

    /// The size set on it, else the picture's own.
    Vec2 Size() const override;
    Vec2 NaturalSize() const;
    void SetNaturalSize() { SetSize({}); }

    /// The visible part of a bar, 0 to 1; it grows to the right unless the scene file says otherwise.
    void SetFill(float amount);
    float Fill() const { return amount_; }

    void Fields(FieldList& field) override;

protected:
    void Build(std::vector<Quad>& quads) const override;
    Picture GetPicture() const;

private:
    std::string sprite_;
    std::string atlas_;
    PictureStyle::Fill fill_ = PictureStyle::Fill::Whole;
    float amount_ = 1;
    bool flip_ = false;
};

/// A picture that repeats and can be moved along in its area: clouds, a shimmering frame.
class Texture : public Sprite {
public:
    /// The point of the picture at the lower left corner, in parts of it: after 1 it's the same again.
    void SetUv(Vec2 uv);
    Vec2 Uv() const { return uv_; }

    void Fields(FieldList& field) override;

protected:
    void Build(std::vector<Quad>& quads) const override;

private:
    Vec2 uv_;
    Vec2 repeat_{1, 1}; // how much of the picture shows: 2 and 1 twice side by side
};
