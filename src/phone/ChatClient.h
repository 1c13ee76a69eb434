#pragma once

#include "engine/Object.h"

#include <map>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <vector>

/// The client of the chat service, which here is a part of the local server. Connect fails while "chat" in
/// "phone.json" is other than "ok".
///
/// Every operation calls back, with an empty value when it failed, and shows the player nothing of that. Only
/// Connect drops the operations that are under way.
class ChatClient : public Component {
public:
    struct Member {
        std::string id;
        std::string country; // the language of messages that don't name theirs
    };
    struct Channel {
        std::string id;
        long newest = 0; // the number of its last message when it was looked up
    };
    struct Message {
        std::string channel; // empty in a history
        long number;         // unique in the whole service
        std::string content;
    };
    using Messages = std::optional<std::vector<Message>>;
    using Texts = std::optional<std::vector<std::string>>;

    static ChatClient& Ins();
    void OnCreate() override;

    void Initialize(std::string projectId) { projectId_ = std::move(projectId); }
    bool Initialized() const { return projectId_.has_value(); }

    /// The secret from the login that proves to the service who the member is.
    std::string pass;
    Callback<> onConnected;
    /// Gets each new message of the subscribed channels, the member's own too.
    Callback<const Message&> onMessage;
    /// Whether to ask for new messages more often, as somebody is reading them.
    bool isWatched = false;

    /// Connects anew, and drops all subscriptions and operations under way.
    void Connect(std::string memberId, Callback<std::optional<Member>> end);
    void LookUp(std::string name, Callback<std::optional<Channel>> end);
    /// Receives the channel's messages from now on, and those since it was looked up.
    void Subscribe(const Channel& channel) { subscriptions_.emplace(channel.id, channel.newest); }
    void Unsubscribe(const std::string& channelId) { subscriptions_.erase(channelId); }
    bool IsSubscribed(const std::string& channelId) const { return subscriptions_.contains(channelId); }
    /// Fetches the newest messages, newest first.
    void GetMessages(std::string channelId, int count, Callback<Messages> end);
    /// Reports whether the service has accepted the message.
    void Send(std::string channelId, std::string content, Callback<bool> end);
    void Translate(std::string text, std::string from, std::string to, Callback<Texts> end);

    /// Creates a channel by the operator's interface of the service, which needs `chatKey` but no connection.
    Task<bool> CreateChannel(std::string name);

    /// Whether a request for new messages is under way, as it often is while nothing happens.
    bool IsPolling() const { return isPolling_; }

private:
    using Json = nlohmann::ordered_json;
    /// Posts a request and returns the body of the answer. `credential` is a line of the header.
    Task<std::optional<std::string>> Post(std::string path, std::string body, std::string credential);
    /// Requests an operation of the service, and calls back with what `read` makes of the answer.
    template <class T>
    Routine Ask(std::string operation, Json form, T (*read)(const Json&), Callback<std::optional<T>> end);
    Routine Poll();
    void Deliver(Messages messages);

    std::optional<std::string> projectId_;
    bool isConnected_ = false;
    bool isPolling_ = false;
    bool hasSent_ = false;                      // since the last poll began
    std::map<std::string, long> subscriptions_; // the number of the last message by channel
};
