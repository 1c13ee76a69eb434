#include "engine/AssetBundle.h"

#include "engine/Device.h"
#include "engine/File.h"

#include <algorithm>
#include <fstream>
#include <stdexcept>
#include <zlib.h>

namespace fs = std::filesystem;

AssetBundle::AssetBundle(const fs::path& file)
    : file_(file) {
    file_.Check();
    file_.Run("SELECT kind, name, data FROM asset LIMIT 0");
}

std::string AssetBundle::Load(Kind kind, std::string_view name) const {
    auto found =
        file_.Run("SELECT data FROM asset WHERE kind = ? AND ? GLOB name", {std::to_string(kind), name});
    return found.empty() ? "" : std::move(found[0][0]);
}

namespace BundleCache {

static fs::path source;

void SetSource(fs::path folder) { source = std::move(folder); }

static fs::path Packed(const std::string& name) {
    if (source.empty()) source = fs::read_symlink("/proc/self/exe").parent_path() / "assetbundle";
    return source / (name + ".bundle");
}

bool IsName(std::string_view name) {
    const auto fits = [](char c) {
        return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-';
    };
    return !name.empty() && std::ranges::all_of(name, fits);
}

std::optional<int> PackedVersion(const std::string& name) {
    if (!IsName(name)) return {};
    std::ifstream file(Packed(name), std::ios::binary);
    unsigned char checksum[4]; // of the unpacked bytes; gzip writes it before the last four bytes
    if (!file.seekg(-8, std::ios::end) || !file.read(reinterpret_cast<char*>(checksum), 4)) return {};
    return checksum[0] | checksum[1] << 8 | checksum[2] << 16 | (checksum[3] & 127) << 24;
}

fs::path File(const std::string& name, int version) {
    if (!IsName(name)) throw std::runtime_error("not the name of a bundle: " + name);
    return Device::Folder() / "bundles" / (name + "." + std::to_string(version));
}

bool Has(const std::string& name, int version) { return IsName(name) && fs::exists(File(name, version)); }

struct Unpacking::Files {
    fs::path target;
    fs::path aside; // the copy's name until it is complete
    std::string packedName;
    double packedSize;
    std::unique_ptr<gzFile_s, int (*)(gzFile)> packed;
    std::ofstream unpacked;
};

Unpacking::Unpacking(const std::string& name, int version) {
    const fs::path target = File(name, version), aside = target.string() + ".new", packed = Packed(name);
    if (fs::create_directories(target.parent_path())) GiveToOwner(target.parent_path());
    files_ = std::make_unique<Files>(
        target, aside, name, double(fs::file_size(packed)),
        std::unique_ptr<gzFile_s, int (*)(gzFile)>(gzopen(packed.c_str(), "rb"), gzclose),
        std::ofstream(aside, std::ios::binary));
    if (!files_->packed || !files_->unpacked) throw std::runtime_error("can't unpack " + packed.string());
    GiveToOwner(aside);
}

Unpacking::~Unpacking() {
    std::error_code ignored;
    if (files_) fs::remove(files_->aside, ignored);
}

bool Unpacking::Step() {
    // Static: under the sanitizers, allocating it takes longer than unpacking a small bundle.
    static char part[4 << 20];
    Files& files = *files_;
    const int size = gzread(files.packed.get(), part, sizeof part);
    int error = Z_OK;
    gzerror(files.packed.get(), &error);
    if (size < 0 || error != Z_OK) throw std::runtime_error("the packed file is damaged");
    files.unpacked.write(part, size);
    progress_ = float(double(gzoffset(files.packed.get())) / files.packedSize);
    if (size == sizeof part) return true;

    files.unpacked.close();
    if (!files.unpacked) throw std::runtime_error("there is no room to unpack it");
    for (const auto& old : fs::directory_iterator(files.target.parent_path()))
        if (old.path().stem() == files.packedName && old.path() != files.aside) fs::remove(old.path());
    fs::rename(files.aside, files.target);
    files_.reset();
    progress_ = 1;
    return false;
}

} // namespace BundleCache
