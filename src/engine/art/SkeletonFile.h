#pragma once

#include "engine/Geometry.h"
#include "engine/Tween.h"

#include <array>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace pugi {
class xml_node;
}

/// A bone of a figure. Pictures and other bones are attached to it.
struct SkeletonBone {
    std::string name;
    int parent = -1;    // its index, always below this bone's; -1: none
    Vec2 at;            // from the parent, y upwards
    float rotation = 0; // degrees, anticlockwise
    float alpha = 1;
};

/// A picture that is attached to a bone. Later ones cover earlier ones.
struct SkeletonPicture {
    int bone = 0;
    std::string name;  // the key under which a figure's look says what it shows
    std::string paint; // what it shows when the figure says nothing
    Vec2 at;
    Vec2 size; // a width of 0 follows from the height
    float rotation = 0;
    float corner = 0;  // of a box
    float outline = 0; // its width
    std::string flat;  // a colour that fills the whole shape: for shadows and flashes
};

SkeletonPicture ReadPicture(const pugi::xml_node& node);

/// What the pictures of a figure show, by the name of the picture: an emoji, a sprite or a colour. "hue" is
/// the angle in degrees by which the hues of all of them are rotated.
using FigureLook = std::map<std::string, std::string, std::less<>>;
/// Looks by name. A skin repaints what it names and leaves the rest.
using FigureSkins = std::map<std::string, FigureLook, std::less<>>;

/// How one figure looks, read from an atlas text such as <figure head="👸" cloth="#d9473f"/>, which may have
/// skins of its own inside.
struct FigureAtlas {
    FigureLook look;
    FigureSkins skins;

    static FigureAtlas Read(std::string_view text);
};

struct SkeletonAnimation {
    /// What a curve changes. At rest, the scale is 1, alpha is the bone's own, and the others are 0.
    enum Channel { X, Y, Rotation, Stretch, Scale, Alpha, ChannelCount };

    struct Key {
        float time = 0;
        float value = 0;
        Ease ease = Ease::InOutSine; // on the way to this key
    };
    struct Curve {
        int bone = 0;
        Channel channel = X;
        std::vector<Key> keys;

        float At(float time) const;
    };
    struct Event {
        float time = 0;
        std::string name;
    };

    std::string name;
    float length = 0;
    std::vector<Curve> curves;
    std::vector<Event> events; // sorted by time
};

/// The values of each bone at a moment of an animation, by channel.
using SkeletonPose = std::vector<std::array<float, SkeletonAnimation::ChannelCount>>;

/// Where a bone is in a pose, and how opaque.
struct PosedBone {
    Transform transform;
    float alpha = 1;
};

/// The bones, pictures and animations of a skeleton file, which any number of figures share. Puppet.xml in
/// content/skeletons explains how one is written.
struct SkeletonFile {
    std::vector<SkeletonBone> bones;
    std::vector<SkeletonPicture> pictures;
    FigureSkins skins;
    std::vector<SkeletonAnimation> animations;

    /// Reads a skeleton file, each text only once. A text that isn't valid gives none and is logged.
    static std::shared_ptr<const SkeletonFile> Read(std::string_view text);
    const SkeletonAnimation* Find(std::string_view animation) const;

    /// Sets the pose to a time of an animation, or to rest without one.
    void SamplePose(SkeletonPose& pose, const SkeletonAnimation* animation, float time) const;
    /// Works out where the bones are in a pose of a figure with this transform.
    void PoseBones(std::vector<PosedBone>& posed, const SkeletonPose& pose, const Transform& figure) const;
};
