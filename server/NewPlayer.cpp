#include "server/NewPlayer.h"

#include "server/Formulas.h"
#include "server/Guild.h"

namespace Server {

static Json FirstAccount(const Account& account) {
    const std::string id = "ORVAN" + std::to_string(account.uid), now = account.now.Text();
    return {{"player_id", id},          {"nickname", id}, // until the player picks one
            {"player_level", 1},        {"player_exp", 0},
            {"guild_name", ""},         {"gender", 0},
            {"attack_power", "0"},      {"create_datetime", now},
            {"connect_datetime", now},  {"intro", ""},
            {"char_icon", 1000011},     {"open_profile_info", 1},
            {"open_profile_battle", 1}, {"open_profile_contents", 1},
            {"store_type", ""}};
}

static Json FirstMission(const Json& mission) {
    Json row = {{"mission_id", mission.at("mission_id")}};
    row.update(mission);
    row["mission_uid"] = mission.at("mission_id"); // one of each kind
    row["current_count"] = "0";
    row["get_reward"] = 0;
    row["get_date"] = DateTime().Text();
    return row;
}

/// Makes the player a member since yesterday of the guild with this name, if it has room.
static void JoinGuild(Account& account, const std::string& guildName) {
    for (Account* guild : AllGuilds(account)) {
        if (guild->SingleRow("p_guild").at("guild_name") != guildName || !HasRoom(*guild)) continue;
        Join(*guild, account);
        MemberOf(*guild, account.uid)["join_time"] = account.now.AddDays(-1).Text();
    }
}

/// Gives the player what is in start.csv: name, level, tutorial and guild.
static void GiveTraits(Account& account, const Json& traits) {
    Json& row = account.SingleRow("p_account");
    if (const std::string name = Text(traits, "nickname"); !name.empty()) {
        std::string own = name;
        for (int i = 2; IsNameTaken(account, own); ++i) own = name + std::to_string(i);
        row["nickname"] = own;
    }
    if (const int level = Int(traits, "player_level"); level > 1) {
        row["player_level"] = level;
        row["player_exp"] =
            RowAtOrBelow(account.content["r_account_level"], "account_lv", level).at("account_exp");
    }
    if (Int(traits, "tutorial_done"))
        for (Json& mission : account["p_tutorial_mission"])
            mission["complete"] = 2; // 2: its reward was taken
    if (const std::string guild = Text(traits, "guild_name"); !guild.empty()) JoinGuild(account, guild);
}

/// Adds the missions and stories that the player lacks, and opens the stories of cleared chapters.
static void AddNewRows(Account& account) {
    const int reached = Int(account.SingleRow("p_info"), "last_chapter_id");
    for (const Json& story : account.content["r_story"]) {
        Json& own = account.FindOrAddRow("p_story", {{"story_id", story.at("story_id")}, {"reward_type", 0}});
        if (Int(own, "reward_type") == 0 && Int(story, "need_stage_id") < reached) own["reward_type"] = 1;
    }
    for (const Json& mission : account.content["r_mission"])
        if (Int(mission, "mission_level") == 1) account.FindOrAddRow("p_mission", FirstMission(mission));
    for (const Json& lesson : account.content["r_tutorial_mission"]) {
        account.FindOrAddRow(
            "p_tutorial_mission",
            {{"tutorial_mission_id", lesson.at("tutorial_mission_id")}, {"cur_count", 0}, {"complete", 0}});
    }
}

void GiveFirstRecords(Account& account, const Start& start) {
    const Content& content = account.content;
    const auto give = [&](const std::string& table, const Json& rows) {
        if (account.Has(table)) return;
        for (Json row : rows) {
            row["player_uid"] = account.uid;
            account[table].push_back(std::move(row));
        }
    };
    const auto giveOne = [&](const char* table, const Json& row) { give(table, Json::array({row})); };

    const bool isNew = !account.Has("p_account");
    giveOne("p_account", FirstAccount(account));
    if (!account.Has("p_item")) {
        for (const Json& item : start.tables.at("p_item"))
            account.SetItem(Int(item, "item_id"), Big(item, "amount"));
    }
    for (const auto& [table, rows] : start.tables) give(table, rows);

    AddNewRows(account);
    giveOne("p_reset", {{"reset_time", NextDay(account.now).Text()}});
    giveOne("p_equip_memorystone", {{"max_time", account.now.Text()}});
    giveOne("p_special_gift", NewSpecialGift(content, account.now));
    giveOne("p_expedition", {{"expedition_id", content["r_expedition"].at(0).at("expedition_id")}});
    if (!isNew) return;
    GiveTraits(account, start.traits);
    SendAttendanceReward(account);
}

} // namespace Server
