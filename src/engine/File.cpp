#include "engine/File.h"

#include <fcntl.h>
#include <fstream>
#include <sys/stat.h>
#include <unistd.h>

std::optional<std::string> ReadFile(const std::filesystem::path& path) {
    std::error_code error;
    const auto size = std::filesystem::file_size(path, error);
    if (error) return {};
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    std::string text(size, '\0');
    file.read(text.data(), std::streamsize(size));
    if (file.bad()) return {};
    text.resize(size_t(file.gcount())); // files in /sys hold less than their size says
    return text;
}

static bool WriteAll(int file, std::string_view text) {
    while (!text.empty()) {
        const ssize_t written = write(file, text.data(), text.size());
        if (written < 0) return false;
        text.remove_prefix(written);
    }
    return true;
}

void GiveToOwner(const std::filesystem::path& made) {
    struct stat owner{};
    if (stat(made.parent_path().c_str(), &owner) == 0) (void)lchown(made.c_str(), owner.st_uid, owner.st_gid);
}

/// Waits until the disk has the names of a folder's files, if the file system can do that.
static void SyncFolder(const std::filesystem::path& folder) {
    const int opened = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (opened < 0) return;
    fsync(opened);
    close(opened);
}

bool WriteFile(const std::filesystem::path& path, std::string_view text, bool waitsForDisk) {
    const std::string aside = path.string() + ".new";
    unlink(aside.c_str()); // a crash may have left one that others can read
    const int file = open(aside.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, 0600);
    if (file < 0) return false;
    GiveToOwner(aside);
    const bool whole = WriteAll(file, text) && (!waitsForDisk || fsync(file) == 0);
    if (close(file) != 0 || !whole || rename(aside.c_str(), path.c_str()) != 0) {
        unlink(aside.c_str()); // a full disk needs the room
        return false;
    }
    if (waitsForDisk) SyncFolder(path.parent_path());
    return true;
}
