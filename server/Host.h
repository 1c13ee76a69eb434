#pragma once

#include "net/CipherMaterial.h"
#include "server/Accounts.h"
#include "server/ChatService.h"
#include "server/HttpServer.h"

#include <condition_variable>
#include <functional>
#include <mutex>
#include <optional>

namespace Server {

/// What is to go wrong with the requests to an endpoint.
struct Fault {
    double delay = 0;         // seconds before the answer
    bool isHeld = false;      // the answer is ready, but waits until the endpoint gets another fault or none
    bool isReplyLost = false; // the request is carried out, and then the connection breaks off
    bool isRequestLost = false; // the connection breaks off
    int status = 0;             // an HTTP error status in place of the answer
    bool garbage = false;       // an answer that isn't encrypted
    std::string missingTable;   // an answer that lacks this list
    Json lists;                 // lists that replace the answer's own
    std::optional<int> refusal; // an answer with this result code, without the player's rows; nothing changes
    bool keepsRows = false;     // the refusal has the rows of a success
    bool isDryRun = false;      // the right answer, but nothing changes
};

struct Options {
    std::filesystem::path content;
    std::filesystem::path data;      // accounts and settings; created when missing
    std::function<DateTime()> clock; // gives the local time; empty for this machine's
    std::string start = "new";       // the folder of content/start with which new accounts begin
};

/// Serves the game to programs on this machine for as long as it exists.
class Host {
public:
    /// Throws when the content is faulty or no port is free.
    explicit Host(Options options);
    ~Host();

    /// The file in which clients find the address and the secrets of this server.
    std::filesystem::path SettingsFile() const { return options_.data / "settings.json"; }

    /// Lets an endpoint fail from now on, or work again with an empty fault. The chat's endpoints are
    /// "chat/OPERATION" and, for making channels, "chat/create".
    void SetFault(const std::string& endpoint, Fault fault);
    /// Ends all faults, and forgets what was received.
    void StartOver();

    /// How many answers are being held back.
    int HeldAnswerCount();

    /// How many requests the game's endpoints have had, all together.
    int RequestCount();
    /// How many requests an endpoint has had, and the last form that got through, with its answer.
    struct Received {
        int count = 0;
        Json form;
        Json reply;
    };
    Received ReceivedBy(const std::string& endpoint);

    /// Changes a player's records without a request.
    void Change(int player_uid, const std::function<void(Account&)>& change);
    /// Carries out an operation of the chat service without checking any rights.
    Json AskChat(const std::string& operation, const Json& form);

private:
    /// Opens a port and returns it: that of the last start if it is free, else any.
    int Listen(int lastPort);
    /// Answers any request; with an HTTP error status where Answer throws.
    Response Respond(const Request& request);
    Response Answer(const Request& request);
    /// The encrypted reply to an encrypted request. Throws when there is none.
    std::string AnswerGame(const std::string& endpoint, const Request& request, const Fault& fault);
    /// Carries out a request. One with a number is carried out only once, and gets the same answer each time
    /// it comes.
    std::string Run(const std::string& endpoint, const Json& form, const std::string& number,
                    const std::string& login, const Fault& fault);
    void RemovePlayerRows(int player_uid, Json& lists);
    /// Checks who sends a request to the chat, before anybody reads what is in it. Throws a
    /// ChatService::Refusal for an unknown sender.
    void CheckChatSender(const std::string& operation, const Request& request);
    std::string AnswerChat(const std::string& endpoint, const Request& request);
    /// Counts a request, and returns what is to go wrong with it.
    Fault Receive(const std::string& endpoint);
    void HoldBack(const std::string& endpoint);
    std::string ReferenceDatabase();

    const Options options_;
    Json settings_; // what the file holds
    const CipherMaterial material_;
    const Content content_;
    std::mutex mutex_; // one request at a time
    Accounts accounts_;
    ChatService chat_;
    std::map<std::string, Fault> faults_;
    std::map<std::string, Received> received_;
    std::multiset<std::string> held_; // by endpoint
    std::condition_variable faultsChanged_;
    HttpServer http_; // declared last, as its answers need everything else
};

} // namespace Server
