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

/// Whether the reference tables have a row's kind. A newer server may know others. What the game can't do
/// without their reference row is left out of replies.
template <class Record> bool IsKnown(const Record&) { return true; }
bool IsKnown(const Model::p_treasure& jewel);
bool IsKnown(const Model::p_ancient_equip& equip);
bool IsKnown(const Model::p_artifact& artifact);
bool IsKnown(const Model::p_artifact_store& offer);
bool IsKnown(const Model::p_tutorial_mission& mission);
bool IsKnown(const Model::p_guild_treasure& treasure);
bool IsKnown(const Model::p_guild_mission& mission);
bool IsKnown(const Model::p_guild_product& job);

/// The answer to a call, and what it changes in the player's state. All of it is read before anything
/// changes: each operation reads its table at once and notes the change, and the call frame makes all changes
/// together. A table that the reply lacks changes nothing.
class Reply {
public:
    /// Without a code key, the answer is a success by itself.
    explicit Reply(const Document& document, const char* codeKey = nullptr)
        : document(document)
        , code_(codeKey ? document.First<int>(codeKey) : 1) {}

    const Document& document;
    /// The result code; 1 is success.
    int Code() const { return code_; }
    /// For answers whose tables tell the result.
    void SetCode(int code) { code_ = code; }

    /// The records of a table, but for unknown kinds.
    template <class T> Model::List<T> Rows(std::string_view table = T::TableName) const {
        Model::List<T> rows = document.Rows<T>(table);
        std::erase_if(rows, [](const auto& row) { return !IsKnown(*row); });
        return rows;
    }

    /// A record that stands for one thing: the last row takes its place. Like a list's, its table is named
    /// after the record type unless told otherwise.
    template <class T> void Replace(std::shared_ptr<T>& record, std::string_view table = T::TableName) {
        if (auto row = document.Single<T>(table)) Note([&record, row] { record = row; });
    }
    /// The same for the few tables whose first row counts.
    template <class T> void ReplaceByFirst(std::shared_ptr<T>& record) {
        if (auto row = document.FirstRow<T>()) Note([&record, row] { record = row; });
    }
    /// A number that has a list to itself.
    void Replace(int& number, std::string_view list) {
        if (document.Has(list)) Note([&number, value = document.First<int>(list)] { number = value; });
    }
    /// The same, but the record that screens hold takes over the values.
    template <class T> void Reread(std::shared_ptr<T>& record) {
        auto row = document.Single<T>();
        if (!row) return;
        Note([&record, row] {
            if (record)
                *record = *row;
            else
                record = row;
        });
    }
    /// Rows of a list: records that are there take over the values, new ones are added at the end.
    template <class T, class Key> void Reread(Model::List<T>& list, Key T::* key) {
        Note([&list, key, rows = Rows<T>()] {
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
    /// A list that comes whole.
    template <class T> void Replace(Model::List<T>& list, std::string_view table = T::TableName) {
        if (!document.Has(table)) return;
        Note([&list, rows = Rows<T>(table)] { list = rows; });
    }
    /// Rows that take the place of those with the same keys, at the end of the list.
    template <class T, class... Key> void ReplaceRows(Model::List<T>& list, Key T::*... keys) {
        ReplaceRows(list, [=](const T& old, const T& row) { return ((old.*keys == row.*keys) && ...); });
    }
    /// The same where more than keys tells whether a row takes the place of an old one.
    template <class T, std::predicate<const T&, const T&> Test>
    void ReplaceRows(Model::List<T>& list, Test replaces) {
        Note([&list, replaces, rows = Rows<T>()] {
            for (const auto& row : rows) {
                std::erase_if(list, [&](const auto& old) { return replaces(*old, *row); });
                list.push_back(row);
            }
        });
    }
    /// Rows that are added at the end.
    template <class T> void Append(Model::List<T>& list) {
        Note([&list, rows = Rows<T>()] { list.insert(list.end(), rows.begin(), rows.end()); });
    }
    /// Rows of a map: records that are there take over the values, so that screens that hold them see the
    /// change.
    template <class T> void Merge(OrderedMap<int, T>& map, int T::* key) {
        Note([&map, key, rows = Rows<T>()] {
            for (const auto& row : rows) Put(map, row, *row.*key);
        });
    }
    /// The same for rows with a key that the record does without.
    template <class T> void Merge(OrderedMap<int, T>& map, const char* key) {
        const RowList rows = document.Table(T::TableName);
        for (const Row row : rows)
            Note([&map, id = row.Get<int>(key), record = row.Make<T>()] { Put(map, record, id); });
    }

    // The maps of the player's belongings.
    void ItemSetting();  ///< tells the bars when a currency changed
    void StageSetting(); ///< throws for a position that the game doesn't have
    void QuestSetting();
    void UnitSetting();
    void TreasureSetting(); ///< remembers a treasure that is new in tmp_p_treasure
    void ArtifactSetting(); ///< remembers the last one in tmp_p_artifact, or none
    void OrvanSkillSettingSetting();
    void CostumeSetting();
    /// A row of "p_info", if there is one. Its play time, kills and furthest stage are those of the last
    /// sync, so the device's stay.
    void InfoSetting(std::shared_ptr<Model::p_info> row);
    /// Everything about the player's guild. Fails when one of its eight tables is missing.
    void GuildDataSet();
    /// Guild members, each with the account in the other table.
    Model::List<Model::p_guild_member> GuildMembers(std::string_view accounts = "p_account") const;
    /// Other players' accounts, without what they sign in with.
    Model::List<Model::p_account> OtherAccounts(std::string_view table = "p_account") const;
    /// The server's clock.
    void ServerTime();
    /// Throws where a unit explores that the player doesn't have.
    void NeedExplorers() const;
    /// Throws for a builder without a job.
    void NeedJobs() const;

    /// Any other change, made in turn with those above.
    void Note(std::function<void()> change) { changes_.push_back(std::move(change)); }
    void Commit() {
        for (const auto& change : changes_) change();
    }

    /// When the request was sent. What came in since is not in the balances that the server was told, and
    /// sends back.
    double sentAt = Clock::Real();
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
