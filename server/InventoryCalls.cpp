#include "server/Calls.h"
#include "server/Values.h"

// The inventory, the player's strength, and what a new day brings.
namespace Server {

static void SaveItem(Account& account, const Json& form, Reply& reply) {
    reply.Send("p_item", Json::array());
    TakeRewards(account, form.at("item_list"), reply);
}

static void UseInventoryItem(Account& account, const Json& form, Reply& reply) {
    const int item = Int(form, "item_id");
    const Json& box = GetRow(account.content["r_item"], "item_id", item);
    const BigInteger left = Big(form, "item_amount");
    if (box.at("box_reward_id") != form.at("reward_id") || left >= account.Item(item))
        return reply.Send("rt_type", 0);

    reply.Send("rt_type", 1);
    reply.Send("p_item", account.SetItem(item, left));
    reply.Send("p_item", account.SetItem(Int(form, "reward_id"), Big(form, "reward_amount")));
}

bool GiveBuff(Account& account, int item) {
    static const std::map<int, const char*> timed = {
        {710308, "attack_up"},          {710309, "speed_up"},       {710310, "get_gold"},
        {710322, "summon_dia_ad_buff"}, {710323, "epi_qz_ad_buff"}, {710324, "explore_buff"}};
    static const std::map<int, const char*> endless = {
        {710311, "attack_up_unlimit"}, {710312, "speed_up_unlimit"}, {710313, "get_gold_unlimit"}};
    Json& buffs = account.One("p_buff");
    if (const auto buff = timed.find(item); buff != timed.end()) {
        const auto end = DateTime::Parse(Text(buffs, buff->second)).value();
        buffs[buff->second] = std::max(end, account.now).AddDays(1).Text();
        return true;
    }
    const auto buff = endless.find(item);
    if (buff != endless.end()) buffs[buff->second] = 1;
    return buff != endless.end();
}

static void UseBuffBox(Account& account, const Json& form, Reply& reply) {
    constexpr int box = 710230;
    const BigInteger left = Big(form, "item_amount");
    const int used = int(account.Item(box) - left);
    reply.Send("rt_type", int(used > 0));
    for (int i = 0; i < used; ++i)
        for (const int buff : {710308, 710309, 710310}) GiveBuff(account, buff);
    reply.Send("p_item", account.SetItem(box, left));
    reply.Send("p_buff", account["p_buff"]);
    reply.Send("serverTime", account.now.Text());
}

/// Other players see the strength, and fight against it in the arena.
static void SaveOptionInfo(Account& account, const Json& form, Reply& reply) {
    account.One("p_account")["attack_power"] = Big(form, "attack_power").Text();
    Json& options = account["p_option"] = form.at("p_option");
    for (Json& option : options) option["player_uid"] = account.uid;
    reply.Send("rt_type", 1);
}

/// Whether a product can be bought again, as some can every day, week or month.
static bool IsRefilled(int resetType, DateTime bought, DateTime now) {
    return (resetType == 1 && NextDay(bought) <= now) || (resetType == 2 && NextWeek(bought) <= now) ||
           (resetType == 3 && NextMonth(bought) <= now);
}

/// Some can be bought again, and some pay out every day for a while.
static void UpdatePurchases(Account& account) {
    for (Json& own : account["p_shop"]) {
        const Json& product = GetRow(account.content["r_shop"], "shop_id", Int(own, "shop_id"));
        if (Int(own, "shelf_life") > 0) {
            own["shelf_life"] = std::max(0, Int(own, "shelf_life") - 24 * 60);
            SendMail(account, "Today's part of your package",
                     {{Int(product, "daily_item_id"), Int(product, "daily_item_amount")}});
        }
        const auto bought = DateTime::Parse(Text(own, "buyTime")).value();
        if (IsRefilled(Int(product, "reset_type"), bought, account.now))
            own["remaining"] = product.at("buy_limit");
    }
}

static void StartDay(Account& account) {
    // Tickets of the golem dungeon, the expedition, the arena and the guild raid.
    for (const int ticket : {710108, 710109, 710110, 710317}) {
        const Json& first = GetRow(account.content.Start().at("p_item"), "item_id", ticket);
        account.SetItem(ticket, std::max(account.Item(ticket), Big(first, "amount")));
    }
    const Json& firstInfo = account.content.Start().at("p_info").at(0);
    for (const char* daily : {"my_report_count", "guild_raid_ticket", "frog_shop_ad"}) {
        account.One("p_info")[daily] = firstInfo.at(daily);
    }
    account.One("p_gift")["amount"] = 0;
    for (Json& changes : account["p_build_change_free"]) changes["material"] = changes["effect"] = 0;
    for (Json& mission : account["p_mission"]) {
        if (Int(mission, "mission_type") != 1) continue;
        mission["current_count"] = "0";
        mission["get_reward"] = 0;
    }
    UpdatePurchases(account);
    for (Json& draws : account["p_gacha"]) draws["buy_count"] = 0;
    OpenArtifactStore(account);
    Json& attendance = account.One("p_attendance");
    attendance["attendance_day"] =
        Int(attendance, "attendance_day") % int(account.content["r_attendance"].size()) + 1;
    attendance["isNew"] = 1;
    SendAttendanceReward(account);
    account.One("p_reset")["reset_time"] = NextDay(account.now).Text();
}

static void UserDayReset(Account& account, const Json&, Reply& reply) {
    const auto due = DateTime::Parse(Text(account.One("p_reset"), "reset_time"));
    if (due <= account.now) StartDay(account);
    for (const char* table :
         {"p_item", "p_info", "p_gift", "p_reset", "p_shop", "p_build_change_free", "p_attendance"})
        reply.Send(table, account[table]);
}

static const Endpoints endpoints = {
    {"api/Inventory/SaveItemEX", SaveItem},     {"api/Inventory/UseInventoryItemEX", UseInventoryItem},
    {"api/Inventory/UseBuffBoxEX", UseBuffBox}, {"api/Common/SaveOptionInfoEX", SaveOptionInfo},
    {"api/User/UserDayResetEX", UserDayReset},
};

} // namespace Server
