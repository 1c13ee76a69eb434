#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"

/// The name of the preference that keeps the key of the last request for the offline time until the offline
/// time is saved: the server reports it only once. Each player has their own, as another may sign in first.
static std::string UnsavedOfflineTimeKey() {
    return "unheard_absence_" + std::to_string(Data().p_account->player_uid);
}

static void ApplyOfflineTime(Reply& reply) {
    reply.OnCommit([seconds = reply.document.First<int>("OFFLINE_TIME")] {
        Preferences::Delete(UnsavedOfflineTimeKey()); // written to disk together with the offline time
        Data().AddOfflineTime(seconds);
    });
}

void DataUpdateManager::GetOfflineTime(Callback<int> end) {
    Request("api/Profile/GetOfflineTimeEX")
        .Player()
        .InBackground()
        .WithoutCode()
        .OnReply([](Reply& reply) {
            reply.ServerTime();
            ApplyOfflineTime(reply);
        })
        .SaveRequestKey([](const std::string& requestKey) {
            Preferences::SetText(UnsavedOfflineTimeKey(), requestKey);
            Preferences::Save();
        })
        .UntilAnswered()
        .Send(end, 0);
}

Routine DataUpdateManager::RecoverOfflineTime() {
    const std::string requestKey = Preferences::GetText(UnsavedOfflineTimeKey());
    if (requestKey.empty()) co_return;
    const auto call = std::make_shared<ServerCall>("api/Profile/GetOfflineTimeEX");
    call->Player().WithoutCode().OnReply(ApplyOfflineTime);
    co_await QueryOutcome(call, requestKey);
    Preferences::Delete(UnsavedOfflineTimeKey());
}

void DataUpdateManager::CoGetServerTime() {
    Request("api/Start/GetServerTimeEX")
        .InBackground()
        .Concurrent()
        .WithoutCode()
        .OnReply([](Reply& reply) { reply.ServerTime(); })
        .Send();
}

void DataUpdateManager::AdsLoadFail(const std::string& message) {
    Request("api/Common/AdsLoadFailEX")
        .Player()
        .Add("message", message)
        .InBackground()
        .Concurrent()
        .WithoutCode()
        .Send();
}
