/*
 * Checks that settings and the device's id survive a restart of the program, and that files which
 * can't be read are not lost. A test that needs files opens its own TempFolder first; opening the
 * same folder again plays the next start, with Save in between to put the values on disk.
 * ReadFile, Mode and the filesystem library then look at the files directly.
 */
#include "engine/Preferences.h"
#include "TempFolder.h"
#include "engine/Device.h"
#include "engine/File.h"

#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>

using std::filesystem::perms;

static perms Mode(const std::filesystem::path& path) { return std::filesystem::status(path).permissions(); }

TEST(Preferences, ValuesOfAllKindsOutliveTheProgram) {
    const TempFolder folder;
    Preferences::Open(folder.path);
    Preferences::SetInt("p_info", -7);
    Preferences::SetFloat("SETTING_SOUND_BGM", 0.1f);
    Preferences::SetFloat("whole", 1);
    Preferences::SetText("account", "한글 \"{}\"\n");
    // Two bytes of a three-byte UTF-8 character, as a cut-off text may end. Nothing reads it back;
    // the values around it must still be saved and loaded.
    Preferences::SetText("cut", "\xed\x95");
    Preferences::SetInt("gone", 1);
    Preferences::Delete("gone");
    Preferences::Save();

    Preferences::Open(folder.path);
    EXPECT_EQ(Preferences::GetInt("p_info"), -7);
    EXPECT_EQ(Preferences::GetFloat("SETTING_SOUND_BGM"), 0.1f);
    EXPECT_EQ(Preferences::GetFloat("whole", 2), 1);
    EXPECT_EQ(Preferences::GetText("account"), "한글 \"{}\"\n");
    EXPECT_FALSE(Preferences::Has("gone"));
    EXPECT_EQ(Preferences::GetInt("gone", 5), 5);
    EXPECT_EQ(Preferences::GetInt("account", 3), 3);
    EXPECT_EQ(Mode(folder.path / "preferences.json"), perms::owner_read | perms::owner_write);
}

TEST(Preferences, ChangesAreSavedOnceASecondAndAtOnceOnRequest) {
    const TempFolder folder;
    const auto file = folder.path / "preferences.json";
    Preferences::Open(folder.path);
    Preferences::SetInt("a", 1);
    Preferences::Save();
    Preferences::SetInt("a", 2);
    // Comes within a second of the last Save, so the file still holds the 1. The Save below does
    // not wait and writes the 2.
    Preferences::Flush();
    EXPECT_NE(ReadFile(file)->find('1'), std::string::npos);
    Preferences::Save();
    EXPECT_NE(ReadFile(file)->find('2'), std::string::npos);
}

TEST(Preferences, APresetIsWrittenWheneverItsKeyIsAbsent) {
    const TempFolder folder;
    const Preferences::Presets presets = {{"GameLang", "en"}};
    Preferences::Open(folder.path, presets);
    EXPECT_EQ(Preferences::GetText("GameLang"), "en");
    Preferences::SetText("GameLang", "ko");
    Preferences::Save();

    Preferences::Open(folder.path, presets);
    EXPECT_EQ(Preferences::GetText("GameLang"), "ko");
    // The last Open passes no presets, so "en" is expected from the file itself: the preset has to
    // return to it by the end of Save.
    Preferences::DeleteAll();
    Preferences::Save();
    Preferences::Open(folder.path);
    EXPECT_EQ(Preferences::GetText("GameLang"), "en");
}

TEST(Preferences, ADamagedFileIsKeptAside) {
    const TempFolder folder;
    WriteFile(folder.path / "preferences.json", "{\"a\": 1, \"b");
    Preferences::Open(folder.path);
    // Nothing is rescued from a file cut off in the middle, not even the complete "a": 1, so the
    // fallback 9 comes back. The bytes stay unchanged under the other name.
    EXPECT_EQ(Preferences::GetInt("a", 9), 9);
    EXPECT_EQ(ReadFile(folder.path / "preferences.json.damaged"), "{\"a\": 1, \"b");
}

TEST(Preferences, AFileThatCannotBeOpenedIsKeptAside) {
    const TempFolder folder;
    const auto file = folder.path / "preferences.json", aside = folder.path / "preferences.json.damaged";
    std::filesystem::create_directory(file); // not even root can open it as a file
    Preferences::Open(folder.path);
    EXPECT_TRUE(std::filesystem::is_directory(aside));
    Preferences::SetInt("a", 1);
    Preferences::Save();
    EXPECT_TRUE(ReadFile(file));
}

TEST(Preferences, WhatRootWritesBelongsToTheOwnerOfTheFolder) {
    const TempFolder folder;
    const auto ownerOf = [](const std::filesystem::path& path) {
        struct stat status{};
        stat(path.c_str(), &status);
        return status.st_uid;
    };
    // Giving a folder to user 1234 takes root's rights, so the result of chown tells which case
    // runs. As root, the new file must belong to 1234 like its folder; otherwise to the user who
    // runs the test.
    const bool isRoot = chown(folder.path.c_str(), 1234, 1234) == 0;
    WriteFile(folder.path / "preferences.json", "{}");
    EXPECT_EQ(ownerOf(folder.path / "preferences.json"), isRoot ? 1234 : getuid());
}

TEST(Device, IdOutlivesDeletedPreferences) {
    const TempFolder folder;
    Device::Open(folder.path);
    const std::string id = Device::Id();
    EXPECT_GE(id.size(), 11u);
    Preferences::Open(folder.path);
    Preferences::DeleteAll();
    Preferences::Save();
    Device::Open(folder.path);
    EXPECT_EQ(Device::Id(), id);
    EXPECT_EQ(Mode(folder.path / "device-id"), perms::owner_read | perms::owner_write);

    const TempFolder another;
    Device::Open(another.path);
    EXPECT_NE(Device::Id(), id);
}

TEST(Device, AnIdThatCannotBeReadIsNotReplaced) {
    const std::filesystem::path unreadable = "/sys/class/net/lo/speed"; // opens, but fails to read
    if (!std::filesystem::exists(unreadable)) GTEST_SKIP() << "a container may lack /sys";
    ASSERT_FALSE(ReadFile(unreadable));
    const TempFolder folder;
    // The link makes device-id exist but fail to read. Device still has to give an id for this
    // run, yet must leave the link: a passing read error would otherwise cost the device its
    // lasting id.
    std::filesystem::create_symlink(unreadable, folder.path / "device-id");
    Device::Open(folder.path);
    EXPECT_GE(Device::Id().size(), 11u);
    EXPECT_TRUE(std::filesystem::is_symlink(folder.path / "device-id"));
}

TEST(Device, LanguageTellsTheChineseScriptsApart) {
    // For Chinese the script or the country decides: Hant wins over CN, which alone means zh-CN.
    // Locales that name no language, such as C, fall back to en.
    const std::pair<const char*, const char*> cases[] = {{"zh_TW.UTF-8", "zh-TW"},
                                                         {"zh_HK", "zh-TW"},
                                                         {"zh_Hant_CN", "zh-TW"},
                                                         {"zh_CN.UTF-8", "zh-CN"},
                                                         {"ko_KR.UTF-8", "ko"},
                                                         {"C.UTF-8", "en"},
                                                         {"C", "en"}};
    for (const auto& [locale, language] : cases) {
        setenv("LC_ALL", locale, 1);
        EXPECT_EQ(Device::Language(), language) << locale;
    }
    unsetenv("LC_ALL");
}

TEST(Device, OnlyWebAddressesAreOpened) {
    for (const char* url : {"file:///etc/passwd", "--help", "", "javascript:alert(1)", " https://a"}) {
        EXPECT_FALSE(Device::OpenAddress(url)) << url;
    }
}
