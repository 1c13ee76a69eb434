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

    /// Makes the subscription of the guild's channel follow `DataManager::Guild`: to be called whenever the
    /// player may have joined, founded, left or lost a guild. It does nothing when nothing has changed.
    void FollowGuild();
    /// Joins the channel of the player's guild, or leaves the channel and forgets its messages.
    void SubscribedGuildChannel(bool on);
    /// Creates the guild's channel (type `guildChannel`) or the current world channel, and joins it.
    void CreateChannel(int type, Call<> endAction = {});

    static constexpr int worldChannel = 0, guildChannel = 1;
    std::optional<std::string> channelList[2]; // the ids of the two
    std::string chatName;                      // with which the names of all channels begin

private:
    void OnPause(bool paused);

    std::optional<ChatClient::Member> user;
};
