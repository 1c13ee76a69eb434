#pragma once

#include "core/model/StartRecords.h"
#include "engine/AssetBundle.h"
#include "engine/art/SkeletonData.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <map>

/// Art, figures and sounds by bundle and name. The start scene loads all bundles that the server lists; they
/// stay until the program ends. A bundle that can't be loaded counts as empty: the game goes on without it.
class LoadAssetBundle : public Component {
public:
    static LoadAssetBundle& Ins();
    void OnCreate() override;

    /// Loads the bundles of the server's list. While any are unpacked, `go` shows the progress, in its
    /// children "Bar" and "Count", and `_txt` what is being done.
    Routine LoadFromMemoryAsync(WeakRef<Object> go, WeakRef<Label> _txt);
    Routine LoadFromMemoryAsync(std::shared_ptr<Model::bl_assetbundle> _bundle);

    const AssetBundle* GetAssetBundle(const std::string& _bundle) const; // none: not loaded
    /// The name of an atlas for Sprite::SetAtlas; empty when there is none.
    std::string GetAtlas(const std::string& _bundle, const std::string& _unit_id) const;
    // The parts of a figure: how it looks, and its skeleton. Empty when missing.
    std::string GetTextureAtlas(const std::string& _bundle, const std::string& _origin_id) const;
    std::string GetTextAssetJson(const std::string& _bundle, const std::string& origin_id) const;
    /// A figure. If it is missing, the result has no skeleton: callers test for that and show another figure.
    SkeletonData GetSpine(const std::string& _bundle, const std::string& _id) const;
    std::shared_ptr<const SoundClip> GetAudioClip(const std::string& _bundle, int sound) const;

private:
    std::string Load(const std::string& bundle, AssetBundle::Kind kind, const std::string& name) const;

    std::map<std::string, AssetBundle> dictAssetBundleRefs;
    WeakRef<Sprite> pregressBar;
    WeakRef<Label> progressCount;
};
