#pragma once

#include <filesystem>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

/// An SQLite file. An operation that fails throws std::runtime_error with the file's name and SQLite's own
/// message.
class Database {
public:
    enum class Use { Read, Write };

    /// Opens the file. For writing, it's made when missing, and only its owner may read it.
    explicit Database(const std::filesystem::path& file, Use use = Use::Read);

    using Cells = std::vector<std::string>; // of one row: texts, numbers as text, or any bytes

    /// Runs one statement, with the values in place of its question marks, and gives all rows of its result.
    std::vector<Cells> Run(std::string_view sql, std::initializer_list<std::string_view> values = {});
    /// Throws if any page is damaged. Opening a file reads none of them.
    void Check();
    /// Ends the open transaction without its changes. Does nothing if a failed write has already ended it.
    void RollBack();

private:
    struct Close {
        void operator()(sqlite3* handle) const;
    };
    std::unique_ptr<sqlite3, Close> handle_;
};
