// bundler CONTENT FOLDER: packs the art, figures and sounds of the content folder into the bundles that the
// game loads at its start.

#include "engine/AssetBundle.h"
#include "engine/Log.h"
#include "engine/Words.h"
#include "engine/art/Figures.h"
#include "engine/sound/Sounds.h"

#include "engine/File.h"
#include <map>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <zlib.h>

namespace fs = std::filesystem;

// The default comparison goes by kind, then name, then data, so a set keeps an asset that is added
// twice only once. Two with the same kind and name but different data both stay, while the table
// in Write takes one row for each kind and name.
struct Asset {
    AssetBundle::Kind kind;
    std::string name;
    std::string data;
    auto operator<=>(const Asset&) const = default;
};
// Sorted, so that equal content gives equal files.
using Bundles = std::map<std::string, std::set<Asset>>;

// Leaves out texts that name no bundle.
static void AddTexts(Bundles& bundles, AssetBundle::Kind kind, const std::vector<BundleText>& texts) {
    for (const BundleText& text : texts)
        if (!text.bundle.empty()) bundles[text.bundle].insert({kind, text.name, text.text});
}

/// Adds the atlases to their bundles. The art list names them "BUNDLE/NAME".
static void AddAtlases(Bundles& bundles, const fs::path& art) {
    // The order of a directory isn't fixed; the sorted containers keep it from showing in the
    // result. A file without an "art" root adds nothing.
    for (const auto& file : fs::directory_iterator(art)) {
        pugi::xml_document document;
        document.load_file(file.path().c_str());
        for (const auto& atlas : document.child("art").children("atlas")) {
            std::ostringstream text;
            atlas.print(text);
            // One atlas can have several names, and its whole element goes into the bundle of
            // each.
            for (const std::string& name : Words(atlas.attribute("name").value())) {
                // Only the first slash divides: "a/b/c" is "b/c" in bundle "a". A name without one
                // is skipped.
                const size_t slash = name.find('/');
                if (slash != name.npos)
                    bundles[name.substr(0, slash)].insert(
                        {AssetBundle::Atlas, name.substr(slash + 1), text.str()});
            }
        }
    }
}

// Builds the bundle as a database in a file next to the target, then compresses that whole file
// into the target.
static void Write(const fs::path& file, const std::set<Asset>& assets) {
    const fs::path unpacked = file.string() + ".unpacked";
    // A file left by a broken run would already have the table, and creating it would fail.
    fs::remove(unpacked);
    {
        // The block ends the database's life before its file is read below.
        Database database(unpacked, Database::Use::Write);
        // One transaction for all rows, as otherwise each insert would be committed on its own.
        database.Run("BEGIN");
        database.Run("CREATE TABLE asset(kind INTEGER, name TEXT, data BLOB, PRIMARY KEY(kind, name))");
        for (const Asset& asset : assets)
            database.Run("INSERT INTO asset VALUES(?, ?, ?)",
                         {std::to_string(asset.kind), asset.name, asset.data});
        database.Run("COMMIT");
    }
    const std::string bytes = ReadFile(unpacked).value();
    // The pointer closes the file on the throw too. If it couldn't be opened, gzwrite returns 0
    // and the size check fails.
    const std::unique_ptr<gzFile_s, int (*)(gzFile)> packed(gzopen(file.c_str(), "wb"), gzclose);
    if (gzwrite(packed.get(), bytes.data(), unsigned(bytes.size())) != int(bytes.size()))
        throw std::runtime_error("can't write " + file.string());
    fs::remove(unpacked);
}

// Returns 2 for wrong arguments, 1 after an exception or a logged error, otherwise 0.
int main(int count, char** words) try {
    if (count != 3) {
        LogError("usage: bundler CONTENT FOLDER");
        return 2;
    }
    const fs::path content = words[1], folder = words[2];
    Bundles bundles;
    // Collects everything before writing, because several sources can add to one bundle and its
    // file is written in one go.
    AddAtlases(bundles, content / "art");
    AddTexts(bundles, AssetBundle::Text, Figures::Texts(content));
    AddTexts(bundles, AssetBundle::Clip, Sounds::Texts(content));
    fs::create_directories(folder);
    for (const auto& [name, assets] : bundles) Write(folder / (name + ".bundle"), assets);
    return LoggedErrors() ? 1 : 0;
} catch (const std::exception& failure) {
    LogError(failure.what());
    return 1;
}
