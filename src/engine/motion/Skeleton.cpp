/*
 * Plays animations on a figure and draws its pictures on its bones. Each frame OnFrame moves the
 * track on, samples its pose, blends that with the pose it began from and places the bones;
 * UpdateBones then moves the corners of the quads that Draw hands to the canvas. RebuildQuads
 * fills shown_ and quads_ side by side, with one index for both, and UpdateBones has to follow it,
 * as only that puts the corners on the bones.
 */
#include "engine/motion/Skeleton.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Log.h"
#include "engine/art/Atlas.h"
#include "engine/art/Figures.h"
#include "engine/draw/Canvas.h"

#include <cmath>

COMPONENT(Skeleton);

void Skeleton::Fields(FieldList& field) {
    Drawable::Fields(field);
    field("figure", figure_);
    field("animation", animation_);
    field("skin", skin);
    field("flip", flip);
}

void Skeleton::OnCreate() {
    if (figure_.empty()) return;
    data = Figures::Get(figure_);
    Rebuild();
    if (!animation_.empty()) Play(animation_, true);
}

void Skeleton::Rebuild() {
    // Tells an Advance that is still running, when one of its handlers called this, that its track
    // is gone.
    ++begun_;
    file_ = data.File();
    track_ = {};
    queue_.clear();
    onEvent_ = onComplete_ = nullptr;
    pose_.clear();
    bones_.clear();
    UpdatePose();
    // Blending reads before_ at each index of pose_, so the two must be equally long.
    before_ = pose_;
    RebuildQuads();
    UpdateBones();
    RequestRedraw();
}

// ---- playing

Skeleton::Track Skeleton::Find(std::string_view animation, bool loop) const {
    const SkeletonAnimation* found = file_ ? file_->Find(animation) : nullptr;
    if (file_ && !found) LogError(object().Path() + " has no animation " + std::string(animation));
    return {.animation = found, .loop = loop, .end = found ? found->length : 0};
}

Skeleton::Track& Skeleton::Play(std::string_view animation, bool loop) {
    const Track track = Find(animation, loop);
    // The caller can change the returned track without touching the one that plays. The next miss
    // overwrites it.
    if (!track.animation) return missing_ = track;
    queue_.clear();
    Begin(track);
    return track_;
}

Skeleton::Track& Skeleton::Queue(std::string_view animation, bool loop) {
    const Track track = Find(animation, loop);
    if (!track.animation) return missing_ = track;
    // A track that is over no longer advances and would never fetch from the queue, so the new one
    // begins at once, as it does when nothing has played yet. The reference into the queue holds
    // only until the queue changes.
    if (track_.loop || track_.time < track_.end) return queue_.emplace_back(track);
    Begin(track);
    return track_;
}

void Skeleton::Begin(const Track& track) {
    const bool first = !track_.animation;
    ++begun_;
    track_ = track;
    // This is the pose as last shown, even halfway through a blend, so an interruption doesn't
    // make the figure jump.
    before_ = pose_;
    sincePlay_ = first ? 1e9f : 0; // there is nothing to blend over from
    // Shows the first pose right away; otherwise the figure would stay at rest until the next
    // frame.
    if (first) {
        UpdatePose();
        UpdateBones();
    }
}

void Skeleton::SetSpeed(float speed) {
    speed_ = speed > 0 ? std::min(speed, 100.f) : 0; // not a number counts as 0
}

const std::string& Skeleton::Playing() const {
    static const std::string nothing;
    return track_.animation ? track_.animation->name : nothing;
}

void Skeleton::OnFrame() {
    if (!track_.animation) return;
    const bool ended = !track_.loop && track_.time >= track_.end;
    // A finished track still needs frames while it blends: with an end of 0.05 and a mix of 0.1
    // the last pose is reached only after the end. The blend follows speed_ but not the track's
    // own speed.
    if (ended && sincePlay_ >= track_.mix) return;
    sincePlay_ += float(Clock::Delta()) * speed_;
    if (!ended) Advance(float(Clock::Delta()) * speed_ * track_.speed);
    UpdatePose();
    UpdateBones();
    RequestRedraw();
}

// Moves the track on, lap by lap: at 0.9 of a loop that ends at 1, a step of 0.3 runs to the end,
// reports it, and goes on from 0 with the 0.2 left. The next track from the queue starts at 0
// without that rest.
void Skeleton::Advance(float seconds) {
    const auto kept = file_; // a handler may rebuild this figure
    const SkeletonAnimation& animation = *track_.animation;
    const uint32_t begun = begun_;
    // A loop that ends at 0 would use up no time and never finish.
    while (track_.end > 0) {
        const float from = track_.time, to = std::min(from + seconds, track_.end);
        const bool ends = to == track_.end;
        for (const auto& event : animation.events) {
            // An event exactly at `to` waits for the next step, which starts there, so it isn't
            // reported twice. At the end of the track there is no such step, so it's reported now.
            if (event.time < from || event.time > to || (event.time == to && !ends)) continue;
            onEvent_(event.name);
            if (begun != begun_) return;
        }
        // Set before the end is reported, so that a Queue from that handler finds a track without
        // loop over and begins at once.
        track_.time = to;
        if (!ends) return;
        onComplete_(animation.name);
        if (begun != begun_) return;
        if (!queue_.empty()) {
            // A copy, since erasing destroys the entry in the queue.
            const Track next = queue_.front();
            queue_.erase(queue_.begin());
            return Begin(next);
        }
        if (!track_.loop) return;
        seconds -= to - from;
        track_.time = 0;
    }
}

// ---- the pose

static float Blend(int channel, float from, float to, float part) {
    float way = to - from;
    // From 350 to 10 degrees the way is -340, which becomes 20; half of the blend then gives 10 -
    // 10 = 0.
    if (channel == SkeletonAnimation::Rotation) way = std::remainder(way, 360.f); // the short way round
    return to - way * (1 - part);
}

void Skeleton::UpdatePose() {
    if (file_) file_->SamplePose(pose_, track_.animation, track_.time);
    // With a mix of 0 this returns before the division below.
    if (!track_.animation || sincePlay_ >= track_.mix) return;
    const float part = Eased(Ease::InOutSine, sincePlay_ / track_.mix);
    for (size_t i = 0; i < pose_.size(); ++i)
        for (int c = 0; c < SkeletonAnimation::ChannelCount; ++c)
            pose_[i][c] = Blend(c, before_[i][c], pose_[i][c], part);
}

void Skeleton::UpdateBones() {
    const float size = data.scale * data.Size();
    // Flipping a figure that is mirrored already turns it back, so only one of the two makes x
    // negative.
    if (file_) file_->PoseBones(bones_, pose_, {flip != data.Mirrored() ? -size : size, 0, 0, size, 0, 0});
    area_ = {};
    for (size_t i = 0; i < shown_.size(); ++i) {
        const PosedBone& bone = bones_[shown_[i].bone];
        const SDL_Color color = ToBytes({1, 1, 1, bone.alpha});
        for (size_t c = 0; c < 4; ++c) {
            Vertex& corner = quads_[i].corners[c];
            // What can't be seen shrinks to a point.
            corner.at = bone.transform * (color.a ? shown_[i].corners[c] : Vec2{});
            corner.color = color;
            area_ = area_.Including({corner.at.x, corner.at.y, corner.at.x, corner.at.y});
        }
    }
}

std::optional<Vec2> Skeleton::BonePosition(std::string_view bone) const {
    // bones_ runs parallel to the bones of the file and is empty without one, so file_ isn't
    // touched then.
    for (size_t i = 0; i < bones_.size(); ++i)
        if (file_->bones[i].name == bone) return Vec2{bones_[i].transform.x, bones_[i].transform.y};
    return {};
}

// ---- looks

/// How large a unit of the figure will be seen, so that its pictures are painted in that size. A figure that
/// is about to grow from nothing is painted for its full size.
static float SeenScale(const Object& object, const SkeletonData& data) {
    const Transform& world = object.WorldTransform();
    // The length of the x axis is the scale whatever the rotation. An object at 0.1 counts as 1,
    // and one at 3 with a figure of scale 1 is held at 2.
    const float around = std::hypot(world.a, world.b);
    return std::clamp(data.scale * data.Size() * (around < 0.3f ? 1 : around), 0.1f, 2.f);
}

void Skeleton::RebuildQuads() {
    revision_ = TexturePages::Revision();
    shown_.clear();
    quads_.clear();
    if (!file_) return;
    const float scale = SeenScale(object(), data);
    for (const SkeletonPicture& picture : file_->pictures) Show(picture, scale);
}

void Skeleton::AddQuads(std::vector<Quad>& quads, const PictureParameters& parameters, float scale) const {
    constexpr SDL_Color white{255, 255, 255, 255};
    if (!parameters.IsSprite()) {
        const PaintedPicture& painted = GetPainted(parameters);
        AddQuad(quads, painted.region, Rect::Around({}, painted.size * scale), white, white);
        return;
    }
    const Picture sprite = Atlas::Common().Get(parameters.what);
    const float width =
        parameters.width > 0 ? parameters.width : parameters.height * sprite.size.x / sprite.size.y;
    AddPicture(quads, sprite, Rect::Around({}, Vec2{width, parameters.height} * scale));
}

void Skeleton::Show(const SkeletonPicture& picture, float scale) {
    SkinnedPicture skinned = data.ApplySkin(picture, skin);
    // A look that names nothing hides the picture.
    if (skinned.parameters.what.empty()) return;
    skinned.parameters.pixels = scale * TexturePages::PixelsPerUnit();
    std::vector<Quad> quads;
    AddQuads(quads, skinned.parameters, scale);
    for (const Quad& quad : quads) {
        // One picture may give several quads; each gets an entry of its own, which keeps the
        // indices equal to those of quads_.
        Shown& shown = shown_.emplace_back(Shown{picture.bone, {}});
        for (size_t i = 0; i < 4; ++i)
            shown.corners[i] = skinned.transform * (quad.corners[i].at * (1 / scale));
        quads_.push_back(quad);
    }
}

Rect Skeleton::Bounds() const { return object().WorldTransform() * area_; }

void Skeleton::Draw(Canvas& canvas, float alpha) {
    // The quads point into texture pages of an older revision. New ones aren't on the bones yet,
    // hence UpdateBones.
    if (revision_ != TexturePages::Revision()) {
        RebuildQuads();
        UpdateBones();
    }
    canvas.Draw(quads_, object().WorldTransform(), GetColor().WithAlpha(alpha), false);
}
