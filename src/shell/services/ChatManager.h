#pragma once

#include "core/model/GuildRecords.h"
#include "phone/ChatClient.h"
#include "shell/ScreenCtr.h"

#include <set>

/// The screen that shows the messages.
class ChatWindow : public ScreenCtr {
public:
    /// The messages of the channel with this number have changed; 0: of any.
    virtual void Refresh(int channel_num) = 0;
    void Refresh() final { Refresh(0); }
};

/// The player's line to the chat service: a world channel chosen by number, and that of the guild. It lives
/// from the first login on. ChatManager.cpp has the channels, ChatMessages.cpp what is said in them.
class ChatManager : public Component {
public:
    /// The two slots of `channelList`.
    static constexpr int worldChannel = 0, guildChannel = 1;

    /// The messages of one channel, the newest last.
    struct Messages {
        Model::List<Model::p_chat_data> list;
        std::set<long> numbers; // of those that came: one may come both live and with a history
    };

    static ChatManager& Ins();
    void OnCreate() override;

    /// The server's switch.
    static bool IsChatOn();
    /// The number of the world channel that the player has chosen.
    static int ChosenChannel();

    void Init();
    /// Connects the player. `endAction` runs soon in any case: the chat must not hold up the start.
    void Connect(Call<> endAction);
    /// Loads the newest messages of both channels anew. What failed of joining them is tried again.
    void ChannelConnect();
    /// The same, if one is missing.
    void JoinMissingChannels();
    /// `endAction` runs however it ends.
    void MoveChannel(int number, Call<> endAction);

    /// Makes the subscription of the guild's channel follow `DataManager::Guild`: to be called whenever the
    /// player may have joined, founded, left or lost a guild. It does nothing when nothing has changed.
    void FollowGuild();
    /// Joins the channel of the player's guild, or leaves the channel and forgets its messages.
    void SubscribedGuildChannel(bool on);
    /// Creates the guild's channel (type `guildChannel`) or the current world channel, and joins it.
    /// `endAction` runs only after a success.
    void CreateChannel(int type, Call<> endAction = {});

    /// Sends one copy in each of the chat's languages.
    void SendTranlateChat(const std::string& channelId, int char_icon, int kind, int channel_num,
                          const std::string& text);

    /// The ids of the channels. None before a look-up; the guild's is empty while a history waits for one.
    std::optional<std::string> channelList[2];
    Messages chat_data_list_w;
    Messages chat_data_list_g;
    Ref<ChatWindow> chatCtr; // from its first opening on
    std::string chatName;    // with which the names of all channels begin

private:
    using Channel = ChatClient::Channel;

    Routine CoConnect(Call<> endAction);
    void OnConnected();
    void OnPause(bool paused);

    /// Empty for the guild's channel of a player without a guild.
    std::string ChannelName(int type) const;
    /// Stores the id in its slot. `end` hears none also of a channel that is no longer the player's.
    void LookUp(int type, Call<std::optional<Channel>> end);
    /// The same, but a channel that isn't found is created, which joins it.
    void LookUpOrCreate(int type, Call<Channel> found, Call<> missing = {});
    Routine CoCreateChannel(int type, std::string name, Call<> endAction);
    void JoinGuildChannel(Channel channel);
    void LeaveGuildChannel();

    Routine CoChannelConnect();
    void TryAgain();
    void GuildChannelConnect();
    void LoadHistory(int type);
    void ShowHistory(int type, const std::vector<ChatClient::Message>& messages);

    void ChooseLanguage();
    void OnReceiveMessage(const ChatClient::Message& message) { ShowChannel(message, true); }
    /// A history redraws the window itself, once.
    void ShowChannel(const ChatClient::Message& received, bool isLive);
    bool IsReadable(const Model::p_chat_data& message) const;
    Messages* ListFor(const Model::p_chat_data& message);
    void RefreshWindow(int channel_num);

    bool inited = false;
    bool isConnecting = false;
    std::optional<ChatClient::Member> user;
    int chatChannelNum = 1;
    std::string guildChannelName; // for which the guild's slot and messages stand
    std::string game_lang;
    RoutineHandle co_channel_connect;
};

/// Whether the player has blocked this one.
bool IsChatBlocked(int player_uid);
