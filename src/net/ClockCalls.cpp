#include "net/DataUpdateManager.h"

void DataUpdateManager::GetOfflineTime(Call<int> end) {
    Request("api/Profile/GetOfflineTimeEX")
        .Player()
        .WithoutCode()
        .OnReply([](Reply& reply) {
            reply.ServerTime();
            reply.Note([seconds = reply.document.First<int>("OFFLINE_TIME")] { Data().AddAbsence(seconds); });
        })
        .UntilAnswered()
        .Report(end, 0);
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
