#pragma once

#include "engine/Database.h"
#include "engine/DateTime.h"
#include "server/Content.h"

#include <optional>
#include <set>

namespace Server {

class Accounts;

/// The tables of one player during one transaction. Changes in them are saved when the request succeeds, and
/// dropped when it fails or answers with a result code below 1.
class Account {
public:
    const int uid; // account 0 has what belongs to everybody, such as guilds and seasons
    const DateTime& now;
    const Content& content;
    Accounts& accounts; // for access to other players

    /// The rows of a table; none until something is put into it.
    Json& operator[](std::string_view table) { return Open(table).rows; }
    /// The row of a table that has only one. Throws when there is none.
    Json& SingleRow(std::string_view table);
    /// The row of a table that has only one. When there is none, an empty one is added.
    Json& FindOrAddSingleRow(std::string_view table);
    /// The row of a table whose first member is that of `fresh`. When there is none, `fresh` is added.
    Json& FindOrAddRow(std::string_view table, Json fresh);
    /// Whether anything was ever put into the table.
    bool Has(std::string_view table);

    /// The balance of an item.
    BigInteger Item(int id);
    /// Sets a balance and returns the item's row.
    const Json& SetItem(int id, const BigInteger& amount);
    /// The rows of the items that this transaction has set. A reply must hold no others: since the last sync,
    /// the client has earned gold and elixir that aren't in their rows here.
    Json ChangedItems();

private:
    friend class Accounts;
    struct Table {
        Json rows;
        Json dropped;      // rows of what today's content lacks, which are saved with the others
        std::string saved; // what the file holds; empty when it has none
    };

    Account(Accounts& all, int player, const Content& game);
    Table& Open(std::string_view table);

    std::map<std::string, Table, std::less<>> tables_;
    std::set<int> changedItems_;
};

/// All players, in one SQLite file.
class Accounts {
public:
    Accounts(const std::filesystem::path& file, const Content& content);

    /// The changes that one request makes to any accounts. They are saved together or not at all.
    class Transaction {
    public:
        Transaction(Accounts& all, DateTime now);
        ~Transaction(); // drops all changes unless Commit was called
        void Commit();

    private:
        Accounts& all_;
        bool committed_ = false;
    };

    Account& Get(int uid);
    /// Sets the time for all accounts until the transaction ends. So what was missed happens at its own time.
    void SetClock(DateTime now) { now_ = now; }
    /// The player who signs in under this id; a new one the first time.
    Account& SignIn(std::string_view signInId);
    /// Lets the player sign in under another id. False when that is another player's.
    bool Link(int uid, std::string_view signInId);
    /// Deletes a player's own tables. The uid is never given out again.
    void Remove(int uid);
    /// All players' rows of one table.
    Json All(std::string_view table);

    /// The answer to the request with this id: none if the request hasn't come, empty if it was cancelled.
    std::optional<std::string> Answer(std::string_view requestId);
    void SaveAnswer(std::string_view requestId, std::string_view answer);
    /// The id of the login to which the current request belongs; empty when the request doesn't say. The
    /// player's next login cancels this id, and further requests of the old login are rejected.
    std::string loginId;

private:
    friend class Account;
    void Write(Account& account, const std::string& name, Account::Table& table); // if it has changed

    const Content& content_;
    Database file_;
    DateTime now_;
    std::map<int, std::unique_ptr<Account>> open_;
};

} // namespace Server
