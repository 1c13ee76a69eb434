#pragma once

#include "server/Rows.h"

#include <filesystem>
#include <map>

namespace Server {

using Tables = std::map<std::string, Json, std::less<>>;

/// Columns of a table that name rows of a reference table by the number in one of its columns.
struct ForeignKey {
    const char* table;
    std::vector<const char*> columns;
    const char* reference;
    const char* referenceColumn;
};

/// What an account begins with: a folder of content/start, completed by the start that it builds on.
struct Start {
    Tables tables;
    Json traits = Json::object(); // the row of start.csv
};

/// The game as a live service delivers it: reference tables, texts, and what a new player owns.
class Content {
public:
    /// Reads the CSV files of a folder, with `start` as what new players begin with. Throws an error that
    /// names the place where the client couldn't read them. `keyDigest` is a hash of the key with which the
    /// content is encrypted.
    explicit Content(const std::filesystem::path& folder, const std::string& start = "new",
                     std::string_view keyDigest = {});

    /// A table by name; an unknown one is an error.
    const Json& operator[](std::string_view table) const;
    /// What a beginner has. Base stats and what each day refills are taken from it, too.
    const Start& Beginner() const { return beginner_; }
    /// The start that was chosen for players who sign in for the first time.
    const Start& ChosenStart() const { return chosen_; }

    /// All reference tables as the one JSON document that the client loads.
    const std::string& Document() const { return document_; }
    /// Changes with the document and with the key, as copies for another key can't be read. Never 0.
    int Version() const { return version_; }

private:
    Tables tables_;
    Start beginner_, chosen_;
    std::string document_;
    int version_ = 0;
};

} // namespace Server
