#include "server/ChatService.h"

#include "engine/Log.h"

namespace Server {

/// The text of a whole number. Throws for a float, which may be too large for any whole number.
static std::string Whole(const Json& number) {
    return std::to_string(number.get_ref<const Json::number_integer_t&>());
}

/// Messages kept of each channel: 100 lines, each in three languages. The game fetches the newest 30 lines
/// (`historyLength` in ChatManager.cpp) and shows up to 50 (`mostRows` in ChattingCtr.cpp).
static constexpr int messagesKept = 300;

static Database OpenChat(const std::filesystem::path& path) {
    Database file(path, Database::Use::Write);
    file.Check();
    file.Run("PRAGMA journal_mode = WAL"); // as for the accounts
    file.Run("PRAGMA synchronous = NORMAL");
    file.Run("CREATE TABLE IF NOT EXISTS channel (id TEXT PRIMARY KEY)");
    file.Run("CREATE TABLE IF NOT EXISTS message (number INTEGER PRIMARY KEY, channel TEXT, content TEXT)");
    file.Run("CREATE INDEX IF NOT EXISTS by_channel ON message (channel, number)");
    return file;
}

/// Opens the saved chat. A damaged one is put aside for a new one: the game must start all the same.
static Database OpenOrBeginChat(const std::filesystem::path& path) {
    try {
        return OpenChat(path);
    } catch (const std::exception& failure) {
        LogError(std::string("the chat begins anew: ") + failure.what());
        std::filesystem::rename(path, path.string() + ".damaged");
        return OpenChat(path);
    }
}

ChatService::ChatService(const std::filesystem::path& file)
    : file_(OpenOrBeginChat(file)) {}

const std::map<std::string, Json (ChatService::*)(const Json&)> ChatService::operations = {
    {"connect", &ChatService::Connect}, {"channel", &ChatService::LookUp},
    {"history", &ChatService::History}, {"send", &ChatService::Send},
    {"poll", &ChatService::Poll},       {"translate", &ChatService::Translate}};

Json ChatService::Answer(const std::string& operation, const Json& form) {
    const auto answer = operations.at(operation);
    try {
        return (this->*answer)(form);
    } catch (const Json::exception&) {
        throw Refusal{Refusal::badRequest};
    }
}

void ChatService::CreateChannel(const Json& form) {
    if (!form.contains("uniqueId") || !form["uniqueId"].is_string()) throw Refusal{Refusal::badRequest};
    file_.Run("INSERT OR IGNORE INTO channel VALUES (?)", {form["uniqueId"].get<std::string>()});
}

std::string ChatService::ChannelOf(const Json& form) {
    const std::string id = form.at("channel");
    if (file_.Run("SELECT id FROM channel WHERE id = ?", {id}).empty()) throw Refusal{Refusal::notFound};
    return id;
}

Json ChatService::Connect(const Json& form) { return {{"id", form.at("member")}, {"country", "ja"}}; }

Json ChatService::LookUp(const Json& form) {
    const std::string id = ChannelOf(form);
    const auto newest = file_.Run("SELECT IFNULL(MAX(number), 0) FROM message WHERE channel = ?", {id});
    return {{"id", id}, {"newest", std::stol(newest[0][0])}};
}

Json ChatService::History(const Json& form) {
    Json messages = Json::array();
    for (const auto& row :
         file_.Run("SELECT number, content FROM message WHERE channel = ? ORDER BY number DESC LIMIT ?",
                   {ChannelOf(form), Whole(form.at("count"))}))
        messages.push_back({{"number", std::stol(row[0])}, {"content", row[1]}});
    return {{"messages", messages}};
}

Json ChatService::Send(const Json& form) {
    const std::string id = ChannelOf(form);
    file_.Run("INSERT INTO message (channel, content) VALUES (?, ?)",
              {id, form.at("content").get<std::string>()});
    file_.Run("DELETE FROM message WHERE number IN "
              "(SELECT number FROM message WHERE channel = ? ORDER BY number DESC LIMIT -1 OFFSET ?)",
              {id, std::to_string(messagesKept)});
    return Json::object();
}

/// Answers at once, also when there is nothing new.
Json ChatService::Poll(const Json& form) {
    Json messages = Json::array();
    for (const auto& [id, last] : form.at("after").items())
        for (const auto& row :
             file_.Run("SELECT number, content FROM message WHERE channel = ? AND number > ? ORDER BY number",
                       {id, Whole(last)}))
            messages.push_back({{"channel", id}, {"number", std::stol(row[0])}, {"content", row[1]}});
    return {{"messages", messages}};
}

/// Returns the text itself: there is no translator here.
Json ChatService::Translate(const Json& form) { return {{"translations", Json::array({form.at("text")})}}; }

} // namespace Server
