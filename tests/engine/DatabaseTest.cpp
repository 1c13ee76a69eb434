#include "engine/Database.h"
#include "TempFolder.h"

#include <gtest/gtest.h>

TEST(Database, KeepsAnyBytesAndSaysWhatWentWrong) {
    const TempFolder folder;
    const auto file = folder.path / "a.sqlite";
    const std::string bytes("\0'\xff", 3);
    Database(file, Database::Use::Write).Run("CREATE TABLE t(name, data)");
    Database(file, Database::Use::Write).Run("INSERT INTO t VALUES(?, ?)", {"한글", bytes});

    Database database(file);
    EXPECT_EQ(database.Run("SELECT data, 7, NULL FROM t WHERE name = ?", {"한글"}),
              (std::vector<Database::Cells>{{bytes, "7", ""}}));
    EXPECT_THROW(database.Run("INSERT INTO t VALUES(1, 2)"), std::runtime_error); // opened for reading
    try {
        database.Run("SELECT * FROM missing");
        FAIL();
    } catch (const std::runtime_error& error) {
        EXPECT_EQ(error.what(), file.string() + ": no such table: missing");
    }
    EXPECT_THROW(Database(folder.path / "missing.sqlite"), std::runtime_error);
}
