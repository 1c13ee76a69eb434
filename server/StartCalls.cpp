#include "core/model/ModeRecords.h"
#include "core/model/PlayerGrowth.h"
#include "engine/AssetBundle.h"
#include "server/ChatRights.h"
#include "server/Formulas.h"
#include "server/Guild.h"
#include "server/NewPlayer.h"

#include <sstream>

// The calls of the start scene, up to the login.
namespace Server {

static void ClientServiceState(Account&, const Json&, Reply& reply) {
    reply.Add("b_client_service_state", {{"version", "1"}, {"state", 1}, {"url", ""}, {"cdn", ""}});
}

static void GetClientVersion(Account& account, const Json& form, Reply& reply) {
    for (const char* table :
         {"bl_client_version", "bl_LinkUrlNew", "bl_maintenance_text", "bl_server_state", "bl_assetbundle"}) {
        reply.Add(table, account.content[table]);
    }
    for (Json& version : reply.lists["bl_client_version"]) version["sqlite_ver"] = account.content.Version();
    for (Json& bundle : reply.lists["bl_assetbundle"])
        bundle["version_no"] = BundleCache::PackedVersion(Text(bundle, "assetbundle_name")).value_or(0);
    const bool isClosed = Int(account.content["bl_server_state"].at(0), "server1_active") < 1 ||
                          !MaintenanceSince(account, form, account.now).empty();
    reply.Add("isPass", {{"rt", isClosed ? 2 : 1}}); // 2: the game says that it is closed
}

static void UpdateInitData(Account& account, const Json&, Reply& reply) {
    reply.document = account.content.Document();
}

/// Adds the prices and strengths that the server works out for the levels that the player has reached.
static void AddValues(Account& account, Reply& reply) {
    const Content& content = account.content;
    const int level = Int(account.SingleRow("p_orvan"), "orvan_level");
    reply.Add("r_orvan_level_cost", OrvanLevelCost(content, level));
    reply.Add("r_orvan_stat", HeroStat(account));

    const Json& stage = account.SingleRow("p_stage");
    reply.Add("r_stage_hp",
              StageHp(content, Int(stage, "continent_id"), Int(stage, "chapter"), Int(stage, "cur_stage")));

    for (const Json& quest : content["r_quest"]) {
        const int id = Int(quest, "quest_id");
        const Json* own = FindRow(account["p_quest"], "quest_id", id);
        reply.Add("r_quest_cost", QuestCost(content, id, own ? Int(*own, "quest_level") : 0));
    }
    reply.Add("r_treasure_cost", Json::array());
    for (const Json& treasure : account["p_treasure"]) {
        reply.Add("r_treasure_cost",
                  TreasureCost(content, Int(treasure, "treasure_id"), Int(treasure, "level")));
    }
}

/// Lets units come home whose trip is over for the player: their kind may have been gone from the game.
static void EndLostTrips(Account& account) {
    Json trips = account["p_explore"];
    EraseRows(trips, "explore", Model::ExploreIdle);
    for (Json& unit : account["p_unit"]) {
        const bool isAway = FindRow(trips, "unit_id", Int(unit, "unit_id"));
        if (Int(unit, "is_join") == Model::UnitExploring && !isAway) unit["is_join"] = Model::UnitFree;
    }
}

/// Adapts to today's tables what depends on several of them, and updates the player's name in the guild.
static void BringUpToDate(Account& account) {
    EndLostTrips(account);
    for (Json& own : account["p_shop"]) // the product may have been unlimited or gone when it was due
        RefillProductIfDue(GetRow(account.content["r_shop"], "shop_id", Int(own, "shop_id")), own,
                           account.now);
    RenewMissions(account);
    if (Account* guild = GuildOf(account))
        MemberOf(*guild, account.uid)["player_name"] = account.SingleRow("p_account").at("nickname");
}

static void CheckPlayerLogin(Account& shared, const Json& form, Reply& reply) {
    const std::string signInId = Text(form, "account_id");
    if (signInId.empty()) return reply.Add("rt_type", -1);
    Account& account = shared.accounts.SignIn(signInId);
    const Content& content = account.content;
    GiveFirstRecords(account, account.Has("p_account") ? content.Beginner() : content.ChosenStart());
    account.FindOrAddSingleRow("sign_in") = {{"account_id", signInId},
                                             {"pw", Text(form, "pw")}}; // other devices are signed out
    account.SingleRow("p_account")["store_type"] = Text(form, "store_type", 0, 32);
    Json& device = account.FindOrAddSingleRow("device");
    if (const std::string last = device.value("login", ""); !last.empty())
        shared.accounts.SaveAnswer(last, "");
    account["raid_open_battle"].clear(); // the player has left it, and it stays paid
    device = {{"language", form.value("language", "en")},
              {"login", shared.accounts.loginId},
              {"login_time", account.now.Text()}};
    BringUpToDate(account);
    CountEvent(account, "r_event_point_login", 1);
    RenewArtifactStore(account);

    reply.Add("rt_type", 1);
    reply.Add("OFFLINE_TIME", TakeOfflineTime(account));
    reply.Add("serverTime", account.now.Text());
    reply.Add("rank", StageRank(account));
    reply.Add("chat_pass", ChatPass(account));
    reply.Add("p_account", OwnAccount(account));
    std::istringstream tables(
        "p_orvan p_item p_stage p_quest p_unit p_treasure p_gacha p_mileage p_mileage_reward "
        "p_info p_ancient_equip p_orvan_skill p_costume p_dungeon p_equip p_equip_remodeling "
        "p_equip_memorystone p_mission p_gift p_reset p_special_gift p_shop "
        "p_build_change_free p_build_effect p_builder p_mission_frog p_build_effect_value "
        "p_expedition p_buff p_attendance p_story p_stage_reward p_tutorial_mission "
        "p_chat_blacklist p_explore p_artifact p_event p_event_shop p_artifact_store");
    for (std::string table; tables >> table;) reply.Add(table, account[table]);
    AddGuild(account, reply);
    AddValues(account, reply);
    AddSeason(account, reply);
}

static const Endpoints startCalls = {
    {"api/ClientState/ClientServiceStateEX", ClientServiceState},
    {"api/Start/GetClientVersionEX", GetClientVersion},
    {"api/Start/UpdateInitDataEX", UpdateInitData},
    {"api/Start/CheckPlayerLoginEX", CheckPlayerLogin},
};

} // namespace Server
