/*
 * Runs the rows against a test server, and compares what the end callback gets and which tables
 * change with what each row says. For each family, the test prepares an account, signs in and
 * takes a Snapshot. Check then repeats a row's request through Run, each time with another fault
 * and from the restored snapshot. Dry runs leave the server's account alone, so that only a row
 * that commits affects the next ones, and it is followed by a new snapshot.
 */
#include "AllCalls.h"
#include "core/model/ItemIds.h"
#include "core/state/ItemRules.h"
#include "server/Calls.h"

#include <nlohmann/json.hpp>

// Sends every request once for each way in which it can end. The rows are in the files named ...CallRows.cpp.

// ---- the player's state

/// Visits all records, lists and maps that requests change.
static void ForEachTable(auto visit) {
    // A table that isn't named here is neither restored nor compared, so a change to it would go
    // unnoticed.
    const auto visitAll = [&](auto&... tables) { (visit(tables), ...); };
    DataManager& data = Data();
    visitAll(data.p_account, data.p_orvan, data.item_list, data.p_stage, data.p_info, data.p_reset,
             data.p_stage_reward_list, data.p_chat_blacklist_list, data.p_unit_list, data.p_quest_list,
             data.p_treasure_list, data.p_gacha_list, data.p_mileage_list, data.gacha_unit_result_list,
             data.p_mileage_reward_list, data.p_ancient_equip_list, data.p_orvan_skill_list,
             data.p_costume_list, data.p_dungeon_list, data.p_equip_list, data.p_equip_remodeling_list,
             data.p_equip_memorystone, data.p_mission_list, data.p_mail_list, data.p_account_frogshop_list,
             data.p_mission_my_rank, data.b_frog_shop_rank, data.p_attendance, data.p_stage_ranking_list,
             data.p_stage_my_rank, data.p_gift, data.p_special_gift, data.p_shop_list,
             data.p_build_change_free, data.p_build_effect_list, data.p_build_effect_value_list,
             data.p_builder_list, data.p_mission_frog_list, data.p_expedition, data.p_buff, data.p_story_list,
             data.p_tutorial_mission_list, data.p_explore_list, data.p_artifact_list,
             data.p_artifact_store_list, data.p_event_list, data.p_event_shop_list, data.p_event_card_list,
             data.p_event_card_data_list, data.b_arena_season, data.p_arena_ranking_list,
             data.p_arena_account_list, data.p_arena_costume_list, data.p_arena_orvan,
             data.p_arena_option_list, data.p_arena_unit_list, data.p_arena_orvan_skill_list,
             data.p_arena_buff_list, data.p_arenaranking_raking_list, data.p_arenaranking_account_list,
             data.p_arena_record_list, data.p_arenarecord_account_list, data.GuildSystem, data.Guild,
             data.p_guild_member_list, data.p_guild_request_list, data.p_guild_treasure_list,
             data.p_guild_mission_list, data.p_guild_product_list, data.p_guild_costume_list,
             data.p_guild_raid_boss, data.p_guild_raid_attack_list, data.p_guild_raid_attack_all_list,
             data.b_guild_raid_data, data.guild_ranking_list, data.before_guild_ranking_list,
             data.user_guild_ranking_info, data.guild_raid_ranking_user_list, data.guild_raid_ranking_user,
             data.r_orvan_level_cost, data.r_quest_cost_list, data.r_treasure_cost_list, data.r_stage_hp,
             data.r_orvan_stat);
}

template <class T> static std::shared_ptr<T> Copy(const std::shared_ptr<T>& record) {
    return record ? std::make_shared<T>(*record) : nullptr;
}

// The list comes by value, but its records may still be shared with the source until each one is
// replaced.
template <class T> static Model::List<T> Copy(Model::List<T> list) {
    for (auto& record : list) record = Copy(record);
    return list;
}

template <class T> static OrderedMap<int, T> Copy(const OrderedMap<int, T>& map) {
    OrderedMap<int, T> copy;
    for (const auto& [id, record] : map) copy.Set(id, Copy(record));
    return copy;
}

/// A copy of the player's state, to compare with and to go back to.
class Snapshot {
public:
    Snapshot() {
        ForEachTable([this](auto& table) {
            // Each restore makes another copy of the saved table. Otherwise the live table would
            // share its records with the saved one, and an answer that changes a record in place
            // would spoil the snapshot.
            restorers_.push_back([&table, saved = Copy(table)] { table = Copy(saved); });
        });
        // Brings the live state to what later restores will produce, with 2001 on the clock,
        // before the texts are taken. Without this, Changed would name serverTime even if nothing
        // had happened.
        Restore();
        texts_ = Texts();
    }

    void Restore() const {
        for (const auto& restore : restorers_) restore();
        Data().serverTime->reset_time = DateTime(2001, 1, 1); // far from the server's
        DataUpdateManager::Ins().tmp_p_artifact = nullptr;
    }

    /// The names of the tables that have changed since the copy was made.
    std::string Changed() const {
        // A table without records has no text. Adding the names from before lets an emptied table
        // show up as a change to "", and before[table] does the same for one that has been filled
        // since. The std::map sorts the names, so rows have to list theirs in alphabetical order.
        Tables now = Texts(), before = texts_;
        for (const auto& [table, text] : before) now.try_emplace(table);
        std::string names;
        for (const auto& [table, text] : now)
            if (text != before[table]) names += (names.empty() ? "" : " ") + table;
        return names;
    }

private:
    using Tables = std::map<std::string, std::string>;

    template <class T> static std::string Name(const T&) { return std::string(T::TableName); }
    // Chosen over the template for items, so that a changed balance can be told from other changed
    // items.
    static std::string Name(const Model::p_item& item) {
        return item.item_id == Item::Gold ? "gold" : item.item_id == Item::Elixir ? "elixir" : "p_item";
    }

    static Tables Texts() {
        Data().p_info->play_time = 0; // changes by itself
        // Only the year is compared. The clock may run on within 2001, while a reply that sets the
        // server's time shows.
        Tables all = {{"serverTime", Data().serverTime->reset_time.Text("yyyy")}};
        const auto add = [&](const auto& record) {
            if (record) all[Name(*record)] += ToJson(*record).dump();
        };
        ForEachTable([&](const auto& table) {
            // Tells maps, lists and single records apart by what they can do. The test for Find
            // comes first, so that a map that also has size isn't taken for a list of records.
            if constexpr (requires { table.Find(0); })
                for (const auto& [id, record] : table) add(record);
            else if constexpr (requires { table.size(); })
                for (const auto& record : table) add(record);
            else
                add(table);
        });
        return all;
    }

    std::vector<std::function<void()>> restorers_;
    Tables texts_;
};

// ---- the tests of a row

struct AllCallsTest : CallTest, testing::WithParamInterface<const CallRows*> {
    static constexpr auto save = "api/Inventory/SaveItemEX";
    std::optional<Snapshot> before; // the state before the row

    struct Outcome {
        std::string result, changes;
        bool operator==(const Outcome&) const = default;
        friend void PrintTo(const Outcome& outcome, std::ostream* stream) {
            *stream << "result \"" << outcome.result << "\", changes \"" << outcome.changes << '"';
        }
    };

    /// The code in a text such as "0 none".
    static std::string Code(const std::string& text) { return text.substr(0, text.find(' ')); }

    // Only the leading number counts: "1 record" stays as it is, while "1234 none" becomes "uid".
    std::string Result() const {
        if (results.empty()) return "silence";
        if (results.size() > 1) return "more than once";
        return std::atoi(results[0].c_str()) > 1000 ? "uid" : results[0];
    }

    static bool LacksCode(const CallRow& row, const Server::Fault& fault) {
        return row.readsCode && (fault.missingTable == "rt_type" || fault.missingTable == "RT");
    }

    /// Checks that a repeating request has changed nothing and not called back, and lets the server answer
    /// it.
    void ExpectRepeated(const CallRow& row) {
        EXPECT_TRUE(row.repeats);
        EXPECT_EQ((Outcome{Result(), before->Changed()}), (Outcome{"silence", ""}));
        server->host->SetFault(row.endpoint, {.isDryRun = true});
    }

    /// Goes back to the state before the row. Returns the number of routines that run without any request.
    int Restore() {
        before->Restore();
        data.ServerTimeUpdate();      // replies restart this routine, so that it always runs
        data.updateTime = -1'000'000; // no sync in between
        Frames(1);
        // Cleared after the frame, so that a callback which still comes in that frame isn't
        // counted for the next run.
        results.clear();
        return Routines::Count();
    }

    /// Sends the request to a server with a fault, and waits until all is over. No flag may stay set, and
    /// clicks must not stay blocked. `next` replaces the fault after the first try.
    Outcome Run(const CallRow& row, const Server::Fault& fault, std::optional<Server::Fault> next = {}) {
        server->host->SetFault(row.endpoint, fault);
        const int idle = Restore();
        const int asked = RequestCount(row);
        row.start(calls, end);
        if (next) {
            // The server counts a request even if the fault loses it, so the first try can be
            // awaited here before the fault is replaced.
            Until([&] { return RequestCount(row) > asked; });
            server->host->SetFault(row.endpoint, *next);
        }
        constexpr int tries = 4; // of a request that isn't repeated until it is answered
        const auto isOver = [&] { return Routines::Count() <= idle; };
        // If 10 requests had come in before, this stops waiting at the 15th. A call that gives up
        // is over by then, so one that still runs must belong to a row with Repeats.
        Until([&] { return isOver() || RequestCount(row) > asked + tries; });
        if (!isOver()) ExpectRepeated(row);
        Until(isOver);

        EXPECT_FALSE(clicksBlocked);
        for (const bool flag : {calls.is_commu, calls.isQuestLevelupWeb, calls.isUnitWeb,
                                calls.isTreasureLevelupWeb, calls.isGacha, calls.isSkillLevelupWeb,
                                calls.isBuyCostumeWeb, calls.isCostumeEnhanceWeb, calls.isEquipLevelupWeb})
            EXPECT_FALSE(flag);
        return {Result(), before->Changed()};
    }

    static int RequestCount(const CallRow& row) { return server->host->ReceivedBy(row.endpoint).count; }

    // Holds back the check that precedes the request, and changes the login in the meantime. Once
    // the check is answered, the old call must end without sending its request, calling back or
    // changing a table.
    void ExpectDroppedByALogin(const CallRow& row) {
        static const std::string check = "api/Common/verifyNetworkStateEX";
        const int idle = Restore(), asked = RequestCount(row);
        server->host->SetFault(check, {.isHeld = true});
        row.start(calls, end);
        Until([] { return server->host->HeldAnswerCount() > 0; });
        data.EndLogin();
        server->NameLogin(data.p_account->player_uid);
        server->host->SetFault(check, {});
        Until([&] { return Routines::Count() <= idle; });
        EXPECT_EQ((Outcome{Result(), before->Changed()}), (Outcome{"silence", ""})) << "a login";
        EXPECT_EQ(RequestCount(row), asked) << "a login";
    }

    using Balances = std::map<int, BigInteger>;

    static Balances ItemsOf(const Server::Json& reply) {
        Balances items;
        for (const Server::Json& item : reply.value("p_item", Server::Json::array()))
            items[Server::Int(item, "item_id")] = Server::Big(item, "amount");
        return items;
    }

    /// Sends a different gain for each item, and holds back the reply. Returns the balances with these gains.
    Balances GainLate(Balances items) {
        std::vector<Model::ADD_MAIL_LIST_TABLE> lines;
        for (auto& [id, amount] : items) {
            // The gains are 100, 200 and so on in the order of the ids, so that a gain given to
            // the wrong item shows. The line carries the new total, while amount starts from the
            // balance in the row's own reply.
            const int gain = 100 * int(lines.size() + 1);
            lines.emplace_back(id, (data.GetMarkItemAmount(id) + gain).Text(), "",
                               CheckDBItem(id) ? gain : 0);
            amount += gain;
        }
        server->host->SetFault(save, {.isHeld = true});
        calls.SaveItem(lines, 0, {});
        Until([] { return server->host->HeldAnswerCount() == 1; });
        return items;
    }

    /// Makes the request while a gain of each of its items is under way, and lets the battle earn before it
    /// is sent. Its totals must include both.
    void ExpectInTurn(const CallRow& row, const Balances& whenAlone) {
        Server::Json stored;
        // Unlike the dry runs, SaveItem is really carried out, so the server's items are kept here
        // and put back at the end.
        Change([&](Server::Account& account) { stored = account["p_item"]; });
        const int idle = Restore();
        Balances expected = GainLate(whenAlone);
        row.start(calls, end);
        EXPECT_EQ(PendingHttpRequests(), 1) << "it doesn't wait for its turn";
        // These gains come after the row's call but before its request is sent, so totals taken
        // too early would miss them. If the row alone leaves 900 gold and gold has the lowest id,
        // 900 + 100 + 5000 = 6000 is expected.
        data.AddGold(5000, false);
        data.AddElixir(7000, false);
        if (expected.contains(Item::Gold)) expected[Item::Gold] += 5000;
        if (expected.contains(Item::Elixir)) expected[Item::Elixir] += 7000;

        server->host->SetFault(save, {});
        server->host->SetFault(row.endpoint, {.isDryRun = true});
        Until([&] { return Routines::Count() <= idle; });
        if (!row.refills) {
            EXPECT_EQ(ItemsOf(server->host->ReceivedBy(row.endpoint).reply), expected) << "on the server";
            for (const auto& [id, amount] : expected) EXPECT_EQ(data.GetMarkItemAmount(id), amount) << id;
        }
        Change([&](Server::Account& account) { account["p_item"] = stored; });
    }

    void Check(const CallRow& row) {
        const Outcome done = {row.success, row.changes};
        // An empty optional, as AlsoIfRefused leaves it, stands for the tables of a success,
        // whereas the default "" stands for none.
        const Outcome refused = {row.refused, row.refusalChanges.value_or(row.changes)};
        // A repeating row ends with a success even here, because ExpectRepeated lets the server
        // answer in the end.
        const Outcome unread = {row.lost, row.lostChanges}, lost = row.repeats ? done : unread;
        const Outcome doubtful = {row.doubt.empty() ? row.lost : row.doubt, row.lostChanges};
        EXPECT_EQ(Run(row, {.isRequestLost = true}), lost) << "a broken connection";
        EXPECT_EQ(Run(row, {.garbage = true}), lost) << "garbage";
        EXPECT_EQ(Run(row, {.refusal = -7, .keepsRows = true, .isDryRun = true}), refused) << "a refusal";
        EXPECT_EQ(Run(row, {.isDryRun = true}), done) << "a success";
        // A single loss must not show in the outcome, even for a row without Repeats, as the
        // request is tried again before the call gives up.
        EXPECT_EQ(Run(row, {.isReplyLost = true, .isDryRun = true}), done)
            << "carried out, but the reply gets lost";
        EXPECT_EQ(Run(row, {.isRequestLost = true}, {{.isDryRun = true}}), done)
            << "lost once on the way there";
        ExpectDroppedByALogin(row);

        // A missing table leaves its records as they are; or else the reply is unreadable.
        const Server::Json reply = server->host->ReceivedBy(row.endpoint).reply;
        // The reply is that of the last successful dry run, since the call dropped by the login
        // never reached this endpoint. Each of its tables is now left out once.
        for (const auto& [table, rows] : reply.items()) {
            const Server::Fault fault = {.missingTable = table, .isDryRun = true};
            const Outcome outcome = Run(row, fault);
            // With the code of a success, the rest of the reply may be applied, but not the
            // missing table. The spaces make whole names match, so that " p_unit " isn't found in
            // " p_unit_list ".
            if (LacksCode(row, fault) || Code(outcome.result) != Code(row.success))
                EXPECT_THAT(outcome, testing::AnyOf(lost, doubtful)) << "without " << table;
            else
                EXPECT_THAT(" " + outcome.changes + " ", testing::Not(testing::HasSubstr(" " + table + " ")));
        }
        if (!row.changes.empty() && row.takesTurn) ExpectInTurn(row, ItemsOf(reply));
    }
};

TEST_P(AllCallsTest, EndAsTheyShould) {
    Change(GetParam()->prepare);
    SignIn(data.p_account->account_id);
    // Gains of which the server doesn't know yet must outlast every reply that doesn't set these balances.
    data.AddGold(1'000'000, false);
    data.AddElixir(1'000'000, false);
    // Taken after the gains, so that each restore brings them back.
    before.emplace();

    for (const CallRow& row : GetParam()->rows) {
        SCOPED_TRACE(row.endpoint);
        Pass(row.wait);
        Check(row);
        if (!row.commits) continue;
        // Without a fault this is no dry run, so the server keeps the result. The code is read
        // from results, as Result would give "uid" instead of the number. The new snapshot then
        // makes the committed state the start for the next rows.
        Run(row, {});
        committedCode = std::atoi(results.at(0).c_str());
        before.emplace();
    }
}

// GoogleTest asks for these values during its initialisation, when the static CallRows have
// already added themselves to the list.
INSTANTIATE_TEST_SUITE_P(, AllCallsTest, testing::ValuesIn(CallRows::All()),
                         [](const auto& family) { return family.param->name; });

// Works in one direction: an endpoint without a row fails, but a row whose endpoint the server
// doesn't have goes unnoticed here.
TEST(AllCalls, NoEndpointLacksItsRow) {
    std::set<std::string> walked = {"api/Common/verifyNetworkStateEX", // no operation sends these
                                    "api/Common/GetAnswerEX",          "api/ClientState/ClientServiceStateEX",
                                    "api/Start/GetClientVersionEX",    "api/Start/UpdateInitDataEX",
                                    "api/Start/CheckPlayerLoginEX"};
    for (const CallRows* family : CallRows::All())
        for (const CallRow& row : family->rows) walked.insert(row.endpoint);
    for (const auto& [endpoint, handler] : Server::Endpoints::All())
        EXPECT_TRUE(walked.contains(endpoint)) << endpoint;
}
