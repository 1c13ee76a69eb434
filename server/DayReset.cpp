#include "core/model/ItemIds.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// What a new day brings.
namespace Server {

/// Refills the tickets of the golem dungeon, the expedition, the arena and the guild raid to what a new
/// player begins with. More than that stays.
static void RefillTickets(Account& account) {
    for (const int ticket :
         {Item::DungeonTicket, Item::ExpeditionTicket, Item::ArenaTicket, Item::RaidTicket}) {
        const Json& first = GetRow(account.content.Beginner().tables.at("p_item"), "item_id", ticket);
        account.SetItem(ticket, std::max(account.Item(ticket), Big(first, "amount")));
    }
}

/// Restarts the counts of what is limited each day.
static void RestartCounters(Account& account) {
    const Json& first = account.content.Beginner().tables.at("p_info").at(0);
    for (const char* daily : {"my_report_count", "guild_raid_ticket", "frog_shop_ad"})
        account.SingleRow("p_info")[daily] = first.at(daily);
    account.SingleRow("p_gift")["amount"] = 0;
    for (Json& draws : account["p_gacha"]) draws["buy_count"] = 0; // by which the price in elixir grows
    for (Json& changes : account["p_build_change_free"]) changes["material"] = changes["effect"] = 0;
    RestartDailyMissionsIfDue(account);
}

static void UpdatePurchases(Account& account) {
    for (Json& own : account["p_shop"]) {
        const Json& product = GetRow(account.content["r_shop"], "shop_id", Int(own, "shop_id"));
        if (Int(own, "shelf_life") > 0) { // a package that pays out every day
            own["shelf_life"] = std::max(0, Int(own, "shelf_life") - 24 * 60);
            SendMail(account, {"MAIL_TITLE_PACKAGE"},
                     {{Int(product, "daily_item_id"), Int(product, "daily_item_amount")}}, paidMailDays);
        }
        RefillProductIfDue(product, own, account.now);
    }
}

static void Attend(Account& account) {
    Json& attendance = account.SingleRow("p_attendance");
    const int days = int(account.content["r_attendance"].size());
    attendance["attendance_day"] = Int(attendance, "attendance_day") % days + 1;
    attendance["isNew"] = 1;
    SendAttendanceReward(account);
}

static void UserDayReset(Account& account, const Json&, Reply& reply) {
    if (IsDayOver(account)) { // once a day, however often this is asked for
        RefillTickets(account);
        RestartCounters(account);
        UpdatePurchases(account);
        Attend(account);
        RenewArtifactStore(account);
        CountEvent(account, "r_event_point_login", 1); // which also opens the quests of the new day
        account.SingleRow("p_reset")["reset_time"] = NextDay(account.now).Text();
    }
    for (const char* table : {"p_item", "p_info", "p_gift", "p_reset", "p_shop", "p_build_change_free",
                              "p_attendance", "p_gacha", "p_artifact_store"})
        reply.Add(table, account[table]);
}

static const Endpoints dayResetCalls = {{"api/User/UserDayResetEX", UserDayReset}};

} // namespace Server
