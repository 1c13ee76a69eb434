/*
 * Connects the chat client under the account's player id, and sets or cancels the reminders as the
 * game pauses and returns. Init should come before Connect, and does nothing once the client is
 * initialized.
 */
#include "shell/ChatManager.h"

#include "core/state/DataManager.h"
#include "engine/App.h"
#include "engine/World.h"
#include "phone/ServiceSettings.h"
#include "shell/PushManager.h"

#include <nlohmann/json.hpp>

ChatManager& ChatManager::Ins() { return Single<ChatManager>(); }

void ChatManager::OnCreate() {
    World::Keep(object());
    App::OnPause({this, &ChatManager::OnPause});
}

void ChatManager::Init() {
    if (ChatClient::Ins().Initialized()) return;
    ChatClient::Ins().Initialize(ServiceSettings().value("chatProject", ""));
}

void ChatManager::Connect(Call<> endAction) {
    ChatClient::Ins().Connect(DataManager::Ins().p_account->player_id,
                              {this, [this, endAction](std::optional<ChatClient::Member> member) {
                                   // Without a member the earlier `user` stays, and endAction runs
                                   // all the same, so its call doesn't mean success.
                                   if (member) user = member;
                                   endAction();
                               }});
}

/// Reminders call players back who are away.
void ChatManager::OnPause(bool paused) {
    // Checked first, so that a pause during start-up doesn't reach for the push manager before its
    // set-up.
    if (!DataManager::Ins().pushManagerInit) return;
    PushManager& push = PushManager::Ins();
    if (!paused) return push.AllCancelNotificationScedule();
    push.TimeRewardPush();
    push.OfflineRewardPush();
}
