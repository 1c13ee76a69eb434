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

/// A joint of a figure. Pictures and other bones hang on it.
struct SkeletonBone {
    std::string name;
    int parent = -1; // stands before its children
    Vec2 at;         // from the parent, y upwards
    float turn = 0;  // degrees, anticlockwise
    float alpha = 1;
};

/// A picture that hangs on a bone. Later ones cover earlier ones.
struct SkeletonPicture {
    int bone = 0;
    std::string name;  // under which a figure says what it shows
    std::string paint; // what it shows when the figure says nothing
    Vec2 at;
    Vec2 size; // a width of 0 follows from the height
    float turn = 0;
    float corner = 0;  // of a box
    float outline = 0; // its width
    std::string flat;  // a colour that fills the whole shape: for shadows and flashes
};

SkeletonPicture ReadPicture(const pugi::xml_node& node);

/// What the pictures of a figure show: the name of a picture, and an emoji, a sprite or a colour. "hue" turns
/// all its colours by so many degrees.
using FigureLook = std::map<std::string, std::string, std::less<>>;
/// Looks by name. A skin repaints what it names and leaves the rest.
using FigureSkins = std::map<std::string, FigureLook, std::less<>>;

/// How one figure looks, as an atlas text tells: <figure head="👸" cloth="#d9473f"/>, with its own skins
/// inside.
struct FigureAtlas {
    FigureLook look;
    FigureSkins skins;

    static FigureAtlas Read(std::string_view text);
};

struct SkeletonAnimation {
    /// What a curve moves. A figure at rest has alpha and scale as they are and 0 for all others.
    enum Channel { X, Y, Turn, Stretch, Scale, Alpha, ChannelCount };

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
    std::vector<Event> events; // by time
};

/// What an animation makes of each bone, by channel.
using SkeletonPose = std::vector<std::array<float, SkeletonAnimation::ChannelCount>>;

/// A bone in its place.
struct SkeletonJoint {
    Transform place;
    float alpha = 1;
};

/// The bones, pictures and animations of a skeleton file. Any number of figures share one; Puppet.xml in
/// content/skeletons explains how it's written.
struct SkeletonFile {
    std::vector<SkeletonBone> bones;
    std::vector<SkeletonPicture> pictures;
    FigureSkins skins;
    std::vector<SkeletonAnimation> animations;

    /// None, and a line in the log, for a text that isn't a skeleton.
    static std::shared_ptr<const SkeletonFile> Read(std::string_view text);
    const SkeletonAnimation* Find(std::string_view animation) const;

    /// At a time of an animation; without one, at rest.
    void TakePose(SkeletonPose& pose, const SkeletonAnimation* animation, float time) const;
    /// Puts the joints of a posed figure where `whole` has the figure.
    void PlaceJoints(std::vector<SkeletonJoint>& joints, const SkeletonPose& pose,
                     const Transform& whole) const;
};
