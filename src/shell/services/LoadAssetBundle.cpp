/*
 * Unpacks the server's listed bundles where needed, opens them one after another, and keeps them
 * by name in `dictAssetBundleRefs`. The look-ups read only from that map, so they find nothing
 * until loading has got to their bundle. A failure is logged and leaves the bundle out of the map,
 * which makes its look-ups return empty results instead of stopping the start.
 */
#include "shell/services/LoadAssetBundle.h"

#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "engine/Device.h"
#include "engine/Log.h"
#include "engine/World.h"
#include "net/Define.h"

LoadAssetBundle& LoadAssetBundle::Ins() { return Single<LoadAssetBundle>(); }

void LoadAssetBundle::OnCreate() {
    World::MakePersistent(object());
    // Pictures need no release: they are dropped when their pages are full.
    hooks.releaseAssets = {this, [] { Device::ReturnFreeMemory(); }};
}

// ---- loading

static bool IsUnpacked(const Model::bl_assetbundle& bundle) {
    // The version counts too: a bundle whose number has changed must be unpacked again.
    return BundleCache::Has(bundle.assetbundle_name, bundle.version_no);
}

Routine LoadAssetBundle::LoadFromMemoryAsync(WeakRef<Object> go, WeakRef<Label> _txt) {
    const auto list = Data().assetbundle_list;
    // Counted before the loop, since unpacking changes the answer. With five bundles, two of them
    // unpacked, the text runs from "1 / 3" to "3 / 3".
    const auto total = std::ranges::count_if(list, [](const auto& bundle) { return !IsUnpacked(*bundle); });
    if (go && total > 0) {
        pregressBar = go->Find("Bar")->Get<Sprite>();
        progressCount = go->Find("Count")->Get<Label>();
        if (Define::Ins().server_type != State::SERVER_TYPE::GLOBAL_LIVE) _txt->SetText("Decompressing");
        go->SetActive(true);
    }
    int count = 0;
    for (const auto& bundle : list) {
        if (!IsUnpacked(*bundle) && progressCount)
            progressCount->SetText(std::to_string(++count) + " / " + std::to_string(total));
        co_await LoadFromMemoryAsync(bundle);
    }
    if (go) go->SetActive(false);
}

// The routine holds its own share of the record, which keeps the reference `name` valid across the
// waits.
Routine LoadAssetBundle::LoadFromMemoryAsync(std::shared_ptr<Model::bl_assetbundle> _bundle) {
    const std::string& name = _bundle->assetbundle_name;
    const int version = _bundle->version_no;
    // Only the name is compared, so a loaded bundle stays even if the list later gives another
    // version.
    if (dictAssetBundleRefs.contains(name)) co_return;
    try {
        if (!IsUnpacked(*_bundle)) {
            BundleCache::Unpacking unpacking(name, version);
            // One step a frame, so that the screen goes on being drawn and the bar moves.
            while (unpacking.Step()) {
                if (pregressBar) pregressBar->SetFill(unpacking.Progress());
                co_await NextFrame();
            }
            if (pregressBar) pregressBar->SetFill(1);
            // Gives the full bar a frame to show before the file is opened.
            co_await NextFrame();
        }
        dictAssetBundleRefs.emplace(name, BundleCache::File(name, version));
    } catch (const std::exception& failure) {
        LogError("bundle " + name + ", version " + std::to_string(version) + ": " + failure.what());
        // A copy that was damaged later is unpacked anew at the next start.
        std::error_code ignored;
        // The error code overload doesn't throw, so a file that can't be removed doesn't stop the
        // loading of the remaining bundles.
        if (IsUnpacked(*_bundle)) std::filesystem::remove(BundleCache::File(name, version), ignored);
    }
}

// ---- looking up

const AssetBundle* LoadAssetBundle::GetAssetBundle(const std::string& _bundle) const {
    const auto found = dictAssetBundleRefs.find(_bundle);
    // The pointer stays valid while more bundles are added, as a std::map doesn't move its
    // entries.
    return found == dictAssetBundleRefs.end() ? nullptr : &found->second;
}

std::string LoadAssetBundle::Load(const std::string& bundle, AssetBundle::Kind kind,
                                  const std::string& name) const {
    const AssetBundle* loaded = GetAssetBundle(bundle);
    return loaded ? loaded->Load(kind, name) : "";
}

/// The bundle only tells whether the atlas is there: its pictures are painted from the art list.
std::string LoadAssetBundle::GetAtlas(const std::string& _bundle, const std::string& _unit_id) const {
    return Load(_bundle, AssetBundle::Atlas, _unit_id).empty() ? "" : _bundle + "/" + _unit_id;
}

std::string LoadAssetBundle::GetTextureAtlas(const std::string& _bundle,
                                             const std::string& _origin_id) const {
    return Load(_bundle, AssetBundle::Text, _origin_id + ".atlas.txt");
}

std::string LoadAssetBundle::GetTextAssetJson(const std::string& _bundle,
                                              const std::string& origin_id) const {
    return Load(_bundle, AssetBundle::Text, origin_id + ".skel.bytes");
}

SkeletonData LoadAssetBundle::GetSpine(const std::string& _bundle, const std::string& _id) const {
    // Collects the atlases `_id`, `_id_2`, `_id_3` and so on up to the first missing one. With "7"
    // and "7_2" present, `looks` holds these two and a closing empty text; a "7_4" without "7_3"
    // isn't reached.
    std::vector<std::string> looks{GetTextureAtlas(_bundle, _id)};
    for (int i = 2; !looks.back().empty(); ++i)
        looks.push_back(GetTextureAtlas(_bundle, _id + "_" + std::to_string(i)));
    return SkeletonData(looks, GetTextAssetJson(_bundle, _id));
}

std::shared_ptr<const SoundClip> LoadAssetBundle::GetAudioClip(const std::string& _bundle, int sound) const {
    // The clip is stored under its number as text, so sound 12 is looked up as "12".
    const std::string score = Load(_bundle, AssetBundle::Clip, std::to_string(sound));
    return score.empty() ? nullptr : SoundClip::Read(score);
}
