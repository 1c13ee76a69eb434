#pragma once

#include "engine/Object.h"
#include "phone/ChatClient.h"

/// The player's line to the hosted chat service.
class ChatManager : public Component {
public:
    static ChatManager& Ins();
    void OnCreate() override;

    void Init();
    /// Connects the player. `endAction` runs in any case: a chat that fails must not hold up the start.
    void Connect(Call<> endAction);

    std::string chatName; // with which the names of all channels begin

private:
    void OnPause(bool paused);

    std::optional<ChatClient::Member> user;
};
