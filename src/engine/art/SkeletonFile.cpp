/*
 * Reads skeletons and the looks of figures from XML, and works out where the bones are at a time
 * of an animation. Bones are read before animations, whose moves find them by name and keep their
 * index. To show a moment, SamplePose fills one row of channel values for each bone, and PoseBones
 * then turns the rows into transforms, from parent to child. Skeletons that were read stay in
 * memory until the program ends, and are shared as constants.
 */
#include "engine/art/SkeletonFile.h"

#include "engine/Log.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

// Holds the first value before the first key and the last value after the last. There must be at
// least one key, which ReadMove sees to, and the keys must be in order of time.
float SkeletonAnimation::Curve::At(float time) const {
    size_t next = 0;
    while (next < keys.size() && keys[next].time <= time) ++next;
    if (next == 0) return keys.front().value;
    if (next == keys.size()) return keys.back().value;
    const Key &from = keys[next - 1], &to = keys[next];
    // The times differ, as from.time <= time < to.time, so this never divides by 0. With "0 0, .2
    // 30 linear", time .1 is half way and gives 15.
    return from.value + (to.value - from.value) * Eased(to.ease, (time - from.time) / (to.time - from.time));
}

// ---- reading

static Vec2 ReadVec2(const char* text) {
    Vec2 pair;
    std::istringstream(text) >> pair.x >> pair.y;
    return pair;
}

/// Reads a width and a height, or the height alone.
static Vec2 ReadSize(const char* text) {
    const Vec2 size = ReadVec2(text);
    // "40" alone arrives as x, and becomes a height of 40 with a width of 0.
    return size.y == 0 ? Vec2{0, size.x} : size;
}

static Ease ReadEase(const std::string& word) {
    static const std::pair<const char*, Ease> words[] = {
        {"linear", Ease::Linear}, {"in", Ease::InQuad},        {"out", Ease::OutQuad},
        {"back", Ease::OutBack},  {"bounce", Ease::OutBounce},
    };
    for (const auto& [name, ease] : words)
        if (word == name) return ease;
    // An unknown word isn't reported; it eases like a key without a word.
    return Ease::InOutSine;
}

/// Reads "0 0, .2 30 out, .5 0": time, value and ease of each key.
static std::vector<SkeletonAnimation::Key> ReadKeys(const char* text) {
    std::vector<SkeletonAnimation::Key> keys;
    std::istringstream list(text);
    for (std::string part; std::getline(list, part, ',');) {
        std::istringstream words(part);
        SkeletonAnimation::Key key;
        std::string ease;
        // A part without two numbers is skipped, so a missing attribute or a comma at the end adds
        // no key.
        if (!(words >> key.time >> key.value)) continue;
        if (words >> ease) key.ease = ReadEase(ease);
        keys.push_back(key);
    }
    return keys;
}

static FigureLook ReadLook(const pugi::xml_node& node) {
    FigureLook look;
    // Takes every attribute, not just pictures: "size", "skin", "hue" and even "name" end up in
    // the same map.
    for (const auto& attribute : node.attributes()) look[attribute.name()] = attribute.value();
    return look;
}

static FigureSkins ReadSkins(const pugi::xml_node& node) {
    FigureSkins skins;
    // If a name occurs twice in one text, the later skin replaces the earlier one whole.
    for (const auto& skin : node.children("skin")) skins[skin.attribute("name").value()] = ReadLook(skin);
    return skins;
}

// Leaves the bone at 0; ReadBone sets it afterwards. Without an attribute the outline is 7 wide,
// not 0 as in a fresh SkeletonPicture.
SkeletonPicture ReadPicture(const pugi::xml_node& node) {
    SkeletonPicture picture;
    picture.name = node.attribute("name").value();
    picture.paint = node.attribute("paint").value();
    picture.at = ReadVec2(node.attribute("at").value());
    picture.size = ReadSize(node.attribute("size").value());
    picture.rotation = node.attribute("rotation").as_float();
    picture.corner = node.attribute("corner").as_float();
    picture.outline = node.attribute("outline").as_float(7);
    picture.flat = node.attribute("flat").value();
    return picture;
}

// Adds the bone before its children, so that a parent's index is below theirs, as PoseBones needs.
// Pictures are added in the order of the text, across child bones too: one that is written after a
// child bone covers the pictures of that child.
static void ReadBone(SkeletonFile& file, const pugi::xml_node& node, int parent) {
    const int index = int(file.bones.size());
    file.bones.push_back({node.attribute("name").value(), parent, ReadVec2(node.attribute("at").value()),
                          node.attribute("rotation").as_float(), node.attribute("alpha").as_float(1)});
    for (const auto& child : node.children()) {
        if (std::string_view(child.name()) == "bone") ReadBone(file, child, index);
        if (std::string_view(child.name()) != "picture") continue;
        file.pictures.push_back(ReadPicture(child));
        file.pictures.back().bone = index;
    }
}

static void ReadMove(const SkeletonFile& file, const pugi::xml_node& node, SkeletonAnimation& animation) {
    // In the order of the enum Channel, since the loop below uses the same number for both.
    static const char* const channels[] = {"x", "y", "rotation", "stretch", "scale", "alpha"};
    // The first bone of this name is taken, so a later one with the same name can't be moved.
    const auto bone = std::ranges::find(file.bones, node.attribute("bone").value(), &SkeletonBone::name);
    if (bone == file.bones.end()) {
        LogError("Animation " + animation.name +
                 " moves a bone that isn't there: " + node.attribute("bone").value());
        return;
    }
    for (int channel = 0; channel < SkeletonAnimation::ChannelCount; ++channel) {
        auto keys = ReadKeys(node.attribute(channels[channel]).value());
        // A channel without keys gets no curve and stays at rest. Curve::At relies on this.
        if (keys.empty()) continue;
        animation.length = std::max(animation.length, keys.back().time);
        animation.curves.push_back(
            {int(bone - file.bones.begin()), SkeletonAnimation::Channel(channel), keys});
    }
}

static void ReadAnimation(SkeletonFile& file, const pugi::xml_node& node) {
    SkeletonAnimation animation;
    // The attribute may list several names: "Walk Run" stores the same animation twice, once under
    // each. Without a name it is still stored once, under an empty one.
    std::istringstream names(node.attribute("name").value());
    names >> animation.name;
    for (const auto& move : node.children("move")) ReadMove(file, move, animation);
    for (const auto& event : node.children("event"))
        animation.events.push_back({event.attribute("at").as_float(), event.attribute("name").value()});
    std::ranges::sort(animation.events, {}, &SkeletonAnimation::Event::time);
    // A very short loop would end countless times within a frame, and an animation without length never.
    animation.length = std::max(node.attribute("length").as_float(animation.length), 0.01f);
    do {
        file.animations.push_back(animation);
    } while (names >> animation.name);
}

FigureAtlas FigureAtlas::Read(std::string_view text) {
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size());
    // A broken text is logged but not refused: the look is whatever could be parsed, perhaps
    // nothing. The name of the root element doesn't matter.
    if (!result) LogError(std::string("Not the look of a figure: ") + result.description());
    const auto figure = document.first_child();
    return {ReadLook(figure), ReadSkins(figure)};
}

std::shared_ptr<const SkeletonFile> SkeletonFile::Read(std::string_view text) {
    // The key is the whole text, not a file name. Texts that fail aren't kept, so each further
    // attempt parses and logs them again.
    static std::map<std::string, std::shared_ptr<const SkeletonFile>, std::less<>> known;
    const auto found = known.find(text);
    if (found != known.end()) return found->second;
    pugi::xml_document document;
    const auto result = document.load_buffer(text.data(), text.size());
    const auto root = document.child("skeleton");
    if (!root.child("bone")) {
        LogError(std::string("Not a skeleton: ") + (result ? "it has no bones" : result.description()));
        return nullptr;
    }
    auto file = std::make_shared<SkeletonFile>();
    for (const auto& bone : root.children("bone")) ReadBone(*file, bone, -1);
    file->skins = ReadSkins(root);
    for (const auto& animation : root.children("animation")) ReadAnimation(*file, animation);
    return known.emplace(text, std::move(file)).first->second;
}

// Gives null for an unknown name, which SamplePose takes as the pose at rest.
const SkeletonAnimation* SkeletonFile::Find(std::string_view animation) const {
    const auto found = std::ranges::find(animations, animation, &SkeletonAnimation::name);
    return found == animations.end() ? nullptr : &*found;
}

void SkeletonFile::SamplePose(SkeletonPose& pose, const SkeletonAnimation* animation, float time) const {
    pose.resize(bones.size());
    // Every channel is set anew, in the order of the enum, so nothing remains of the animation
    // that the pose showed before.
    for (size_t i = 0; i < bones.size(); ++i) pose[i] = {0, 0, 0, 0, 1, bones[i].alpha};
    if (!animation) return;
    // Values replace those at rest instead of adding to them: an alpha curve overrides the bone's
    // own alpha.
    for (const auto& curve : animation->curves) pose[curve.bone][curve.channel] = curve.At(time);
}

void SkeletonFile::PoseBones(std::vector<PosedBone>& posed, const SkeletonPose& pose,
                             const Transform& figure) const {
    using A = SkeletonAnimation;
    posed.resize(bones.size());
    for (size_t i = 0; i < bones.size(); ++i) {
        const SkeletonBone& bone = bones[i];
        const auto& moved = pose[i];
        // Stretching trades width for height: at a scale of 1, a stretch of .2 gives .8 by 1.2.
        const Vec2 scale{moved[A::Scale] * (1 - moved[A::Stretch]),
                         moved[A::Scale] * (1 + moved[A::Stretch])};
        const Transform own = Transform::Of(bone.at + Vec2{moved[A::X], moved[A::Y]},
                                            bone.rotation + moved[A::Rotation], scale);
        // The parent has already been posed in this pass, because its index is lower. Scale and
        // alpha are handed down: a bone at .5 below one at .5 shows at .25.
        const PosedBone parent = bone.parent < 0 ? PosedBone{figure} : posed[bone.parent];
        posed[i] = {parent.transform * own, parent.alpha * moved[A::Alpha]};
    }
}
