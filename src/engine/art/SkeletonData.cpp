/*
 * Puts a figure together from its atlas texts and a skeleton file, and answers what each of its
 * pictures shows. The constructor gathers looks and skins first, because size, skin and mirroring
 * are read through Look like everything else. ApplySkin takes a picture's words from ContentOf and
 * turns them into parameters for painting and a transform on the bone.
 */
#include "engine/art/SkeletonData.h"

#include <cstdlib>
#include <sstream>

SkeletonData::SkeletonData(const std::vector<std::string>& atlasTexts, std::string_view skeletonFile) {
    if (skeletonFile.empty()) return;
    file_ = SkeletonFile::Read(skeletonFile);
    for (const std::string& text : atlasTexts) {
        if (text.empty()) continue;
        FigureAtlas read = FigureAtlas::Read(text);
        // Names already present stay, so the first text wins. A skin named in two texts comes
        // whole from the first.
        own_.look.merge(read.look);
        own_.skins.merge(read.skins);
    }
    // skin_ is still empty here, so the figure's own skin doesn't count for the size, but it does
    // for mirrored_ below.
    if (const std::string& size = Look("size", ""); !size.empty()) size_ = std::strtof(size.c_str(), nullptr);
    skin_ = Look("skin", "");
    mirrored_ = Look("mirrored", "") == "yes";
}

const SkeletonAnimation* SkeletonData::Find(std::string_view animation) const {
    return file_ ? file_->Find(animation) : nullptr;
}

static const std::string* Find(const FigureLook& look, std::string_view name) {
    const auto found = look.find(name);
    return found == look.end() ? nullptr : &found->second;
}

static const std::string* Find(const FigureSkins& skins, std::string_view skin, std::string_view name) {
    const auto found = skins.find(skin);
    return found == skins.end() ? nullptr : Find(found->second, name);
}

// The requested skin goes before the figure's own, and within each the atlas texts before the
// skeleton file; the plain look comes last. An empty value that is found still ends the search.
const std::string& SkeletonData::Look(std::string_view name, std::string_view skin) const {
    static const std::string nothing;
    const std::string* look = nullptr;
    for (const std::string_view skinName : {skin, std::string_view(skin_)}) {
        if (!look) look = ::Find(own_.skins, skinName, name);
        if (!look && file_) look = ::Find(file_->skins, skinName, name);
    }
    if (!look) look = ::Find(own_.look, name);
    return look ? *look : nothing;
}

const std::string& SkeletonData::ContentOf(const SkeletonPicture& picture, std::string_view skin) const {
    if (const std::string& own = Look(picture.name, skin); !own.empty()) return own;
    // A sleeve is painted as the cloth, unless the figure says otherwise.
    if (const std::string& shared = Look(picture.paint, skin); !shared.empty()) return shared;
    return picture.paint;
}

SkinnedPicture SkeletonData::ApplySkin(const SkeletonPicture& picture, std::string_view skin) const {
    // "🗡️ 135 .4 mirrored": what it shows, its rotation in degrees, and how far it's moved ahead.
    std::istringstream words{ContentOf(picture, skin)};
    std::string what, mirrored;
    float rotation = 0, ahead = 0;
    words >> what;
    // In "🗡️ mirrored" no number follows, so both stay 0; clearing the error lets the word be read
    // after all.
    if (words >> rotation) words >> ahead;
    words.clear();
    words >> mirrored;

    PictureParameters parameters{what, picture.size.x, picture.size.y, picture.corner, picture.outline};
    if (picture.name == "emoji") parameters.dye = Look("dye", skin);
    parameters.hue = std::strtof(Look("hue", skin).c_str(), nullptr);
    parameters.flat = picture.flat;
    // The shift counts in heights of the picture: .4 at a height of 50 moves it by 20.
    return {parameters,
            Transform::Of(picture.at, picture.rotation, {1, 1}) *
                Transform::Of({ahead * picture.size.y, 0}, rotation, {mirrored.empty() ? 1.f : -1.f, 1})};
}
