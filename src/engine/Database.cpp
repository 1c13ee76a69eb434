#include "engine/Database.h"

#include "engine/File.h"

#include <sqlite3.h>
#include <stdexcept>

void Database::Close::operator()(sqlite3* handle) const { sqlite3_close(handle); }

Database::Database(const std::filesystem::path& file, Use use) {
    const int flags = use == Use::Write ? SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE : SQLITE_OPEN_READONLY;
    sqlite3* handle = nullptr;
    const int result = sqlite3_open_v2(file.c_str(), &handle, flags, nullptr);
    handle_.reset(handle); // SQLite gives a handle even when it fails
    if (result != SQLITE_OK) throw std::runtime_error(file.string() + ": " + sqlite3_errstr(result));
    using std::filesystem::perms;
    if (use == Use::Write) {
        std::filesystem::permissions(file, perms::owner_read | perms::owner_write);
        GiveToOwner(file); // SQLite does the same with the files that it adds
    }
    sqlite3_busy_timeout(handle, 1000);
}

std::vector<Database::Cells> Database::Run(std::string_view sql,
                                           std::initializer_list<std::string_view> values) {
    const auto check = [handle = handle_.get()](int result) {
        if (result != SQLITE_OK && result != SQLITE_ROW && result != SQLITE_DONE)
            throw std::runtime_error(std::string(sqlite3_db_filename(handle, "main")) + ": " +
                                     sqlite3_errmsg(handle));
        return result;
    };
    sqlite3_stmt* prepared = nullptr;
    check(sqlite3_prepare_v2(handle_.get(), sql.data(), int(sql.size()), &prepared, nullptr));
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, sqlite3_finalize);

    int place = 0;
    for (const std::string_view value : values)
        check(sqlite3_bind_text64(prepared, ++place, value.data(), value.size(), SQLITE_STATIC, SQLITE_UTF8));

    std::vector<Cells> rows;
    while (check(sqlite3_step(prepared)) == SQLITE_ROW) {
        Cells& cells = rows.emplace_back();
        for (int column = 0; column < sqlite3_column_count(prepared); ++column) {
            const auto* bytes = static_cast<const char*>(sqlite3_column_blob(prepared, column));
            cells.emplace_back(bytes ? bytes : "", size_t(sqlite3_column_bytes(prepared, column)));
        }
    }
    return rows;
}

void Database::Check() {
    if (Run("PRAGMA quick_check(1)").at(0).at(0) == "ok") return;
    throw std::runtime_error(std::string(sqlite3_db_filename(handle_.get(), "main")) + ": " +
                             sqlite3_errstr(SQLITE_CORRUPT));
}

void Database::RollBack() {
    if (!sqlite3_get_autocommit(handle_.get())) Run("ROLLBACK");
}
