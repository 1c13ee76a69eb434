#include "server/Content.h"

#include "engine/sound/Sounds.h"

#include <gtest/gtest.h>
#include <set>

using Server::Content;
using Server::Json;

/// The sample game, read once; reading it also checks every row against the client's record types.
static const Content& Sample() {
    static const Content content(SOURCE_DIR "/content");
    return content;
}

static std::set<std::string> Values(std::string_view table, const std::string& column) {
    std::set<std::string> values;
    for (const Json& row : Sample()[table]) {
        const Json& value = row.at(column);
        EXPECT_TRUE(values.insert(value.is_string() ? value.get<std::string>() : value.dump()).second)
            << table << " has " << value << " twice";
    }
    return values;
}

TEST(Content, HasATextForEveryKey) {
    const std::set<std::string> keys = Values("r_translation", "keyword");
    const Json tables = Json::parse(Sample().Document());
    for (const auto& [name, table] : tables.items()) {
        for (const Json& row : table) {
            for (const auto& [column, key] : row.items()) {
                const bool isKey = column.ends_with("_tk") || column == "tk";
                if (!isKey || key == "") continue;
                EXPECT_TRUE(keys.contains(key)) << name << "." << column << " names " << key;
            }
        }
    }
}

TEST(Content, HasTheSoundsThatTablesName) {
    std::set<std::string> sounds;
    for (const BundleText& sound : Sounds::Texts(SOURCE_DIR "/content")) sounds.insert(sound.name);
    const std::pair<const char*, const char*> uses[] = {
        {"r_stage", "sound_no"},       {"r_dungeon", "sound_no"}, {"r_expedition", "sound_no"},
        {"r_guild_raid", "lobby_bgm"}, {"r_guild_raid", "bgm"},   {"r_voice", "voice_id"}};
    for (const auto& [table, column] : uses)
        for (const Json& row : Sample()[table])
            EXPECT_TRUE(sounds.contains(row.at(column).dump()))
                << table << "." << column << " " << row.at(column);
}

TEST(Content, ChancesAddUpTo100) {
    std::map<std::string, double> sums;
    for (const Json& row : Sample()["r_gift_list"]) {
        sums["gifts of kind " + row.at("gift_type").dump()] += row.at("propability").get<double>();
        sums["gifts with buff, kind " + row.at("gift_type").dump()] +=
            row.at("buff_propability").get<double>();
    }
    for (const Json& row : Sample()["r_frog_shop"]) sums["frog shop"] += row.at("probability").get<double>();
    for (const Json& row : Sample()["r_offline_reward"]) sums["drops"] += row.at("percentage").get<double>();
    for (const Json& row : Sample()["r_shop_reward_rate"]) {
        sums["product " + row.at("shop_id").dump()] += row.at("rate").get<double>();
    }
    for (const Json& row : Sample()["r_gacha"]) {
        for (int rare = 1; rare <= 7; ++rare) {
            sums["summon " + row.at("gacha_id").dump()] +=
                row.at("rare" + std::to_string(rare) + "_appear").get<double>();
        }
    }
    for (const auto& [what, sum] : sums) EXPECT_NEAR(sum, 100, 0.001) << what;
}

TEST(Content, PaysBetterPlacesMore) {
    const auto expectFall = [](const char* table, const char* kind, std::vector<int> kinds,
                               const char* prize) {
        int before = std::numeric_limits<int>::max();
        for (const Json& row : Sample()[table]) {
            if (!std::ranges::count(kinds, row.at(kind).get<int>())) continue;
            EXPECT_LT(row.at(prize).get<int>(), before) << table << " " << row;
            before = row.at(prize);
        }
    };
    for (const char* reward : {"day_reward1_value", "season_reward1_value"})
        for (const int tier : {1, 2, 3}) expectFall("r_arena_reward", "tier", {tier}, reward);
    constexpr int memberPlaces = 1, guildPlaces = 2, memberPercents = 3;
    expectFall("r_guild_raid_reward", "reward_type", {guildPlaces}, "reward1_count");
    expectFall("r_guild_raid_reward", "reward_type", {memberPlaces, memberPercents}, "reward1_count");
}
