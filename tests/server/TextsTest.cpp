/*
 * Checks the translation table of the content against itself and against the places that name its
 * keys. Both tests read the table from the fixture's content and collect strings with one regex
 * helper that returns a set. The first test compares placeholders between languages, while the
 * second reads source and scene files line by line and looks up each key it finds.
 */
#include "server/Content.h"

#include "core/state/Message.h"
#include "engine/World.h"

#include <fstream>
#include <gtest/gtest.h>
#include <regex>
#include <set>

using Server::Json;

struct TextsTest : testing::Test {
    const Server::Content content{SOURCE_DIR "/content"};

    ~TextsTest() override { World::Reset(); }

    /// All that the first group of the pattern matches in a text.
    static std::set<std::string> Matches(const std::string& text, const std::regex& pattern) {
        return {std::sregex_token_iterator(text.begin(), text.end(), pattern, 1), {}};
    }
};

TEST_F(TextsTest, EveryLanguageHasEachTextWithTheSameValues) {
    const std::regex placeholder(R"((#val(ue)?\d*))");
    for (const Json& row : content["r_translation"]) {
        // English is the reference. Sets ignore order and repetition, so a translation may move
        // #value1 within its sentence, but may not drop it or use #value2 instead.
        const auto values = Matches(row.at("en"), placeholder);
        for (const auto& [language, text] : row.items()) {
            if (language == "keyword") continue;
            EXPECT_NE(text, "") << row.at("keyword") << " in " << language;
            EXPECT_EQ(Matches(text, placeholder), values) << row.at("keyword") << " in " << language;
        }
    }
}

TEST_F(TextsTest, CodeAndScenesNameOnlyKeysThatHaveAText) {
    std::set<std::string> keys;
    for (const Json& row : content["r_translation"]) keys.insert(row.at("keyword"));
    // Relies on GetMessage handing back a key it has no text for unchanged.
    const auto isBuiltIn = [](const std::string& key) { return Message::GetMessage(key) != key; };

    const struct {
        const char *folder, *sign; // only lines with the sign are searched, as patterns are slow
        std::regex key;
    } places[] = {
        {SOURCE_DIR "/src", "Message",
         std::regex(R"x((?:(?:GetMessage|GetMessageWith|ShowMessage)\(|[?:] )"([A-Z]\w+)"(?=[,)]| :))x")},
        {SOURCE_DIR "/scenes", "@", std::regex(R"x([">]@(\w+)["<])x")},
    };
    for (const auto& [folder, sign, pattern] : places) {
        int named = 0;
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            if (!file.is_regular_file()) continue;
            std::ifstream lines(file.path());
            for (std::string line; std::getline(lines, line);) {
                if (line.find(sign) == line.npos) continue;
                for (const std::string& key : Matches(line, pattern)) {
                    EXPECT_TRUE(keys.contains(key) || isBuiltIn(key)) << file.path() << " names " << key;
                    ++named;
                }
            }
        }
        // Without a single match, the checks above would pass by never running.
        EXPECT_GT(named, 0) << "the pattern no longer fits " << folder;
    }
}
