#pragma once

#include "net/CipherMaterial.h"
#include "server/Calls.h"
#include "server/ChatService.h"
#include "server/HttpServer.h"

#include <functional>
#include <mutex>

namespace Server {

struct Options {
    std::filesystem::path content;
    std::filesystem::path data;      // accounts and settings; created when missing
    std::function<DateTime()> clock; // gives the local time; empty for this machine's
    std::string start = "new";       // the folder of content/start with which new accounts begin

    // Tests put their own around these two, to see the requests and to let them fail.
    /// Gives the response to any request. `answer` carries it out and returns the right body, or throws.
    std::function<Response(const std::string& endpoint, const Request& request,
                           const std::function<std::string()>& answer)>
        respond = [](auto&, auto&, const auto& answer) { return Response{.body = answer()}; };
    /// Carries out a game request, within a transaction. False if nothing is to change.
    std::function<bool(const std::string& endpoint, Account& account, const Json& form, Reply& reply)>
        carryOut = Endpoints::CarryOut;
};

/// Serves the game to programs on this machine for as long as it exists.
class Host {
public:
    /// Throws when the content is faulty or no port is free.
    explicit Host(Options options);

    /// The file in which clients find the address and the secrets of this server.
    std::filesystem::path SettingsFile() const { return options_.data / "settings.json"; }

    /// Changes a player's records without a request.
    void Change(int player_uid, const std::function<void(Account&)>& change);

private:
    /// Opens a port and returns it: that of the last start if it is free, else any.
    int Listen(int lastPort);
    /// Answers any request; with an HTTP error status where Answer throws.
    Response Respond(const Request& request);
    Response Answer(const Request& request);
    /// The encrypted reply to an encrypted request. Throws when there is none.
    std::string AnswerGame(const std::string& endpoint, const Request& request);
    /// Carries out a request. One with an id is carried out only once, and gets the same answer each time.
    std::string Run(const std::string& endpoint, const Json& form, const std::string& requestId,
                    const std::string& loginId);
    /// Checks who sends a request to the chat, before anybody reads what is in it. Throws a
    /// ChatService::Refusal for an unknown sender.
    void CheckChatSender(const std::string& operation, const Request& request);
    std::string AnswerChat(const std::string& endpoint, const Request& request);
    std::string ReferenceDatabase();

    const Options options_;
    Json settings_; // what the file holds
    const CipherMaterial material_;
    const Content content_;
    std::mutex mutex_; // one request at a time
    Accounts accounts_;
    ChatService chat_;
    HttpServer http_; // declared last, as its answers need everything else
};

} // namespace Server
