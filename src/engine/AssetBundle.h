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

    /// Throws when the file is missing or damaged.
    explicit AssetBundle(const std::filesystem::path& file);

    /// The asset's bytes. Empty when there is none of this kind and name.
    std::string Load(Kind kind, std::string_view name) const;

private:
    mutable Database file_;
};

/// Bundles come packed with the program and are used from unpacked copies, each made once for a version.
namespace BundleCache {
/// Where the packed ones lie, if not beside the program.
void SetSource(std::filesystem::path folder);

/// Names come from the server and end up in paths: letters, digits, "_" and "-" only.
bool IsName(std::string_view name);
/// Changes with the content of the packed one; none when there is no such bundle.
std::optional<int> PackedVersion(const std::string& name);

/// The unpacked copy.
std::filesystem::path File(const std::string& name, int version);
bool Has(const std::string& name, int version);

/// Unpacks a bundle bit by bit, so that the screen can show how far it is. Throws when the packed one is
/// missing or damaged; nothing is left of it then.
class Unpacking {
public:
    Unpacking(const std::string& name, int version);
    ~Unpacking();
    /// False once the copy is ready.
    bool Step();
    float Progress() const { return progress_; }

private:
    struct Files;
    std::unique_ptr<Files> files_;
    float progress_ = 0;
};
} // namespace BundleCache
