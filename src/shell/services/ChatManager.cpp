#include "shell/services/ChatManager.h"

#include "core/state/DataManager.h"
#include "engine/App.h"
#include "engine/World.h"
#include "net/Define.h"
#include "phone/ServiceSettings.h"
#include "shell/services/PushManager.h"

#include <nlohmann/json.hpp>

ChatManager& ChatManager::Ins() { return Single<ChatManager>(); }

void ChatManager::OnCreate() {
    World::Keep(object());
    App::OnPause({this, &ChatManager::OnPause});
}

/// Each live edition has channels of its own; all test servers share theirs.
static std::string ChatName(State::SERVER_TYPE server) {
    if (server == State::SERVER_TYPE::LIVE) return "Fennmoor";
    if (server == State::SERVER_TYPE::GLOBAL_LIVE) return "Fennmoor_Global";
    return "TEST_Test";
}

void ChatManager::Init() {
    if (ChatClient::Ins().Initialized()) return;
    ChatClient::Ins().Initialize(ServiceSettings().value("chatProject", ""));
    chatName = ChatName(Define::Ins().server_type);
}

void ChatManager::Connect(Call<> endAction) {
    const auto answered = [this, endAction](std::optional<ChatClient::Member> member) {
        if (member) user = member;
        endAction();
    };
    ChatClient::Ins().Connect(DataManager::Ins().p_account->player_id, {this, answered});
}

void ChatManager::FollowGuild() { SubscribedGuildChannel(Data().Guild != nullptr); }

void ChatManager::SubscribedGuildChannel(bool on) {
    if (!on) channelList[guildChannel].reset();
}

void ChatManager::CreateChannel(int, Call<>) {} // the client has no service yet to ask

/// Reminders call players back who are away.
void ChatManager::OnPause(bool paused) {
    if (!DataManager::Ins().pushManagerInit) return;
    PushManager& push = PushManager::Ins();
    if (!paused) return push.AllCancelNotificationScedule();
    push.TimeRewardPush();
    push.OfflineRewardPush();
}
