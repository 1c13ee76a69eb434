#include "shell/services/ChatManager.h"

#include "core/state/DataManager.h"
#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/Preferences.h"
#include "engine/World.h"
#include "net/Define.h"
#include "phone/ServiceSettings.h"
#include "shell/services/PushManager.h"

#include <nlohmann/json.hpp>

/// The messages fetched of a channel: 30 lines, each in three languages. The chat's window shows up to 50
/// (ChattingCtr.cpp), and the service keeps 100 (ChatService.cpp).
static constexpr int historyLength = 90;

ChatManager& ChatManager::Ins() { return Single<ChatManager>(); }

void ChatManager::OnCreate() {
    World::MakePersistent(object());
    App::OnPause({this, &ChatManager::OnPause});
}

bool ChatManager::IsChatOn() {
    return Data().contents_open_check && Data().contents_open_check->chat_open > 0;
}
int ChatManager::ChosenChannel() { return Preferences::GetInt("ChatChannel", 1); }

// ---- connection

/// Each live edition has channels of its own; all test servers share theirs.
static std::string ChatName(State::SERVER_TYPE server) {
    if (server == State::SERVER_TYPE::LIVE) return "Fennmoor";
    if (server == State::SERVER_TYPE::GLOBAL_LIVE) return "Fennmoor_Global";
    return "TEST_Test";
}

void ChatManager::Init() {
    if (std::exchange(inited, true)) return;
    ChatClient& client = ChatClient::Ins();
    client.Initialize(ServiceSettings().value("chatProject", ""));
    chatName = ChatName(Define::Ins().server_type);
    if (!IsChatOn()) return;
    client.onConnected = {this, &ChatManager::OnConnected};
    client.onMessage = {this, &ChatManager::OnReceiveMessage};
}

void ChatManager::Connect(Callback<> endAction) {
    StopRoutines(); // nothing of the last login goes on
    LeaveGuildChannel();
    channelList[worldChannel].reset();
    chat_data_list_w = {};
    user.reset();
    Start(CoConnect(std::move(endAction)));
}

/// Connects the player and waits a second at most: a slow service may still answer afterwards.
Routine ChatManager::CoConnect(Callback<> endAction) {
    const double timeout = Clock::RealTime() + 1;
    const auto answered = [this](std::optional<ChatClient::Member> member) {
        user = std::move(member);
        isConnecting = false;
    };
    isConnecting = true;
    ChatClient::Ins().Connect(Data().p_account->player_id, {this, answered});
    co_await Until([=, this] { return !isConnecting || Clock::RealTime() >= timeout; });
    endAction();
}

void ChatManager::OnConnected() {
    chatChannelNum = ChosenChannel();
    Preferences::SetInt("ChatChannel", chatChannelNum);
    ChooseLanguage();
    for (const int type : {worldChannel, guildChannel})
        LookUpOrCreate(type, {this, [](Channel channel) { ChatClient::Ins().Subscribe(channel); }});
}

void ChatManager::JoinMissingChannels() {
    if (!channelList[worldChannel]) return ChannelConnect();
    FollowGuild();
    for (const int type : {worldChannel, guildChannel})
        if (!channelList[type].value_or("").empty() && !MessagesOf(type).hasHistory) LoadHistory(type);
}

/// When the player leaves, schedules reminders. At the return, cancels them and loads the chat anew.
void ChatManager::OnPause(bool paused) {
    if (!paused) ChannelConnect();
    if (!Data().pushManagerInit) return;
    PushManager& push = PushManager::Ins();
    if (!paused) return push.AllCancelNotificationScedule();
    push.TimeRewardPush();
    push.OfflineRewardPush();
}

// ---- finding and creating channels

std::string ChatManager::ChannelName(int type) const {
    const std::string server = "_" + std::to_string(Preferences::GetInt("loginServer"));
    if (type != guildChannel) return chatName + "_" + std::to_string(chatChannelNum) + server;
    return Data().Guild ? chatName + "_G_" + std::to_string(Data().Guild->guild_uid) + server : "";
}

void ChatManager::LookUp(int type, Callback<std::optional<Channel>> end) {
    const std::string name = ChannelName(type);
    const auto answered = [this, type, name, end](std::optional<Channel> channel) {
        if (!channel || name != ChannelName(type)) return end(std::nullopt);
        if (type == guildChannel && name != guildChannelName) {
            LeaveGuildChannel();
            guildChannelName = name;
        }
        channelList[type] = channel->id;
        end(channel);
    };
    ChatClient::Ins().LookUp(name, {this, answered});
}

void ChatManager::LookUpOrCreate(int type, Callback<Channel> found, Callback<> missing) {
    if (ChannelName(type).empty()) return;
    const auto answered = [this, type, found, missing](std::optional<Channel> channel) {
        if (channel) return found(*channel);
        CreateChannel(type);
        missing();
    };
    LookUp(type, {this, answered});
}

void ChatManager::CreateChannel(int type, Callback<> endAction) {
    if (type != guildChannel) type = worldChannel;
    const std::string name = ChannelName(type);
    if (IsChatOn() && !name.empty()) Start(CoCreateChannel(type, name, std::move(endAction)));
}

/// Creates a channel and joins it. If the new channel can't be looked up, no other is created, or the two
/// would repeat without end.
Routine ChatManager::CoCreateChannel(int type, std::string name, Callback<> endAction) {
    const bool isCreated = (co_await ChatClient::Ins().CreateChannel(name)).value_or(false);
    if (!isCreated || name != ChannelName(type)) co_return;
    const auto answered = [this, type, endAction](std::optional<Channel> channel) {
        if (!channel) return;
        if (type == guildChannel) {
            JoinGuildChannel(*channel);
        } else {
            ChatClient::Ins().Subscribe(*channel);
            LoadHistory(worldChannel); // it had one if only the first look-up was lost
        }
        endAction();
    };
    LookUp(type, {this, answered});
}

// ---- the world's channels

void ChatManager::MoveChannel(int number, Callback<> endAction) {
    chatChannelNum = number;
    Preferences::SetInt("ChatChannel", number);
    chat_data_list_w = {};
    RefreshWindow(number);
    if (!IsChatOn()) return endAction();

    const auto found = [this, endAction](Channel channel) {
        ChatClient::Ins().Subscribe(channel);
        LoadHistory(worldChannel, endAction);
    };
    if (const auto left = std::exchange(channelList[worldChannel], {})) ChatClient::Ins().Unsubscribe(*left);
    LookUpOrCreate(worldChannel, {this, found}, endAction);
}

// ---- the guild's channel

void ChatManager::FollowGuild() {
    if (ChannelName(guildChannel) != guildChannelName || !Data().Guild) LeaveGuildChannel();
    if (!ChatClient::Ins().IsSubscribed(channelList[guildChannel].value_or(""))) SubscribedGuildChannel(true);
}

void ChatManager::SubscribedGuildChannel(bool on) {
    if (!on) return LeaveGuildChannel();
    if (IsChatOn()) LookUpOrCreate(guildChannel, {this, &ChatManager::JoinGuildChannel});
}

void ChatManager::JoinGuildChannel(Channel channel) {
    ChatClient::Ins().Subscribe(channel);
    GuildChannelConnect();
}

void ChatManager::LeaveGuildChannel() {
    if (const auto left = std::exchange(channelList[guildChannel], {})) ChatClient::Ins().Unsubscribe(*left);
    guildChannelName.clear();
    chat_data_list_g = {};
    RefreshWindow(Model::p_chat_data::guildChannelNum);
}

// ---- histories

void ChatManager::ChannelConnect() {
    if (!IsChatOn()) return;
    co_channel_connect.Stop();
    co_channel_connect = Start(CoChannelConnect());
}

Routine ChatManager::CoChannelConnect() {
    constexpr int maxWaits = 4;
    for (int waits = 0; !channelList[worldChannel]; ++waits) {
        if (waits == maxWaits) co_return;
        if (waits == 1) TryAgain();
        co_await RealSeconds(1);
    }
    ChooseLanguage();
    chat_data_list_w = {};
    LoadHistory(worldChannel);
    GuildChannelConnect();
}

/// Repeats the first step that has failed on the way to the world's channel.
void ChatManager::TryAgain() {
    if (user) return OnConnected();
    if (!isConnecting) Start(CoConnect({}));
}

void ChatManager::GuildChannelConnect() {
    chat_data_list_g = {};
    if (!Data().Guild) return;
    if (!channelList[guildChannel].value_or("").empty()) return LoadHistory(guildChannel);
    channelList[guildChannel] = "";
    SubscribedGuildChannel(true);
}

void ChatManager::LoadHistory(int type, Callback<> endAction) {
    const std::string id = channelList[type].value();
    const auto loaded = [this, type, id, endAction](ChatClient::Messages messages) {
        if (messages && channelList[type] == id) ShowHistory(type, *messages);
        endAction();
    };
    ChatClient::Ins().GetMessages(id, historyLength, {this, loaded});
}

void ChatManager::ShowHistory(int type, const std::vector<ChatClient::Message>& messages) {
    MessagesOf(type).hasHistory = true;
    for (const ChatClient::Message& message : messages) ShowChannel(message, false);
    RefreshWindow(type == guildChannel ? Model::p_chat_data::guildChannelNum : chatChannelNum);
}

void ChatManager::RefreshWindow(int channel_num) {
    if (chatCtr && chatCtr->Showing()) chatCtr->Refresh(channel_num);
}
