#include "core/model/FixedNumbers.h"
#include "core/model/ItemIds.h"
#include "core/model/RuleIds.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// Events: quests with rewards by mail, a store for event points, a game of cards.
namespace Server {

// ---- quests

/// The number of the player's day in the game, from 1. Each day unlocks five quests of the day event.
static int DaysHere(Account& account) {
    const DateTime first = NextDay(Time(account.SingleRow("p_account"), "create_datetime"));
    return int((NextDay(account.now) - first).Days()) + 1;
}

static bool IsUnlocked(Account& account, const Json& quest) {
    const int event = Int(quest, "event_id");
    if (event == GameEvent::Cards || Time(quest, "open_time") > account.now ||
        Time(quest, "close_time") <= account.now)
        return false;
    return event != GameEvent::Days ||
           (Int(quest, "event_quest_id") % 100 - 1) / dayEventQuests < DaysHere(account);
}

/// The player's progress in all quests that are open. Some begin anew every day or week.
static Json& Quests(Account& account) {
    Json& own = account["p_event"];
    for (const auto& [event, period, next] :
         {std::tuple(GameEvent::Points, "event_day", NextDay(account.now)),
          std::tuple(GameEvent::Guild, "event_week", NextWeek(account.now))}) {
        // The progress in an event that was dropped is out of reach: it is erased once the event is back.
        if (FindRow(account.content["r_event"], "event_id", event) && BeginIfDue(account, period, next))
            EraseRows(own, "event_id", event);
    }
    for (const Json& quest : account.content["r_event"]) {
        if (!IsUnlocked(account, quest) || FindRow(own, "event_quest_id", Int(quest, "event_quest_id")))
            continue;
        own.push_back({{"event_id", quest.at("event_id")},
                       {"event_quest_id", quest.at("event_quest_id")},
                       {"target_cnt", quest.at("target_cnt")},
                       {"cur_cnt", 0},
                       {"get_reward", 0},
                       {"close_time", quest.at("close_time")}});
    }
    return own;
}

static void SetCount(Json& quest, int count) {
    if (Int(quest, "get_reward") != 0) return;
    quest["cur_cnt"] = std::clamp(count, 0, Int(quest, "target_cnt"));
    quest["get_reward"] = quest["cur_cnt"] == quest["target_cnt"] ? 1 : 0;
}

/// The player's progress in all open quests of this name.
static std::vector<Json*> QuestsNamed(Account& account, std::string_view name) {
    const Json& all = account.content["r_event"];
    std::vector<Json*> named;
    for (Json& quest : Quests(account)) {
        const Json* rule = FindRow(all, "event_quest_id", Int(quest, "event_quest_id"));
        if (rule && Text(*rule, "event_quest_name_tk") == name) named.push_back(&quest);
    }
    return named;
}

void CountEvent(Account& account, std::string_view name, int count) {
    for (Json* quest : QuestsNamed(account, name)) SetCount(*quest, Int(*quest, "cur_cnt") + count);
}

void RaiseEventCount(Account& account, std::string_view name, const BigInteger& total) {
    for (Json* quest : QuestsNamed(account, name)) {
        const BigInteger target = Int(*quest, "target_cnt");
        if (total > Int(*quest, "cur_cnt")) SetCount(*quest, int(std::min(total, target)));
    }
}

static void GetEventData(Account& account, const Json&, Reply& reply) {
    CountEvent(account, "r_event_point_login", 1);
    reply.Add("p_event", account["p_event"]);
}

/// Books what only clients know, a gain or a total, for all quests of the same name.
static void EventCheck(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "event_quest_id"), count = Int(form, "count");
    if (const Json* rule = FindRow(account.content["r_event"], "event_quest_id", id)) { // none once dropped
        const std::string name = Text(*rule, "event_quest_name_tk");
        if (Int(form, "isadd") == 1)
            CountEvent(account, name, count);
        else
            RaiseEventCount(account, name, count);
    }
    reply.Add("rt_type", 1);
}

static void SendReward(Account& account, const Json& quest) {
    SendMail(account, {"MAIL_TITLE_EVENT"}, ItemsIn(quest, "reward#", "reward#_count", 5));
}

static int ClaimReward(Account& account, int id) {
    Json* quest = FindRow(Quests(account), "event_quest_id", id);
    if (!quest) return 0;
    if (Int(*quest, "get_reward") == 2) return -1;
    if (Int(*quest, "get_reward") == 0) return -2;
    (*quest)["get_reward"] = 2;
    SendReward(account, GetRow(account.content["r_event"], "event_quest_id", id));

    // The last quest of each day counts those before it.
    if (Int(*quest, "event_id") == GameEvent::Days && id % dayEventQuests != 0) {
        Json& day = GetRow(account["p_event"], "event_quest_id", (id / dayEventQuests + 1) * dayEventQuests);
        SetCount(day, Int(day, "cur_cnt") + 1);
    }
    return 1;
}

static void GetEventReward(Account& account, const Json& form, Reply& reply) {
    reply.Add("rt_type", ClaimReward(account, Int(form, "event_quest_id")));
    reply.Add("p_event", account["p_event"]);
}

// ---- the store

static Json& Bought(Account& account) {
    Json& bought = account["p_event_shop"];
    for (const Json& product : account.content["r_event_shop"])
        if (Int(product, "reset_type") == 1 &&
            BeginIfDue(account, "event_store_" + Text(product, "shop_id"), NextDay(account.now)))
            EraseRows(bought, "shop_id", Int(product, "shop_id"));
    return bought;
}

static void GetEventPointStore(Account& account, const Json&, Reply& reply) {
    reply.Add("p_event_shop", Bought(account));
}

static int Buy(Account& account, const Json& form) {
    Bought(account);
    const Json goods = RowsWith(account.content["r_event_shop"], "event_id", Int(form, "event_id"));
    const Json& product = GetRow(goods, "item_id", Int(form, "item_id"));
    Json& own = account.FindOrAddRow("p_event_shop", {{"shop_id", product.at("shop_id")},
                                                      {"event_id", product.at("event_id")},
                                                      {"item_id", product.at("item_id")},
                                                      {"buy_count", 0},
                                                      {"sold_out", 0}});
    const int count = Int(form, "buy_count"), total = Int(own, "buy_count") + count;
    const int limit = Int(product, "buy_limit");
    const BigInteger left = account.Item(Item::EventPoint) - BigInteger(Int(product, "price_amount")) * count;
    if (count < 1 || total > limit) return -2;
    if (left < 0) return -1;
    own["buy_count"] = total;
    own["sold_out"] = total == limit ? 1 : 0;
    account.SetItem(Item::EventPoint, left);
    SendMail(account, {"MAIL_TITLE_EVENT_STORE"},
             {{Int(product, "item_id"), Int(product, "item_amount") * count}});
    return 1;
}

static void BuyEventShop(Account& account, const Json& form, Reply& reply) {
    reply.Add("rt_type", Buy(account, form));
    reply.Add("p_item", account.ChangedItems());
    reply.Add("p_event_shop", RowsWith(account["p_event_shop"], "item_id", Int(form, "item_id")));
}

// ---- cards: two of each kind lie face down

static void Deal(Account& account) {
    std::vector<int> kinds;
    for (int i = 0; i < cardPairs * 2; ++i) kinds.push_back(i / 2 + 1);
    std::ranges::shuffle(kinds, RandomGenerator());
    Json& cards = account["p_event_card"] = Json::array();
    for (const int kind : kinds) {
        cards.push_back({{"event_id", GameEvent::Cards},
                         {"card_id", kind},
                         {"card_type", 1},
                         {"card_num", cards.size() + 1},
                         {"is_open", 0}});
    }
}

/// The player's state, with the card flips that today's kills have earned.
static Json& CardState(Account& account, int killsToday) {
    Json& state = account.FindOrAddRow(
        "p_event_card_data",
        {{"event_id", GameEvent::Cards}, {"select_count", 10}, {"today_count", 0}, {"step", 1}});
    if (account["p_event_card"].empty()) Deal(account);
    if (BeginIfDue(account, "event_cards", NextDay(account.now))) state["today_count"] = 0;
    const int earned = std::min(killsToday / 100, 20) - Int(state, "today_count");
    if (earned > 0) {
        Raise(state, "select_count", earned);
        Raise(state, "today_count", earned);
    }
    return state;
}

static void AddCards(Account& account, Reply& reply) {
    reply.Add("p_event_card", account["p_event_card"]);
    reply.Add("p_event_card_data", account["p_event_card_data"]);
}

static void GetEventDataCard(Account& account, const Json& form, Reply& reply) {
    const BigInteger kills = IsDayOver(account) ? 0 : Big(form, "today_monster_kill");
    CardState(account, int(std::min(kills, BigInteger(1'000'000))));
    reply.Add("p_event", Quests(account));
    AddCards(account, reply);
}

/// Pays for the n-th pair of a board, or the n-th board. `first` is the quest that pays for the first one.
static void SendCardReward(Account& account, int first, int n) {
    const Json& quests = account.content["r_event"];
    SendReward(account, GetRow(quests, "event_quest_id", first + n - 1));
}

static int TurnCard(Account& account, int number) {
    enum { Pair = 1, NoPair, FirstOfTwo, BoardCleared, AllCleared };
    Json& state = CardState(account, 0);
    Json& cards = account["p_event_card"];
    Json* card = FindRow(cards, "card_num", number);
    if (!card || Int(*card, "is_open") || Int(state, "select_count") < 1 || Int(state, "step") > cardBoards)
        return 0;
    Raise(state, "select_count", -1);
    Json* other = FindRow(cards, "is_open", 1);
    (*card)["is_open"] = 1;
    if (!other) return FirstOfTwo;
    const bool isPair = card->at("card_id") == other->at("card_id");
    (*card)["is_open"] = (*other)["is_open"] = isPair ? 2 : 0;
    if (!isPair) return NoPair;

    const int found = int(RowsWith(cards, "is_open", 2).size()) / 2, board = Int(state, "step");
    SendCardReward(account, EventQuest::FirstPair, found);
    if (found < cardPairs) return Pair;
    SendCardReward(account, EventQuest::FirstBoard, board);
    state["step"] = board + 1;
    if (board == cardBoards) return AllCleared;
    Deal(account);
    return BoardCleared;
}

static void EventCardSelect(Account& account, const Json& form, Reply& reply) {
    reply.Add("rt_type", TurnCard(account, Int(form, "select_num")));
    AddCards(account, reply);
}

static const Endpoints eventCalls = {
    {"api/Event/GetEventDataEX", GetEventData},
    {"api/Event/EventCheckEX", EventCheck},
    {"api/Event/GetEventRewardEX", GetEventReward},
    {"api/Event/GetEventPointStoreEX", GetEventPointStore},
    {"api/Event/BuyEventShopEX", BuyEventShop},
    {"api/Event/GetEventDataCardEX", GetEventDataCard},
    {"api/Event/Event_Card_SelectEX", EventCardSelect},
};

} // namespace Server
