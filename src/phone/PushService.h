#pragma once

#include "engine/Object.h"

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <utility>
#include <vector>

/// Receives messages that the game's operators send to all devices that have subscribed to a topic.
///
/// Here the message is "push" in "phone.json", and arrives whenever that changes:
/// {"push": {"from": "operators", "data": {"OrvanRise_Notice_JP": "..."}}}.
class PushService : public Component {
public:
    struct Message {
        std::string from;
        std::vector<std::pair<std::string, std::string>> data; // in the sender's order
    };

    static PushService& Ins();
    void OnCreate() override;

    // Topics do nothing here: every message in "phone.json" is for this device.
    void Subscribe(const std::string&) {}
    void Unsubscribe(const std::string&) {}

    /// Sets the handler. There is only one.
    void OnMessage(Callback<const Message&> callback) { onMessage_ = std::move(callback); }

private:
    Routine Listen();
    void Deliver(const nlohmann::ordered_json& push);

    Callback<const Message&> onMessage_;
};
