#pragma once

#include "engine/art/Picture.h"
#include "engine/ui/Widget.h"

#include <string>

/// A picture of an atlas. An empty name draws nothing, an unknown one a tile with that name.
class Sprite : public Widget {
public:
    void SetSprite(std::string_view name);
    /// The name as it was set. Some screens keep their state in it.
    const std::string& SpriteName() const { return sprite_; }
    /// Sets the atlas to look in before the common one; empty: only the common one.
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
class TiledSprite : public Sprite {
public:
    /// Sets the point of the picture that is at the lower left corner, as a fraction of the picture's size. 1
    /// looks like 0 again.
    void SetUv(Vec2 uv);
    Vec2 Uv() const { return uv_; }

    void Fields(FieldList& field) override;

protected:
    void Build(std::vector<Quad>& quads) const override;

private:
    Vec2 uv_;
    Vec2 repeat_{1, 1}; // how often the picture fits into the area, across and upwards
};
