#pragma once

#include "engine/Object.h"

#include <map>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

/// The client of the chat service, which here is a part of the local server. It can't be reached when the
/// answer of "chat" is other than "ok".
///
/// Every operation calls back, with nothing when it failed, and none tells the player of that. Only a new
/// connection drops what the one before had under way.
class ChatClient : public Component {
public:
    struct Member {
        std::string id;
        std::string country; // the language of messages that don't tell theirs
    };
    struct Channel {
        std::string id;
        long newest = 0; // the number of its last message when it was looked up
    };
    struct Message {
        std::string channel; // empty in a history
        long number;         // no other message of the service has it
        std::string content;
    };
    using Messages = std::optional<std::vector<Message>>;
    using Texts = std::optional<std::vector<std::string>>;

    static ChatClient& Ins();
    void OnCreate() override;

    void Initialize(std::string projectId) { projectId_ = std::move(projectId); }
    bool Initialized() const { return projectId_.has_value(); }

    /// From the login: the secret by which the service knows that the member is who it says.
    std::string pass;
    Call<> onConnected;
    /// Each new message of the subscribed channels, the member's own too.
    Call<const Message&> onMessage;
    /// New messages are asked for more often while somebody waits for them.
    bool isWatched = false;

    /// Starts anew, without subscriptions.
    void Connect(std::string memberId, Call<std::optional<Member>> end);
    void LookUp(std::string name, Call<std::optional<Channel>> end);
    /// From the time of its look-up on.
    void Subscribe(const Channel& channel) { heard_.emplace(channel.id, channel.newest); }
    void Unsubscribe(const std::string& channelId) { heard_.erase(channelId); }
    bool IsSubscribed(const std::string& channelId) const { return heard_.contains(channelId); }
    /// The newest messages, newest first.
    void GetMessages(std::string channelId, int count, Call<Messages> end);
    /// Tells whether the service has taken it.
    void Send(std::string channelId, std::string content, Call<bool> end);
    void Translate(std::string text, std::string from, std::string to, Call<Texts> end);

    /// Asks the service's dashboard, the operator's side, which needs no connection but its key.
    Task<bool> CreateChannel(std::string name);

    /// Whether the request for new messages is under way, as it is again and again while nothing happens.
    bool IsPolling() const { return isPolling_; }

private:
    using Json = nlohmann::ordered_json;
    /// The body of the answer. `credential` is a line of the header.
    Task<std::optional<std::string>> Post(std::string path, std::string body, std::string credential);
    /// An operation of the service, with what `read` makes of its answer.
    template <class T>
    Routine Ask(std::string operation, Json form, T (*read)(const Json&), Call<std::optional<T>> end);
    Routine Poll();
    void Deliver(Messages messages);

    std::optional<std::string> projectId_;
    bool isConnected_ = false;
    bool isPolling_ = false;
    bool hasSent_ = false;              // since the last poll began
    std::map<std::string, long> heard_; // the subscribed channels, with the number of their last message
};
