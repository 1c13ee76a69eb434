#pragma once

#include "core/model/GuildRecords.h"
#include "phone/ChatClient.h"
#include "shell/ScreenInterfaces.h"

#include <set>

/// The player's connection to the chat service: a world channel chosen by number, and that of the guild. It
/// lives from the first login on. The channels are in ChatManager.cpp, the messages in ChatMessages.cpp.
class ChatManager : public Component {
public:
    /// Indexes into `channelList`.
    static constexpr int worldChannel = 0, guildChannel = 1;

    /// The messages of one channel, the newest last.
    struct Messages {
        Model::List<Model::p_chat_data> list;
        std::set<long> numbers; // of the messages received: one may come both live and with a history
        bool hasHistory = false;
    };

    static ChatManager& Ins();
    void OnCreate() override;

    /// Whether the server has switched the chat on.
    static bool IsChatOn();
    /// The number of the world channel that the player has chosen.
    static int ChosenChannel();

    void Init();
    /// Connects the player. `endAction` runs soon in any case: the chat must not hold up the start.
    void Connect(Callback<> endAction);
    /// Loads the newest messages of both channels anew. Where joining one has failed, that is tried again.
    void ChannelConnect();
    /// Tries again what has failed on the way to both channels and their messages. It does nothing when all
    /// is there.
    void JoinMissingChannels();
    /// `endAction` runs whether the move succeeds or not.
    void MoveChannel(int number, Callback<> endAction);

    /// Makes the subscription of the guild's channel follow `DataManager::Guild`: to be called whenever the
    /// player may have joined, founded, left or lost a guild. It does nothing when nothing has changed.
    void FollowGuild();
    /// Joins the channel of the player's guild, or leaves the channel and forgets its messages.
    void SubscribedGuildChannel(bool on);
    /// Creates the guild's channel (type `guildChannel`) or the current world channel, and joins it.
    /// `endAction` runs only after a success.
    void CreateChannel(int type, Callback<> endAction = {});

    /// Sends a message once in each of the chat's languages. If that fails, tells the player and runs
    /// `failed`.
    void SendTranlateChat(const std::string& channelId, int char_icon, int kind, int channel_num,
                          const std::string& text, Callback<> failed = {});

    /// The ids of the channels, by type; none before they are looked up. The guild's is empty while its
    /// messages wait for the look-up.
    std::optional<std::string> channelList[2];
    Messages chat_data_list_w;
    Messages chat_data_list_g;
    Messages& MessagesOf(int type) { return type == guildChannel ? chat_data_list_g : chat_data_list_w; }
    WeakRef<ChatWindow> chatCtr; // none before it first opens
    std::string chatName;        // the prefix of all channels' names

private:
    using Channel = ChatClient::Channel;

    Routine CoConnect(Callback<> endAction);
    void OnConnected();
    void OnPause(bool paused);

    /// The name of the player's channel of this type; empty for the guild's of a player without a guild.
    std::string ChannelName(int type) const;
    /// Looks up the player's current channel of this type, and stores its id in `channelList`. `end` gets
    /// none if there is no such channel, or if the player has moved to another one meanwhile.
    void LookUp(int type, Callback<std::optional<Channel>> end);
    /// Looks up a channel for `found`. If there is none, creates and joins one, and runs `missing` at once.
    void LookUpOrCreate(int type, Callback<Channel> found, Callback<> missing = {});
    Routine CoCreateChannel(int type, std::string name, Callback<> endAction);
    void JoinGuildChannel(Channel channel);
    void LeaveGuildChannel();

    Routine CoChannelConnect();
    void TryAgain();
    void GuildChannelConnect();
    void LoadHistory(int type, Callback<> endAction = {});
    void ShowHistory(int type, const std::vector<ChatClient::Message>& messages);

    void ChooseLanguage();
    void OnReceiveMessage(const ChatClient::Message& message) { ShowChannel(message, true); }
    /// Adds a message to its list and to the chat line. Only a live one redraws the window: a history does so
    /// once, at its end.
    void ShowChannel(const ChatClient::Message& received, bool isLive);
    bool IsReadable(const Model::p_chat_data& message) const;
    Messages* ListFor(const Model::p_chat_data& message);
    void RefreshWindow(int channel_num);

    bool inited = false;
    bool isConnecting = false;
    std::optional<ChatClient::Member> user;
    int chatChannelNum = 1;
    // The guild channel whose id and messages are stored. The player may have changed guilds since.
    std::string guildChannelName;
    std::string game_lang;
    RoutineHandle co_channel_connect;
};

/// Whether the player has blocked this other player in the chat.
bool IsChatBlocked(int player_uid);
