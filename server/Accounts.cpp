#include "server/Accounts.h"

#include "engine/Callback.h"
#include "server/ContentChanges.h"

namespace Server {

Account::Account(Accounts& all, int player, const Content& game)
    : uid(player)
    , now(all.now_)
    , content(game)
    , accounts(all) {}

Account::Table& Account::Open(std::string_view name) {
    const auto found = tables_.find(name);
    if (found != tables_.end()) return found->second;
    const auto rows = accounts.file_.Run("SELECT rows FROM tables WHERE player_uid = ? AND name = ?",
                                         {std::to_string(uid), name});
    Table& table = tables_[std::string(name)];
    table.rows = rows.empty() ? Json::array() : Json::parse(rows[0][0]);
    if (!rows.empty()) table.saved = rows[0][0];
    table.dropped = FitToContent(content, name, table.rows);
    return table;
}

Json& Account::SingleRow(std::string_view name) {
    Json& rows = Open(name).rows;
    if (rows.empty())
        throw std::runtime_error("the account " + std::to_string(uid) + " has no " + std::string(name));
    return rows[0];
}

Json& Account::FindOrAddSingleRow(std::string_view name) {
    Json& rows = Open(name).rows;
    return rows.empty() ? rows.emplace_back(Json::object()) : rows[0];
}

Json& Account::FindOrAddRow(std::string_view name, Json fresh) {
    Json& rows = Open(name).rows;
    const auto key = fresh.begin();
    for (Json& row : rows) {
        if (row.at(key.key()) == key.value()) return row;
    }
    fresh["player_uid"] = uid;
    return rows.emplace_back(std::move(fresh));
}

bool Account::Has(std::string_view name) {
    const Table& table = Open(name);
    return !table.saved.empty() || !table.rows.empty();
}

BigInteger Account::Item(int id) {
    const Json* row = FindRow((*this)["p_item"], "item_id", id);
    return row ? Big(*row, "amount") : 0;
}

const Json& Account::SetItem(int id, const BigInteger& amount) {
    if (amount < 0) throw std::runtime_error("a player can't owe items");
    Json& items = (*this)["p_item"];
    Json* row = FindRow(items, "item_id", id);
    if (!row) {
        const Json& item = GetRow(content["r_item"], "item_id", id);
        row = &items.emplace_back(Json::object());
        *row = {{"item_id", id},
                {"item_mark", item.at("item_mark")},
                {"item_category", item.at("item_category")}};
    }
    (*row)["amount"] = amount.Text();
    changedItems_.insert(id);
    return *row;
}

Json Account::ChangedItems() {
    Json rows = Json::array();
    for (const int id : changedItems_) rows.push_back(GetRow((*this)["p_item"], "item_id", id));
    return rows;
}

Accounts::Accounts(const std::filesystem::path& file, const Content& content)
    : content_(content)
    , file_(file, Database::Use::Write) {
    // Requests don't wait for the disk: a power cut may lose the newest changes, a crash of the server none.
    file_.Run("PRAGMA journal_mode = WAL");
    file_.Run("PRAGMA synchronous = NORMAL");
    file_.Run("CREATE TABLE IF NOT EXISTS players (player_uid INTEGER PRIMARY KEY AUTOINCREMENT,"
              " sign_in_id TEXT UNIQUE NOT NULL)");
    // Each server counts uids from a number of its own: to a device that changes servers, a player with the
    // same uid would be the one that it knows. The sample players begin at 900001.
    file_.Run("INSERT INTO sqlite_sequence SELECT 'players', abs(random() % 800000)"
              " WHERE NOT EXISTS (SELECT 1 FROM sqlite_sequence WHERE name = 'players')");
    file_.Run("CREATE TABLE IF NOT EXISTS tables (player_uid INTEGER, name TEXT, rows TEXT,"
              " PRIMARY KEY (player_uid, name)) WITHOUT ROWID");
    // An empty row says nothing. Older servers added one to each table in which they looked for a row.
    file_.Run("DELETE FROM tables WHERE rows = '[{}]'");
    file_.Run("CREATE TABLE IF NOT EXISTS answers (request TEXT UNIQUE NOT NULL, answer TEXT NOT NULL)");
}

Accounts::Transaction::Transaction(Accounts& all, DateTime now)
    : all_(all) {
    all_.now_ = now;
    all_.file_.RollBack(); // in case the last transaction couldn't roll back
    all_.file_.Run("BEGIN");
}

Accounts::Transaction::~Transaction() {
    all_.open_.clear();
    if (!committed_) RunGuarded([this] { all_.file_.RollBack(); });
}

void Accounts::Transaction::Commit() {
    for (auto& [uid, account] : all_.open_)
        for (auto& [name, table] : account->tables_) all_.Write(*account, name, table);
    all_.file_.Run("COMMIT");
    committed_ = true;
}

Account& Accounts::Get(int uid) {
    std::unique_ptr<Account>& account = open_[uid];
    if (!account) account.reset(new Account(*this, uid, content_));
    return *account;
}

Account& Accounts::SignIn(std::string_view signInId) {
    auto rows = file_.Run("SELECT player_uid FROM players WHERE sign_in_id = ?", {signInId});
    if (rows.empty())
        rows = file_.Run("INSERT INTO players (sign_in_id) VALUES (?) RETURNING player_uid", {signInId});
    return Get(std::stoi(rows.at(0).at(0)));
}

bool Accounts::Link(int uid, std::string_view signInId) {
    const auto owner = file_.Run("SELECT player_uid FROM players WHERE sign_in_id = ?", {signInId});
    if (!owner.empty()) return owner[0][0] == std::to_string(uid);
    file_.Run("UPDATE players SET sign_in_id = ? WHERE player_uid = ?", {signInId, std::to_string(uid)});
    return true;
}

void Accounts::Remove(int uid) {
    open_.erase(uid);
    file_.Run("DELETE FROM players WHERE player_uid = ?", {std::to_string(uid)});
    file_.Run("DELETE FROM tables WHERE player_uid = ?", {std::to_string(uid)});
}

Json Accounts::All(std::string_view table) {
    for (auto& [uid, account] : open_) {
        const auto open = account->tables_.find(table);
        if (open != account->tables_.end()) Write(*account, open->first, open->second);
    }
    Json all = Json::array();
    for (const auto& cells :
         file_.Run("SELECT rows FROM tables WHERE name = ? AND player_uid != 0", {table})) {
        Json rows = Json::parse(cells[0]);
        FitToContent(content_, table, rows);
        for (Json& row : rows) all.push_back(std::move(row));
    }
    return all;
}

std::optional<std::string> Accounts::Answer(std::string_view requestId) {
    const auto rows = file_.Run("SELECT answer FROM answers WHERE request = ?", {requestId});
    if (rows.empty()) return std::nullopt;
    return rows[0][0];
}

/// Saves only the last 10,000 answers: a game that was offline sends all its waiting reports at once, before
/// it asks for an answer that it missed.
void Accounts::SaveAnswer(std::string_view requestId, std::string_view answer) {
    file_.Run("INSERT OR IGNORE INTO answers VALUES (?, ?)", {requestId, answer});
    file_.Run("DELETE FROM answers WHERE rowid <= last_insert_rowid() - 10000");
}

/// Returns `rows` followed by `more`.
static Json Joined(Json rows, const Json& more) {
    rows.insert(rows.end(), more.begin(), more.end());
    return rows;
}

void Accounts::Write(Account& account, const std::string& name, Account::Table& table) {
    if (table.rows.empty() && table.saved.empty()) return;
    std::string text = table.dropped.empty() ? table.rows.dump() : Joined(table.rows, table.dropped).dump();
    if (text == table.saved) return;
    file_.Run("REPLACE INTO tables VALUES (?, ?, ?)", {std::to_string(account.uid), name, text});
    table.saved = std::move(text);
}

} // namespace Server
