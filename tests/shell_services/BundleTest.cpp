#include "ShellTest.h"

#include "core/state/DataManager.h"
#include "engine/AssetBundle.h"
#include "shell/services/LoadAssetBundle.h"

#include <zlib.h>

namespace fs = std::filesystem;

struct BundleTest : ShellTest {
    TempFolder packed;
    LoadAssetBundle& bundles = LoadAssetBundle::Ins();

    BundleTest() { BundleCache::SetSource(packed.path); }
    ~BundleTest() override { BundleCache::SetSource({}); }

    /// Packs a bundle with one text.
    void Pack(const std::string& name, const std::string& text) {
        const fs::path file = packed.path / "unpacked";
        fs::remove(file);
        Database(file, Database::Use::Write).Run("CREATE TABLE asset(kind INTEGER, name TEXT, data BLOB)");
        Database(file, Database::Use::Write).Run("INSERT INTO asset VALUES(1, '7.skel.bytes', ?)", {text});
        const std::string bytes = *ReadFile(file);
        const gzFile target = gzopen((packed.path / (name + ".bundle")).c_str(), "wb");
        gzwrite(target, bytes.data(), unsigned(bytes.size()));
        gzclose(target);
    }
    void List(std::vector<std::pair<std::string, int>> names) {
        auto& list = Data().assetbundle_list;
        list.clear();
        for (const auto& [name, version] : names)
            list.push_back(std::make_shared<Model::bl_assetbundle>(0, name, version));
    }
    void Load() {
        bundles.Start(bundles.LoadFromMemoryAsync(nullptr, nullptr));
        Frames(60);
    }
    std::string Text(const std::string& bundle) { return bundles.GetTextAssetJson(bundle, "7"); }
};

TEST_F(BundleTest, WhatCannotBeLoadedIsLeftOutAndTheRestGoesOn) {
    Pack("Unit", "one");
    Pack("Costume", "two");
    WriteFile(packed.path / "Voice.bundle", "damaged");
    const std::string whole = *ReadFile(packed.path / "Unit.bundle");
    WriteFile(packed.path / "Audio.bundle", whole.substr(0, whole.size() / 2));
    WriteFile(folder.path / "secret.1", "");
    List(
        {{"Unit", 1}, {"Missing", 1}, {"Voice", 1}, {"Audio", 1}, {"../secret", 1}, {"", 1}, {"Costume", 1}});
    const int before = LoggedErrors();
    Load();
    EXPECT_EQ(LoggedErrors() - before, 5);
    EXPECT_EQ(Text("Unit"), "one");
    EXPECT_EQ(Text("Costume"), "two");
    for (const char* name : {"Missing", "Voice", "Audio", "../secret", ""})
        EXPECT_FALSE(bundles.GetAssetBundle(name));
    EXPECT_EQ(bundles.GetAtlas("Unit", "7.skel.bytes"), ""); // that name is a text's, not an atlas's
    EXPECT_FALSE(bundles.GetSpine("Missing", "7").HasSkeleton());
}

TEST_F(BundleTest, ABundleIsUnpackedOnceForEachVersion) {
    Pack("Unit", "old");
    List({{"Unit", 1}});
    Load();
    Pack("Unit", "new");

    const auto next = [&](int version) {
        LoadAssetBundle::Ins().object().Destroy(); // as when the program starts again
        Frames(1);
        LoadAssetBundle& again = LoadAssetBundle::Ins();
        List({{"Unit", version}});
        again.Start(again.LoadFromMemoryAsync(nullptr, nullptr));
        Frames(10);
        return again.GetTextAssetJson("Unit", "7");
    };
    EXPECT_EQ(next(1), "old");
    EXPECT_EQ(next(2), "new");
    EXPECT_FALSE(BundleCache::Has("Unit", 1)); // the old version is deleted

    const fs::path copy = BundleCache::File("Unit", 2);
    for (const std::string& damaged : {std::string("damaged"), ReadFile(copy)->replace(4096, 99, 99, '?')}) {
        WriteFile(copy, damaged);
        EXPECT_EQ(next(2), "");
        EXPECT_EQ(next(2), "new");
    }
}
