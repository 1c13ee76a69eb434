#pragma once

#include "engine/Object.h"

#include <string>
#include <utility>
#include <vector>

/// Messages that the game's operators send to all devices with a topic.
///
/// Here "push" in the answers is a message that arrives whenever it changes:
/// {"push": {"from": "operators", "data": {"OrvanRise_Notice_JP": "..."}}}.
class PushService : public Component {
public:
    struct Message {
        std::string from;
        std::vector<std::pair<std::string, std::string>> data; // in the sender's order
    };

    static PushService& Ins();
    void OnCreate() override;

    /// Topics sort out the devices on the operators' side. The answers name one device's messages.
    void Subscribe(const std::string&) {}
    void Unsubscribe(const std::string&) {}

    /// One handler: the last one set holds.
    void OnMessage(Call<const Message&> call) { onMessage_ = std::move(call); }

private:
    Routine Listen();

    Call<const Message&> onMessage_;
};
