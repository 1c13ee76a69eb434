#pragma once

#include <filesystem>
#include <string>

/// The machine that the game runs on.
class Device {
public:
    /// Opens the folder that holds preferences, device id and downloads. It's made when missing.
    static void Open(const std::filesystem::path& folder);
    static const std::filesystem::path& Folder();

    /// A random id that outlives even the deletion of all preferences. It opens a guest's account, so it is a
    /// secret: never log or show it.
    static const std::string& Id();
    /// The ten characters of the id that a server gets to see: they open this device's accounts.
    static std::string ShortId();

    static std::string Model();

    /// "zh-CN" or "zh-TW" for Chinese by its script, else the two letters of the language ("ko", "ja", "en").
    static std::string Language();

    /// From 0 to 1, negative where there is no battery.
    static float BatteryLevel();

    /// Hands a web address to the browser, and logs it for those who have none. Anything but http and https
    /// is refused.
    static bool OpenAddress(const std::string& url);

    /// Sets whether the screen stays on while nobody touches anything.
    static void KeepAwake(bool awake);

    /// Gives the system back the memory that has been freed: painting a landscape takes tens of MB for a
    /// moment.
    static void ReturnFreeMemory();

    /// Whether a keyboard covers a part of the screen while text is typed.
    static bool HasScreenKeyboard();
};
