#include "net/DataUpdateManager.h"

void DataUpdateManager::GuildDataGet(Call<> end) {
    Request("api/Guild/GuildDataGetEX")
        .Player()
        .WithoutCode()
        .OnReply(&Reply::GuildDataSet)
        .BlockClicksUntilReceiver(end)
        .BlockedByCaller()
        .ReportEnd(end);
}
