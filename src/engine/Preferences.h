#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>

/// Settings and counters that outlive the program, kept in memory and saved soon after a change.
/// A value that is absent or of another type reads as the given default.
class Preferences {
public:
    /// Texts by key. Each is set whenever its key is absent: at the opening and after a deletion.
    using Presets = std::map<std::string, std::string>;

    /// Reads the folder's file. One that is damaged or can't be opened is renamed, and the preferences start
    /// empty.
    static void Open(const std::filesystem::path& folder, Presets presets = {});

    static int GetInt(std::string_view key, int fallback = 0);
    static float GetFloat(std::string_view key, float fallback = 0);
    static std::string GetText(std::string_view key, std::string_view fallback = {});
    static void SetInt(std::string_view key, int value);
    static void SetFloat(std::string_view key, float value);
    static void SetText(std::string_view key, std::string_view value);

    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    /// Deletes all preferences but those whose keys contain `kept`. An empty `kept` spares none.
    static void DeleteAll(std::string_view kept = {});

    /// For the frame loop: saves changes, at most once a second.
    static void Flush();
    /// For pause and exit: saves changes now.
    static void Save();
};
