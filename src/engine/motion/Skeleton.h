#pragma once

#include "engine/art/SkeletonData.h"
#include "engine/draw/Quad.h"
#include "engine/ui/Drawable.h"

#include <optional>

/// A figure that moves. It plays one animation at a time and blends over from the one before.
class Skeleton : public Drawable {
public:
    /// An animation that is being played. Its numbers may be changed meanwhile.
    struct Track {
        const SkeletonAnimation* animation = nullptr;
        bool loop = false;
        float mix = 0.1f; // seconds to blend over from the one before
        float speed = 1;
        float end = 0; // where it ends or starts again: its length, unless changed
        float time = 0;
    };

    // ---- What it's made of. A change of data or skin shows after Rebuild; one of flip or data.scale shows
    // with the next pose.
    SkeletonData data;
    std::string skin = "default"; // one that the data doesn't have changes nothing
    bool flip = false;            // mirrored left to right
    /// Shows the figure anew, without any animation or handler.
    void Rebuild();

    // ---- Playing. An animation that the data doesn't have is left out and logged.
    Track& Play(std::string_view animation, bool loop);
    /// Plays an animation when the current one has ended, or has come to the end of a loop.
    Track& Queue(std::string_view animation, bool loop);
    /// Sets the speed of all that it plays, which multiplies each track's own.
    void SetSpeed(float speed);
    float Speed() const { return speed_; }
    /// The name of the current animation; empty before the first.
    const std::string& Playing() const;
    bool Looping() const { return track_.loop; }
    Track& Current() { return track_; }

    /// Sets the handler that gets the name of each event that an animation passes. None removes it.
    void OnEvent(Callback<const std::string&> callback) { onEvent_ = std::move(callback); }
    /// Sets the handler that gets the name of an animation at its end, and at that of each loop. It isn't
    /// called for an animation that was interrupted.
    void OnComplete(Callback<const std::string&> callback) { onComplete_ = std::move(callback); }

    /// Where a bone is, in the units of this object, for effects that follow it; none for an unknown one.
    std::optional<Vec2> BonePosition(std::string_view bone) const;

    Rect Bounds() const override;
    void Draw(Canvas& canvas, float alpha) override;
    void OnCreate() override;
    void OnFrame() override;
    void Fields(FieldList& field) override;

private:
    /// A picture that is shown on a bone.
    struct Shown {
        int bone;
        std::array<Vec2, 4> corners; // on the bone
    };

    Track Find(std::string_view animation, bool loop) const;
    void Begin(const Track& track);
    void Advance(float seconds);
    void UpdatePose();
    void UpdateBones();
    void RebuildQuads();
    void Show(const SkeletonPicture& picture, float scale);
    void AddQuads(std::vector<Quad>& quads, const PictureParameters& parameters, float scale) const;

    std::shared_ptr<const SkeletonFile> file_;
    Track track_;
    std::vector<Track> queue_;
    Track missing_; // what Play and Queue return for an animation that isn't there
    float speed_ = 1;
    float sincePlay_ = 0; // seconds since the current animation began
    uint32_t begun_ = 0;  // rises with each animation, which shows whether a handler has started another
    Callback<const std::string&> onEvent_;
    Callback<const std::string&> onComplete_;

    SkeletonPose pose_;
    SkeletonPose before_;          // the pose in which the current animation began
    std::vector<PosedBone> bones_; // in the units of this object
    std::vector<Shown> shown_;
    std::vector<Quad> quads_; // one for each shown picture
    Rect area_;
    int revision_ = -1; // TexturePages::Revision when the quads were made

    std::string figure_; // from the scene file: one of the list of figures
    std::string animation_;
};
