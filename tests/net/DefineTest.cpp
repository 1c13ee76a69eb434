#include "net/Define.h"
#include "TempFolder.h"
#include "core/state/Hooks.h"
#include "engine/File.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

using State::SERVER_TYPE;

class DefineTest : public testing::Test {
protected:
    DefineTest() {
        nlohmann::ordered_json settings = CipherMaterial::Random();
        settings.update(
            {{"server_type", 2},
             {"store_type", 2},
             {"client_type", 1},
             {"clientIdentity", "test"},
             {"client_major_version", 1},
             {"client_minor_version", 23},
             {"addresses", {"http://a/", "http://b/", "http://c/", "http://d/", "http://e/", "http://f/"}},
             {"cdnAddress", "http://cdn/"}});
        WriteFile(file, settings.dump());
        EXPECT_TRUE(define.ReadSettings(file));
    }
    ~DefineTest() override { hooks = {}; }

    const TempFolder folder;
    const std::filesystem::path file = folder.path / "settings.json";
    Define define;
};

TEST_F(DefineTest, TheConfiguredServerComesBackAfterASwitch) {
    EXPECT_EQ(define.webServerPath, "http://c/");
    const std::pair<const char*, SERVER_TYPE> cases[] = {{"http://d/", SERVER_TYPE::GLOBAL_DEV},
                                                         {"http://f/", SERVER_TYPE::GLOBAL_LIVE},
                                                         {"http://c/", SERVER_TYPE::GLOBAL_BALANCE},
                                                         {"http://new/", SERVER_TYPE::GLOBAL_BALANCE}};
    for (const auto& [address, type] : cases) {
        define.loginPath = define.webServerPath = define.cdnPath = address;
        define.ChangeServerType();
        EXPECT_EQ(define.server_type, type) << address;
        EXPECT_TRUE(define.CheckGlobal());
    }
    define.SetServer();
    EXPECT_EQ(define.server_type, SERVER_TYPE::LIVE);
    EXPECT_FALSE(define.CheckGlobal());
    EXPECT_EQ(define.webServerPath, "http://c/");
    EXPECT_EQ(define.loginPath, "http://c/");
    EXPECT_EQ(define.cdnPath, "http://cdn/");
}

TEST_F(DefineTest, TheGamesStateLearnsTheStore) { EXPECT_EQ(hooks.storeType, State::STORE_TYPE::APPSTORE); }

TEST_F(DefineTest, AddressesAreJoinedWithOneSlash) {
    EXPECT_EQ(define.GetWebURL("api/Orvan/OrvanLevelUpEX"), "http://c/api/Orvan/OrvanLevelUpEX");
    define.webServerPath = "http://c";
    EXPECT_EQ(define.GetWebURL("api\\User"), "http://c/api/User");
    EXPECT_EQ(define.GetWebURL(""), "http://c");
}

TEST_F(DefineTest, DamagedSettingsChangeNothing) {
    for (const char* damaged : {"", "{", "{}", "[]", R"({"aesKey": 1})"}) {
        WriteFile(file, damaged);
        EXPECT_FALSE(define.ReadSettings(file)) << damaged;
        EXPECT_EQ(define.client_minor_version, 23);
    }
    EXPECT_FALSE(define.ReadSettings(folder.path / "missing"));
}
