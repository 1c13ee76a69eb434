#pragma once

#include "engine/Database.h"
#include "server/Content.h"

namespace Server {

/// Stands in for the hosted chat service: channels that carry any texts. It knows nothing of the game and has
/// no subscriptions. Messages are numbered, and a client asks for those after its last. ChatRights.h decides
/// which requests get here.
class ChatService {
public:
    /// Thrown for a request that gets an HTTP error status in place of an answer.
    struct Refusal {
        enum Status { badRequest = 400, unauthorized = 401, forbidden = 403, notFound = 404 } status;
    };

    explicit ChatService(const std::filesystem::path& file);

    /// Whether there is such an operation. phone/ChatClient sends them.
    static bool Has(const std::string& operation) { return operations.contains(operation); }
    Json Answer(const std::string& operation, const Json& form);
    /// Makes a channel, unless it exists. This needs the operator's key, not a player's pass.
    void CreateChannel(const Json& form);

private:
    static const std::map<std::string, Json (ChatService::*)(const Json&)> operations;

    Json Connect(const Json& form);
    Json LookUp(const Json& form);
    Json History(const Json& form);
    Json Send(const Json& form);
    Json Poll(const Json& form);
    Json Translate(const Json& form);
    /// The channel that a form names. Throws a Refusal if it doesn't exist.
    std::string ChannelOf(const Json& form);

    Database file_;
};

} // namespace Server
