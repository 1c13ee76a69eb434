#include "engine/Preferences.h"
#include "net/DataUpdateManager.h"

/// The name of the preference that allows to ask again for an absence until it is saved: the server reports
/// each absence only once. Each player has their own, as another may sign in first.
static std::string UnheardAbsence() {
    return "unheard_absence_" + std::to_string(Data().p_account->player_uid);
}

static void TakeAbsence(Reply& reply) {
    reply.Note([seconds = reply.document.First<int>("OFFLINE_TIME")] {
        Preferences::Delete(UnheardAbsence()); // written to disk together with the absence
        Data().AddAbsence(seconds);
    });
}

void DataUpdateManager::GetOfflineTime(Call<int> end) {
    Request("api/Profile/GetOfflineTimeEX")
        .Player()
        .WithoutCode()
        .OnReply([](Reply& reply) {
            reply.ServerTime();
            TakeAbsence(reply);
        })
        .KeepQuestion([](const std::string& question) {
            Preferences::SetText(UnheardAbsence(), question);
            Preferences::Save();
        })
        .UntilAnswered()
        .Report(end, 0);
}

Routine DataUpdateManager::RecallAbsence() {
    const std::string question = Preferences::GetText(UnheardAbsence());
    if (question.empty()) co_return;
    const auto call = std::make_shared<ServerCall>("api/Profile/GetOfflineTimeEX");
    call->WithoutCode().OnReply(TakeAbsence);
    co_await AskWhatBecame(call, question);
    Preferences::Delete(UnheardAbsence());
}

void DataUpdateManager::CoGetServerTime() {
    Request("api/Start/GetServerTimeEX")
        .OutOfTurn()
        .WithoutCode()
        .OnReply([](Reply& reply) { reply.ServerTime(); })
        .Send();
}

void DataUpdateManager::AdsLoadFail(const std::string& message) {
    Request("api/Common/AdsLoadFailEX").Player().Add("message", message).OutOfTurn().WithoutCode().Send();
}
