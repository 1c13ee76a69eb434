#pragma once

#include "core/Json.h"
#include "core/OrderedMap.h"
#include "core/state/DataManager.h"
#include "engine/Clock.h"

#include <algorithm>
#include <functional>
#include <vector>

/// All the gold and elixir that have come in on this device, less what went out, up to some moment.
struct Earnings {
    BigInteger gold;
    BigInteger elixir;
    static Earnings Now();
};

/// Whether the reference tables have a row for this record, without which the game can't use it. A newer
/// server may send records of unknown kinds: they are left out of replies.
template <class Record> bool IsKnown(const Record&) { return true; }
bool IsKnown(const Model::p_treasure& jewel);
bool IsKnown(const Model::p_ancient_equip& equip);
bool IsKnown(const Model::p_artifact& artifact);
bool IsKnown(const Model::p_artifact_store& offer);
bool IsKnown(const Model::p_tutorial_mission& mission);
bool IsKnown(const Model::p_guild_treasure& treasure);
bool IsKnown(const Model::p_guild_mission& mission);
bool IsKnown(const Model::p_guild_product& job);

/// The answer to a request, and what it changes in the player's state. Each operation reads its table at
/// once, but only stores the change; Commit makes all changes together. So a reply with an unreadable table
/// changes nothing. A table that the reply lacks is left as it is in the player's state.
class Reply {
public:
    /// `codeKey` is the key of the result code. Without one, any answer is a success.
    explicit Reply(const Document& document, const char* codeKey = nullptr)
        : document(document)
        , code_(codeKey ? document.First<int>(codeKey) : 1) {}

    const Document& document;
    /// The result code; 1 is success.
    int Code() const { return code_; }
    /// Sets the result code, for replies that show the result only by their tables.
    void SetCode(int code) { code_ = code; }

    /// The records of a table, without those of unknown kinds.
    template <class T> Model::List<T> Rows(std::string_view table = T::TableName) const {
        Model::List<T> rows = document.Rows<T>(table);
        std::erase_if(rows, [](const auto& row) { return !IsKnown(*row); });
        return rows;
    }

    /// Replaces the record with the last row of its table.
    template <class T> void Replace(std::shared_ptr<T>& record, std::string_view table = T::TableName) {
        if (auto row = document.Single<T>(table)) OnCommit([&record, row] { record = row; });
    }
    /// Replaces the record with the first row of its table, for the few tables where that one counts.
    template <class T> void ReplaceByFirst(std::shared_ptr<T>& record) {
        if (auto row = document.FirstRow<T>()) OnCommit([&record, row] { record = row; });
    }
    /// Replaces the number with the first one in a list.
    void Replace(int& number, std::string_view list) {
        if (document.Has(list)) OnCommit([&number, value = document.First<int>(list)] { number = value; });
    }
    /// Copies the last row of the table into the record, so that screens that hold it see the change.
    template <class T> void Merge(std::shared_ptr<T>& record) {
        auto row = document.Single<T>();
        if (!row) return;
        OnCommit([&record, row] {
            if (record)
                *record = *row;
            else
                record = row;
        });
    }
    /// Copies rows into the records with the same key, so that screens that hold them see the change. New
    /// rows are added at the end.
    template <class T, class Key> void Merge(Model::List<T>& list, Key T::* key) {
        OnCommit([&list, key, rows = Rows<T>()] {
            for (const auto& row : rows) {
                const auto isIt = [&](const auto& old) { return *old.*key == *row.*key; };
                const auto old = std::ranges::find_if(list, isIt);
                if (old == list.end())
                    list.push_back(row);
                else
                    **old = *row;
            }
        });
    }
    /// Replaces the whole list.
    template <class T> void Replace(Model::List<T>& list, std::string_view table = T::TableName) {
        if (!document.Has(table)) return;
        OnCommit([&list, rows = Rows<T>(table)] { list = rows; });
    }
    /// Adds the reply's rows at the end, in place of records with the same keys.
    template <class T, class... Key> void ReplaceRows(Model::List<T>& list, Key T::*... keys) {
        ReplaceRows(list, [=](const T& old, const T& row) { return ((old.*keys == row.*keys) && ...); });
    }
    /// Adds the reply's rows at the end, in place of records for which `replaces(record, row)` is true.
    template <class T, std::predicate<const T&, const T&> Test>
    void ReplaceRows(Model::List<T>& list, Test replaces) {
        OnCommit([&list, replaces, rows = Rows<T>()] {
            for (const auto& row : rows) {
                std::erase_if(list, [&](const auto& old) { return replaces(*old, *row); });
                list.push_back(row);
            }
        });
    }
    /// Adds the reply's rows at the end.
    template <class T> void Append(Model::List<T>& list) {
        OnCommit([&list, rows = Rows<T>()] { list.insert(list.end(), rows.begin(), rows.end()); });
    }
    /// Copies rows into the records with the same key, so that screens that hold them see the change. New
    /// rows are added.
    template <class T> void Merge(OrderedMap<int, T>& map, int T::* key) {
        OnCommit([&map, key, rows = Rows<T>()] {
            for (const auto& row : rows) Put(map, row, *row.*key);
        });
    }
    /// Copies rows into the records of a map. `key` names a column that the record type lacks.
    template <class T> void Merge(OrderedMap<int, T>& map, const char* key) {
        const RowList rows = document.Table(T::TableName);
        for (const Row row : rows)
            OnCommit([&map, id = row.Get<int>(key), record = row.Make<T>()] { Put(map, record, id); });
    }

    // Each of these copies a table of what the player has into the player's state.
    void ItemSetting();  ///< posts an event for each row of gold, elixir and diamonds
    void StageSetting(); ///< throws for a stage that the game doesn't have
    void QuestSetting();
    void UnitSetting();
    void TreasureSetting(); ///< puts a treasure that the player didn't have into tmp_p_treasure too
    void ArtifactSetting(); ///< puts the last one into tmp_p_artifact too, or none
    void OrvanSkillSettingSetting();
    void CostumeSetting();
    /// Replaces the player's info, if there is a row. Its play time, kills and furthest stage are those of
    /// the last sync, so this device's stay where they are higher.
    void InfoSetting(std::shared_ptr<Model::p_info> row);
    /// Replaces the player's guild, its members, join requests, treasures and missions, and the rules for all
    /// guilds. Throws when one of the eight tables is missing.
    void GuildDataSet();
    /// The guild members in the reply, each with its account from the table `accounts`.
    Model::List<Model::p_guild_member> GuildMembers(std::string_view accounts = "p_account") const;
    /// Other players' accounts, without the id and password with which they sign in.
    Model::List<Model::p_account> OtherAccounts(std::string_view table = "p_account") const;
    /// Sets the game's clock to the server's time, if the reply has it.
    void ServerTime();
    /// Throws when a unit is exploring that the player doesn't have.
    void NeedExplorers() const;
    /// Throws for a builder without a job.
    void NeedJobs() const;

    /// Stores any other change. Commit makes all changes in the order in which they were stored.
    void OnCommit(std::function<void()> change) { changes_.push_back(std::move(change)); }
    void Commit() {
        for (const auto& change : changes_) change();
    }

    /// When the request was sent, by Clock::RealTime.
    double sentAt = Clock::RealTime();
    /// What had been earned when the request was sent. The balances in the reply lack what has come in since.
    Earnings earnedWhenSent = Earnings::Now();

private:
    template <class T> static void Put(OrderedMap<int, T>& map, const std::shared_ptr<T>& row, int key) {
        if (const auto old = map.Find(key))
            *old = *row;
        else
            map.Set(key, row);
    }

    int code_;
    std::vector<std::function<void()>> changes_;
};
