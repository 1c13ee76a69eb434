#include "server/Host.h"

#include "engine/File.h"
#include "engine/Log.h"
#include "engine/RandomText.h"
#include "net/PacketJob.h"
#include "server/ChatRights.h"
#include "server/SamplePlayers.h"

#include <ctime>

namespace Server {

/// Thrown for a request that comes after the device was told that it wasn't carried out.
struct RequestCancelled {};

static std::string Encrypt(std::string_view text, std::string_view key, std::string_view salt) {
    EncryptPacketJob job(text, key, salt);
    job.Execute();
    return job.GetEncryptString();
}

static std::string Decrypt(std::string_view encrypted, std::string_view key, std::string_view salt) {
    DecryptPacketJob job(DecodeBase64(encrypted), key, salt);
    job.Execute();
    return job.GetDecryptString();
}

static DateTime LocalTime() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    return DateTime::Since1970(double(now + local.tm_gmtoff));
}

static Options Complete(Options options) {
    if (!options.clock) options.clock = LocalTime;
    if (std::filesystem::create_directories(options.data)) GiveToOwner(options.data);
    return options;
}

/// False for text with too many members or levels. For each member of an object, the JSON library looks at
/// all before it, and it calls itself for each level.
static bool IsCheapToParse(std::string_view text) {
    constexpr size_t deepest = 64;
    constexpr int mostMembers = 1000;
    std::vector<int> members = {0}; // of the objects that are open here, the innermost last
    bool isInText = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char letter = text[i];
        if (letter == '"') isInText = !isInText;
        if (letter == '\\') ++i;
        if (isInText) continue;
        if (letter == '{' || letter == '[') members.push_back(0);
        if ((letter == '}' || letter == ']') && members.size() > 1) members.pop_back();
        if (letter == ':') ++members.back();
        if (members.size() > deepest || members.back() > mostMembers) return false;
    }
    return true;
}

/// The JSON object in a text. Null for any other text, and for an object that no game would send.
static Json ParseObject(const std::string& text) {
    if (text.size() > longestBody || !IsCheapToParse(text)) return {};
    Json json = Json::parse(text, nullptr, false);
    return json.is_object() ? json : Json();
}

/// Reads a JSON object. Errors don't have the parser's own words, which quote the text: it may be a secret.
static Json Parse(const std::string& text, const std::string& name) {
    Json json = ParseObject(text);
    if (json.is_null()) throw std::runtime_error(name + " can't be read");
    return json;
}

/// The settings of the last start, or new ones with secrets of their own.
static Json ReadSettings(const std::filesystem::path& file) {
    Json settings = {{"server_type", 0},     {"store_type", 1},           {"client_type", 0},
                     {"clientIdentity", ""}, {"client_major_version", 1}, {"client_minor_version", 1}};
    if (const auto text = ReadFile(file))
        settings = Parse(*text, file.string());
    else
        settings.update(CipherMaterial::Random());
    if (!settings.contains("chatKey")) settings["chatKey"] = RandomText(48, "0123456789abcdef");
    return settings;
}

/// The port of the last start; 0 before the first.
static int LastPort(const Json& settings) {
    const std::string address = settings.value("cdnAddress", "");
    return std::atoi(address.substr(address.rfind(':') + 1).c_str());
}

Host::Host(Options options)
    : options_(Complete(std::move(options)))
    , settings_(ReadSettings(SettingsFile()))
    , material_(settings_.get<CipherMaterial>())
    , content_(options_.content, options_.start, Digest(material_.aesKey))
    , accounts_(options_.data / "accounts.sqlite", content_)
    , chat_(options_.data / "chat.sqlite")
    , http_([this](const Request& request) { return Respond(request); }) {
    Change(0, Populate);

    const std::string address = "http://127.0.0.1:" + std::to_string(Listen(LastPort(settings_))) + "/";
    settings_["addresses"] = std::vector(6, address); // one for each kind of server
    settings_["cdnAddress"] = address;
    settings_["chatAddress"] = address;
    if (!WriteFile(SettingsFile(), settings_.dump(1)))
        throw std::runtime_error("can't write " + SettingsFile().string());
}

/// Tries the last port first. A running game uses the address that it read at its start, and finds a
/// restarted server only there.
int Host::Listen(int lastPort) {
    int port = http_.Listen(lastPort);
    if (!port) port = http_.Listen(0);
    if (!port) throw std::runtime_error("can't listen on any port");
    return port;
}

/// The name by which requests are counted and made to fail; empty for a path that no game asks for.
static std::string EndpointOf(const std::string& path) {
    if (path.starts_with("/v1/api/project/") && path.ends_with("/channel")) return "chat/create";
    if (path.starts_with("/DownloadContents") && path.ends_with("/QZ_LocalDB.sqlite"))
        return "QZ_LocalDB.sqlite";
    const std::string name = path.substr(1);
    const bool isChat = name.starts_with("chat/") && ChatService::Has(name.substr(5));
    return isChat || Endpoints::Find(name) ? name : "";
}

Response Host::Respond(const Request& request) {
    try {
        return Answer(request);
    } catch (const NotFound&) {
        return {.status = 404};
    } catch (const RequestCancelled&) {
        return {.status = 410};
    } catch (const ChatService::Refusal& refusal) {
        return {.status = refusal.status};
    } catch (const std::exception& failure) {
        LogError(request.path + ": " + failure.what());
        return {.status = 500};
    }
}

Response Host::Answer(const Request& request) {
    // Refuses compressed bodies, which could become of any length. No game sends them.
    if (!request.Header("Content-Encoding").empty()) return {.status = 400};
    const std::string endpoint = EndpointOf(request.path);
    if (endpoint.empty()) throw std::runtime_error("no such endpoint");

    return options_.respond(endpoint, request, [&] {
        if (endpoint.starts_with("api/")) return AnswerGame(endpoint, request);
        if (endpoint.starts_with("chat/")) return AnswerChat(endpoint, request);
        return ReferenceDatabase();
    });
}

void Host::Change(int player_uid, const std::function<void(Account&)>& change) {
    const std::lock_guard lock(mutex_);
    Accounts::Transaction transaction(accounts_, options_.clock());
    change(accounts_.Get(player_uid));
    transaction.Commit();
}

std::string Host::AnswerGame(const std::string& endpoint, const Request& request) {
    const Json envelope = Parse(request.body, "the envelope");
    const auto sendTime = DateTime::Parse(Decrypt(Text(envelope, "ts"), material_.aesKey, material_.salt));
    if (!sendTime) throw std::runtime_error("the envelope has no send time");
    const std::string timeSalt = material_.TimeSalt(*sendTime);
    const Json form = Parse(Decrypt(Text(envelope, "contents"), material_.aesKey, timeSalt), "the form");
    const std::string answer =
        Run(endpoint, form, request.Header("Request-Number"), request.Header("Login-Number"));
    return Encrypt(answer, material_.aesKey, timeSalt);
}

std::string Host::Run(const std::string& endpoint, const Json& form, const std::string& requestId,
                      const std::string& loginId) {
    const std::lock_guard lock(mutex_);
    std::optional<Accounts::Transaction> transaction(std::in_place, accounts_, options_.clock());
    if (const auto answer = accounts_.Answer(requestId)) {
        if (answer->empty()) throw RequestCancelled();
        return *answer;
    }
    if (accounts_.Answer(loginId) == "") throw RequestCancelled();
    accounts_.loginId = loginId;
    const int player_uid = form.contains("player_uid") ? Int(form, "player_uid") : 0;
    Account& account = accounts_.Get(player_uid);
    if (form.contains("player_uid") && (player_uid < 1 || !account.Has("p_account"))) throw NotFound();

    Reply reply;
    const bool isCarriedOut = options_.carryOut(endpoint, account, form, reply);
    if (!reply.document.empty()) return reply.document;
    if (!isCarriedOut) transaction.reset();
    const std::string answer = reply.lists.dump();
    if (!requestId.empty()) accounts_.SaveAnswer(requestId, answer); // saved with the change, or not at all
    if (transaction) transaction->Commit();
    return answer;
}

void Host::CheckChatSender(const std::string& operation, const Request& request) {
    const std::lock_guard lock(mutex_);
    const Accounts::Transaction transaction(accounts_, options_.clock());
    if (operation != "create")
        HolderOf(accounts_, request.Header("X-Chat-Pass"));
    else if (request.Header("X-API-Key") != Text(settings_, "chatKey"))
        throw ChatService::Refusal{ChatService::Refusal::unauthorized};
}

std::string Host::AnswerChat(const std::string& endpoint, const Request& request) {
    const std::string operation = endpoint.substr(endpoint.find('/') + 1);
    CheckChatSender(operation, request);
    Json form = ParseObject(request.body);
    if (form.is_null()) throw ChatService::Refusal{ChatService::Refusal::badRequest};

    const std::lock_guard lock(mutex_);
    if (operation == "create") {
        chat_.CreateChannel(form);
        return "{}";
    }
    const Accounts::Transaction transaction(accounts_, options_.clock());
    CheckChatRequest(HolderOf(accounts_, request.Header("X-Chat-Pass")), operation, form);
    return chat_.Answer(operation, form).dump();
}

/// The reference document as the file that the client stores, encrypted with a time of its own.
std::string Host::ReferenceDatabase() {
    const std::lock_guard lock(mutex_);
    const std::filesystem::path path = options_.data / "QZ_LocalDB.sqlite";
    std::filesystem::remove(path);
    const DateTime now = options_.clock();
    const std::string time = now.Text("H|m|s");
    {
        Database file(path, Database::Use::Write);
        // Makes the file at least three pages long. To the client, one of less than 20,000 bytes is broken.
        file.Run("PRAGMA page_size = 8192");
        file.Run("CREATE TABLE bl_sqlite_ver (sqlite_ver INTEGER)");
        file.Run("CREATE TABLE r_data (ts_data TEXT, ref_data BLOB)");
        file.Run("INSERT INTO bl_sqlite_ver VALUES (?)", {std::to_string(content_.Version())});
        file.Run("INSERT INTO r_data VALUES (?, ?)",
                 {Encrypt(time, material_.aesKey, material_.salt),
                  Encrypt(content_.Document(), material_.aesKey, material_.TimeSalt(now))});
    }
    return ReadFile(path).value();
}

} // namespace Server
