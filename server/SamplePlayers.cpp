#include "server/SamplePlayers.h"

#include "core/model/PlayerGrowth.h"
#include "server/Formulas.h"
#include "server/Guild.h"
#include "server/NewPlayer.h"
#include "server/Seasons.h"

namespace Server {

/// Gives a sample the stats and the skills with which it fights duels. One with the stat of the anima rise
/// has learned that skill.
static void AddDuelStats(Account& player) {
    for (const Json& option : RowsWith(player.content["s_option"], "player_uid", player.uid)) {
        const BigInteger value = Scaled(Float(option, "value"), 2); // in millionths
        player["p_option"].push_back(
            {{"player_uid", player.uid}, {"option_id", option.at("option_id")}, {"value", value.Text()}});
    }
    for (const Json& skill : RowsWith(player.content["r_orvan_skill"], "skill_type", 1)) {
        if (FindRow(player["p_option"], "option_id", Int(skill, "skill_effect")))
            player.FindOrAddRow("p_orvan_skill", {{"skill_id", skill.at("skill_id")}, {"skill_level", 1}});
    }
}

static void GiveSampleRecords(Account& player, const Json& sample) {
    const Content& content = player.content;
    GiveFirstRecords(player, content.Beginner());

    const int level = Int(sample, "orvan_level"), chapter = Int(sample, "last_chapter_id");
    player.SingleRow("p_orvan")["orvan_level"] = level;
    constexpr int killsPerLevel = 30;
    player.SingleRow("p_info").update({{"last_chapter_id", chapter},
                                       {"stage", sample.at("stage")},
                                       {"monster_kill", level * killsPerLevel}});
    player.SingleRow("p_stage").update(
        {{"continent_id", chapter / 100}, {"chapter", chapter % 100}, {"cur_stage", sample.at("stage")}});

    const Json stat = OrvanStat(content, level);
    Json& account = player.SingleRow("p_account");
    for (const char* key : {"nickname", "gender", "player_level", "char_icon"}) account[key] = sample.at(key);
    account["player_exp"] =
        RowAtOrBelow(content["r_account_level"], "account_lv", Int(sample, "player_level")).at("account_exp");
    account["create_datetime"] = player.now.AddHours(-Int(sample, "player_level")).Text();
    account["attack_power"] = (Big(stat, "attack") + Big(stat, "hp")).Text();

    const Json& costume = RowAtOrBelow(content["r_costume"], "origin_id", Int(sample, "char_icon"));
    for (Json& worn : player["p_costume"]) worn["wear"] = 0;
    player.FindOrAddRow("p_costume",
                        {{"costume_id", costume.at("costume_id")}, {"costume_level", 1}})["wear"] = 1;

    AddDuelStats(player);
    player["p_unit"].clear();
    for (const char* unit : {"unit1", "unit2"}) {
        player.FindOrAddRow("p_unit", {{"unit_id", sample.at(unit)},
                                       {"enhance_lv", 1},
                                       {"link", 0},
                                       {"is_join", Model::UnitJoined},
                                       {"amount", 0}});
    }
}

static Account* GuildNamed(Account& shared, const Json& name) {
    for (Account* guild : AllGuilds(shared))
        if (guild->SingleRow("p_guild").at("guild_name") == name) return guild;
    return nullptr;
}

void Populate(Account& shared) {
    const Content& content = shared.content;
    Json newcomers = Json::array();
    for (const Json& sample : content["s_player"]) { // the strongest first
        Account& player = shared.accounts.Get(Int(sample, "player_uid"));
        if (player.Has("p_account")) continue;
        GiveSampleRecords(player, sample);
        shared["arena"].push_back({{"player_uid", player.uid}});
        newcomers.push_back(sample);
    }

    const DateTime now = shared.now;
    for (const Json& row : content["s_guild"]) {
        Account* guild = GuildNamed(shared, row.at("guild_name"));
        for (const Json& sample : newcomers) {
            if (sample.at("guild_name") != row.at("guild_name")) continue;
            if (!guild) guild = &FoundGuild(shared, row);
            Account& player = shared.accounts.Get(Int(sample, "player_uid"));
            shared.accounts.SetClock(Time(player.SingleRow("p_account"), "create_datetime"));
            if (HasRoom(*guild)) Join(*guild, player);
        }
        shared.accounts.SetClock(now);
    }
    EndDueSeasons(shared);
}

bool IsSample(Account& player) { return !player.Has("sign_in"); }

Json Profile(Account& player) {
    Json row = player.SingleRow("p_account");
    // Samples, which nobody plays, seem to have been there within the last day.
    if (IsSample(player)) row["connect_datetime"] = player.now.AddHours(-player.uid % 20).Text();
    return row;
}

Json WornCostume(Account& player) {
    const Json& costumes = player.content["r_costume"];
    const Json& worn = GetRow(player["p_costume"], "wear", 1);
    const int origin = Int(GetRow(costumes, "costume_id", Int(worn, "costume_id")), "origin_id");
    for (const Json& costume : costumes) {
        if (Int(costume, "origin_id") != origin) continue;
        if (Int(costume, "gender") != Int(player.SingleRow("p_account"), "gender")) continue;
        Json row = worn;
        row["costume_id"] = costume.at("costume_id");
        return row;
    }
    return worn;
}

} // namespace Server
