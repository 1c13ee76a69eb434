#pragma once

#include <filesystem>
#include <stdlib.h>

/// A new folder, which is deleted at the end of the test.
struct TempFolder {
    std::filesystem::path path;

    TempFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "orvan-XXXXXX").string();
        path = mkdtemp(name.data());
    }
    TempFolder(const TempFolder&) = delete;
    ~TempFolder() { std::filesystem::remove_all(path); }
};
