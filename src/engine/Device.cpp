#include "engine/Device.h"

#include "engine/File.h"
#include "engine/Log.h"
#include "engine/RandomText.h"

#include <SDL.h>
#include <cstdlib>
#include <malloc.h>

static std::filesystem::path folder;
static std::string id;

/// An id that is there but can't be read is never replaced: the guest account behind it would be lost.
static std::string ReadOrMakeId(const std::filesystem::path& path) {
    const auto held = ReadFile(path);
    if (held && held->size() >= 11) return *held;
    std::string made = RandomText(32);
    if (!held && std::filesystem::exists(path)) {
        LogError("can't read " + path.string() + "; playing as a new device until it can be read");
    } else if (!WriteFile(path, made, true)) {
        LogError("can't write " + path.string() + "; the next start will be a new device");
    }
    return made;
}

void Device::Open(const std::filesystem::path& newFolder) {
    folder = newFolder;
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) LogError("can't make " + folder.string() + ": " + error.message());
    id = ReadOrMakeId(folder / "device-id");
}

const std::filesystem::path& Device::Folder() { return folder; }
const std::string& Device::Id() { return id; }

std::string Device::ShortId() { return Id().substr(1, 10); }

std::string Device::Model() {
    std::string name = ReadFile("/sys/class/dmi/id/product_name").value_or("");
    name.erase(name.find_last_not_of(" \n") + 1);
    return name.empty() ? SDL_GetPlatform() : name;
}

std::string Device::Language() {
    std::string locale;
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        locale = value;
        break;
    }
    if (locale.size() < 2 || locale.starts_with("C.") || locale == "POSIX") return "en";
    if (!locale.starts_with("zh")) return locale.substr(0, 2);
    for (const char* mark : {"TW", "HK", "MO", "Hant"}) {
        if (locale.find(mark) != std::string::npos) return "zh-TW";
    }
    return "zh-CN";
}

float Device::BatteryLevel() {
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    return float(percent) / 100;
}

bool Device::OpenAddress(const std::string& url) {
    const bool web =
        SDL_strncasecmp(url.c_str(), "http://", 7) == 0 || SDL_strncasecmp(url.c_str(), "https://", 8) == 0;
    if (!web) {
        LogError("refused to open an address that is no web address");
        return false;
    }
    Log("For the browser: " + url); // SDL doesn't learn whether a browser opens it
    // SDL runs xdg-open with the address as its only argument, without a shell.
    return SDL_OpenURL(url.c_str()) == 0;
}

void Device::KeepAwake(bool awake) { awake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

bool Device::HasScreenKeyboard() { return SDL_HasScreenKeyboardSupport(); }

void Device::ReturnFreeMemory() { malloc_trim(0); }
