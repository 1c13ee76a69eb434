#pragma once

#include "engine/Database.h"

#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

/// A file of art, figures or sounds: rows of a kind, a name and the asset's bytes. A "?" in a name stands for
/// any one letter.
class AssetBundle {
public:
    enum Kind { Atlas, Text, Clip };

    /// Opens a bundle. Throws when the file is missing or damaged.
    explicit AssetBundle(const std::filesystem::path& file);

    /// The asset's bytes. Empty when there is none of this kind and name.
    std::string Load(Kind kind, std::string_view name) const;

private:
    mutable Database file_;
};

/// Bundles come packed with the program. They are used from unpacked copies, which are made once for each
/// version.
namespace BundleCache {
/// Sets the folder of the packed bundles. Without it they lie in "assetbundle" beside the program.
void SetSource(std::filesystem::path folder);

/// Whether a name has only letters, digits, "_" and "-". Names come from the server and end up in paths.
bool IsName(std::string_view name);
/// A number that changes with the packed bundle's content; none when there is no such bundle.
std::optional<int> PackedVersion(const std::string& name);

/// The path of the unpacked copy, which Unpacking makes.
std::filesystem::path File(const std::string& name, int version);
bool Has(const std::string& name, int version);

/// Unpacks a bundle bit by bit, so that the screen can show how far it is. Throws when the packed bundle is
/// missing or damaged, and leaves no half copy behind.
class Unpacking {
public:
    Unpacking(const std::string& name, int version);
    ~Unpacking();
    /// Unpacks the next part. False once the copy is ready.
    bool Step();
    float Progress() const { return progress_; }

private:
    struct Files;
    std::unique_ptr<Files> files_;
    float progress_ = 0;
};
} // namespace BundleCache
