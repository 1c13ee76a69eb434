#include "engine/art/SpriteContents.h"

#include "engine/art/Figures.h"
#include "engine/art/PaintedSprite.h"

#include <cmath>
#include <sstream>

namespace {

/// Paints a picture. Returns its pixels per unit, too, of which a light may have fewer than asked for.
std::pair<Bitmap, float> PaintPart(const ArtList& art, const PictureParameters& parameters) {
    if (!parameters.IsSprite()) return {Paint(parameters), parameters.pixels};
    const pugi::xml_node entry = art.Find(0, parameters.what);
    float pixels = parameters.pixels;
    // A light is stretched from its natural size, as it is on the screen.
    if (entry.attribute("soft")) pixels *= std::min(NaturalSize(entry).y / parameters.height, 1.f);
    const float width = parameters.width > 0 ? parameters.width : parameters.height;
    const SDL_Point size{int(width * pixels), int(parameters.height * pixels)};
    return {PaintSprite(art, entry, parameters.what, size, pixels).bitmap, pixels};
}

void AddPart(Bitmap& target, const ArtList& art, SkinnedPicture skinned, const PosedBone& bone) {
    skinned.parameters.pixels = std::hypot(bone.transform.a, bone.transform.b);
    if (skinned.parameters.what.empty() || bone.alpha <= 0 || skinned.parameters.pixels <= 0) return;
    const auto [part, pixels] = PaintPart(art, skinned.parameters);
    // From the pixels of the part, whose rows go downwards, to units around its middle.
    const Vec2 half = Vec2{float(part.Width()), float(part.Height())} * (0.5f / pixels);
    const Transform centred{1 / pixels, 0, 0, -1 / pixels, -half.x, half.y};
    target.Blend(part, bone.transform * skinned.transform * centred, bone.alpha);
}

/// Paints a figure. `transform` leads from the units of the sprite to pixels.
void AddFigure(Bitmap& target, const ArtList& art, const pugi::xml_node& node, const Transform& transform) {
    std::ostringstream look;
    node.print(look);
    const SkeletonData figure = Figures::Get(node.attribute("name").value(), look.str());
    if (!figure.HasSkeleton()) return;

    Vec2 at;
    std::istringstream(node.attribute("at").value()) >> at.x >> at.y;
    const bool isMirrored = figure.Mirrored() != node.attribute("flip").as_bool();
    const Vec2 scale = Vec2{isMirrored ? -1.f : 1.f, 1} * figure.Size();
    std::istringstream moment(node.attribute("pose").as_string("Idle"));
    std::string animation;
    float time = 0;
    moment >> animation >> time;

    SkeletonPose pose;
    std::vector<PosedBone> bones;
    figure.File()->SamplePose(pose, figure.Find(animation), time);
    figure.File()->PoseBones(bones, pose,
                             transform * Transform::Of(at, node.attribute("rotation").as_float(), scale));
    for (const SkeletonPicture& picture : figure.File()->pictures)
        AddPart(target, art, figure.ApplySkin(picture, ""), bones[picture.bone]);
}

} // namespace

void PaintSpriteContents(Bitmap& target, const ArtList& art, const pugi::xml_node& sprite,
                         float pixelsPerUnit) {
    const Transform transform{
        pixelsPerUnit, 0, 0, -pixelsPerUnit, float(target.Width()) / 2, float(target.Height()) / 2};
    for (const auto& node : sprite.children()) {
        if (std::string_view(node.name()) == "figure")
            AddFigure(target, art, node, transform);
        else
            AddPart(target, art, SkeletonData().ApplySkin(ReadPicture(node), ""), {transform});
    }
}
