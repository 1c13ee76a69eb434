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

/// What goes wrong with a call on purpose.
struct Fault {
    double delay = 0;         // seconds before the answer
    bool isHeld = false;      // the answer is made, but waits until the endpoint gets another fault or none
    bool isReplyLost = false; // the call is carried out, and then the connection breaks off
    bool broken = false;      // the connection breaks off
    int status = 0;           // an HTTP error status in place of the answer
    bool garbage = false;     // an answer that nobody sealed
    std::string missingTable; // an answer that lacks this list
    Json lists;               // lists that take the place of the answer's own
    std::optional<int>
        refusal;              // an answer with this result code; nothing changes, and no rows tell otherwise
    bool keepsRows = false;   // the refusal brings the rows of a success all the same
    bool isRehearsal = false; // the right answer, but nothing changes
};

struct Options {
    std::filesystem::path content;
    std::filesystem::path data;      // accounts and settings; made when missing
    std::function<DateTime()> clock; // local time; this machine's when empty
    std::string start = "new";       // the folder of content/start with which new accounts begin
};

/// Serves the game to this machine, from its construction to its end.
class Host {
public:
    /// Throws when the content is faulty or no port is free.
    explicit Host(Options options);
    ~Host();

    /// The file that tells clients the address and the secrets of this server.
    std::filesystem::path SettingsFile() const { return options_.data / "settings.json"; }

    /// Lets an endpoint fail from now on, or work again with an empty fault. Those of the chat are
    /// "chat/OPERATION" and, for its dashboard, "chat/create".
    void Fail(const std::string& endpoint, Fault fault);
    /// Ends all faults, and forgets what was received.
    void StartOver();

    /// How many answers are being held back.
    int Held();

    /// How many requests the game's endpoints have had, all together.
    int Calls();
    /// How many requests an endpoint has had, and the last form that got through, with its answer.
    struct Received {
        int count = 0;
        Json form;
        Json reply;
    };
    Received ReceivedBy(const std::string& endpoint);

    /// Changes a player's records from outside of any call.
    void Change(int player_uid, const std::function<void(Account&)>& change);
    /// An operation of the chat service that no check of rights stands before.
    Json AskChat(const std::string& operation, const Json& form);

private:
    /// Gives the port: that of the last start if it is free, else any.
    int Listen(int lastPort);
    /// With an HTTP error status where there is no answer.
    Response Respond(const Request& request);
    Response Answer(const Request& request);
    /// The sealed reply to a sealed request. Throws when there is none.
    std::string AnswerGame(const std::string& endpoint, const Request& request, const Fault& fault);
    /// What has a number is carried out once, and answered as often as it comes.
    std::string Run(const std::string& endpoint, const Json& form, const std::string& number,
                    const std::string& login, const Fault& fault);
    void TakeRowsBack(int player_uid, Json& lists);
    /// Throws a ChatService::Refusal for an unknown one, before anybody reads what it sends.
    void CheckChatSender(const std::string& operation, const Request& request);
    std::string AnswerChat(const std::string& endpoint, const Request& request);
    /// Counts a request, and gives what is to go wrong with it.
    Fault Receive(const std::string& endpoint);
    void HoldBack(const std::string& endpoint);
    std::string ReferenceDatabase();

    const Options options_;
    Json settings_; // what the file holds
    const CipherMaterial material_;
    const Content content_;
    std::mutex mutex_; // one call at a time
    Accounts accounts_;
    ChatService chat_;
    std::map<std::string, Fault> faults_;
    std::map<std::string, Received> received_;
    std::multiset<std::string> held_; // by endpoint
    std::condition_variable faultsChanged_;
    HttpServer http_; // the last, as its answers need all else
};

} // namespace Server
