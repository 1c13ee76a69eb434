#pragma once

#include "engine/art/PictureParameters.h"
#include "engine/art/SkeletonFile.h"

/// A picture as a figure in a certain skin shows it.
struct SkinnedPicture {
    PictureParameters parameters; // empty when the figure has no such picture
    Transform transform;          // on the bone
};

/// What a figure is made of, put together at run time: a skeleton file, which many figures share, and atlas
/// texts, which say how this one looks.
class SkeletonData {
public:
    SkeletonData() = default;
    /// Puts a figure together. If two atlas texts name the same picture, the first one holds.
    SkeletonData(const std::vector<std::string>& atlasTexts, std::string_view skeletonFile);

    /// Without a skeleton file a figure draws nothing; callers test for that and show another one.
    bool HasSkeleton() const { return file_ != nullptr; }
    const std::shared_ptr<const SkeletonFile>& File() const { return file_; }
    const SkeletonAnimation* Find(std::string_view animation) const;

    float scale = 1;

    // ---- Looks. A skin repaints what it names; an unknown one changes nothing.
    /// What a picture shows; empty for nothing.
    const std::string& ContentOf(const SkeletonPicture& picture, std::string_view skin) const;
    /// What the figure or its skin gives under a name such as "size"; empty if nothing.
    const std::string& Look(std::string_view name, std::string_view skin) const;
    SkinnedPicture ApplySkin(const SkeletonPicture& picture, std::string_view skin) const;
    float Size() const { return size_; } // compared with other figures; multiplies the scale
    bool Mirrored() const { return mirrored_; }

private:
    std::shared_ptr<const SkeletonFile> file_;
    FigureAtlas own_;
    std::string skin_; // the figure's own, for what the requested skin leaves open
    float size_ = 1;
    bool mirrored_ = false;
};
