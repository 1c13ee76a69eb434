#pragma once

#include "server/Rows.h"

#include <filesystem>
#include <map>

namespace Server {

/// The game as a live service delivers it: reference tables, texts, and what a new player owns.
class Content {
public:
    /// Reads the CSV files of a folder, with `start` as what new players begin with. Throws, naming the
    /// place, where the client couldn't read them.
    explicit Content(const std::filesystem::path& folder, const std::string& start = "new");

    /// A table by name; an unknown one is an error.
    const Json& operator[](std::string_view table) const;
    /// A new player's rows by table.
    const std::map<std::string, Json, std::less<>>& Start() const { return start_; }

    /// All reference tables as the one JSON document that the client loads.
    const std::string& Document() const { return document_; }
    /// Changes with the document; never 0.
    int Version() const { return version_; }

private:
    std::map<std::string, Json, std::less<>> tables_;
    std::map<std::string, Json, std::less<>> start_;
    std::string document_;
    int version_ = 0;
};

} // namespace Server
