#include "core/model/ItemIds.h"
#include "server/Calls.h"
#include "server/Formulas.h"
#include "server/SamplePlayers.h"
#include "server/Seasons.h"

// The frog's shop: draws, a store, and a weekly ranking by draws.
namespace Server {

// ---- the ranking

/// The week's draws of everybody, the most first.
static Json& Draws(Account& account) {
    EndDueSeasons(account);
    return account.accounts.Get(0)["frog_draws"];
}

static void CountDraws(Account& account, int count) {
    Json& draws = Draws(account);
    if (!FindRow(draws, "player_uid", account.uid))
        draws.push_back({{"player_uid", account.uid}, {"current_count", 0}});
    Json& own = GetRow(draws, "player_uid", account.uid);
    Raise(own, "current_count", count);
    std::ranges::stable_sort(draws.get_ref<Json::array_t&>(), std::greater(),
                             [](const Json& row) { return Int(row, "current_count"); });
}

static void LoadFrogShopMission(Account& account, const Json&, Reply& reply) {
    const DateTime end = NextWeek(account.now);
    reply.Add("b_frog_shop_rank", {{"season", SeasonNumber(account.now)},
                                   {"mission_id", 1},
                                   {"open_time", end.AddDays(-7).Text()},
                                   {"close_time", end.Text()},
                                   {"mission_name_tk", "r_frog_shop_mission_draws"}});
    reply.Add("p_account_frogshop", Json::array());
    Json own = {{"my_ranking_count", 0}, {"total_ranking_count", 0}, {"my_mission_count", 0}};
    int rank = 0;
    for (const Json& row : Draws(account)) {
        Json player = Profile(account.accounts.Get(Int(row, "player_uid")));
        player["rank"] = ++rank;
        player["current_count"] = row.at("current_count");
        reply.Add("p_account_frogshop", player);
        if (Int(row, "player_uid") != account.uid) continue;
        own["my_ranking_count"] = rank;
        own["my_mission_count"] = row.at("current_count");
    }
    own["total_ranking_count"] = rank;
    reply.Add("p_mission_my_rank", own);
}

// ---- draws and the store

static void GachaFrogShop(Account& account, const Json& form, Reply& reply) {
    const int coins = Int(form, "count");
    Json& info = account.SingleRow("p_info");
    const bool isFree =
        coins == 0 && Int(info, "frog_shop_ad") > 0 && Time(info, "frog_ad_time") <= account.now;
    const bool isPaid = coins > 0 && account.Item(Item::FrogCoin) >= coins;
    reply.Add("RT", isFree || isPaid ? 1 : 0);
    reply.Add("serverTime", account.now.Text());
    if (!isFree && !isPaid) return;

    if (isFree) {
        Raise(info, "frog_shop_ad", -1);
        info["frog_ad_time"] = account.now.AddMinutes(30).Text();
    }
    reply.Add("p_item", account.SetItem(Item::FrogCoin, account.Item(Item::FrogCoin) - coins));
    BookRewards(account, form.at("reward_list"), reply);
    reply.Add("p_info", info);
    CountDraws(account, std::max(coins, 1));
}

static void BuyFrogShopStore(Account& account, const Json& form, Reply& reply) {
    const Json& product = GetRow(account.content["r_shop"], "shop_id", Int(form, "shop_id"));
    const int item = Int(product, "price_type");
    const BigInteger left = account.Item(item) - Int(product, "price_amount");
    reply.Add("RT", left < 0 ? 0 : 1);
    if (left < 0) return;
    reply.Add("p_item", account.SetItem(item, left));
    BookRewards(account, form.at("reward_list"), reply);
}

static const Endpoints frogShopCalls = {
    {"api/FrogShop/LoadFrogShopMissionEX", LoadFrogShopMission},
    {"api/FrogShop/GachaFrogShopEX", GachaFrogShop},
    {"api/FrogShop/BuyFrogShopStoreEX", BuyFrogShopStore},
};

} // namespace Server
