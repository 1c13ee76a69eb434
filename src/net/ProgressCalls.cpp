#include "net/DataUpdateManager.h"

#include <nlohmann/json.hpp>

void DataUpdateManager::GetStageHp(Call<> end) {
    Request("api/Value/GetStageHpEX")
        .WhenSent([](ServerCall& call) {
            const Model::p_stage& stage = *DataManager::Ins().p_stage;
            call.Player()
                .Add("continent_id", stage.continent_id)
                .Add("chapter", stage.chapter)
                .Add("stage", stage.cur_stage);
        })
        .WithoutCode()
        .OnSuccess([](Reply& reply) { reply.Replace(DataManager::Ins().r_stage_hp); })
        .UntilAnswered()
        .ReportAnswer(end);
}

// The server's code for these reports says nothing that anybody needs.

void DataUpdateManager::MissionCheck(int missionId, const BigInteger& total, Call<int> end) {
    Request("api/Mission/MissionCheckEX")
        .Player()
        .Add("mission_id", missionId)
        .Add("count", total)
        .WithoutCode()
        .Report(end, 0);
}

void DataUpdateManager::MissionCheckPlus(int missionId, int count, Call<int> end) {
    Request("api/Mission/MissionCheckPlusEX")
        .Player()
        .Add("mission_id", missionId)
        .Add("count", count)
        .WithoutCode()
        .Report(end, 0);
}

void DataUpdateManager::GuildMissionCheck(int missionId, int count, Call<bool> end) {
    Request("api/Guild/GuildMissionCheckEX")
        .Player()
        .Add("mission_id", missionId)
        .Add("count", count)
        .ServerState()
        .CodeIn("RT")
        .Report([end](int) { end(true); }, [end] { end(false); });
}

void DataUpdateManager::PostToBalanceServer(std::string endpoint, Form form) {
    Packet packet;
    Common::CallPacketContaner(packet, form);
    HttpPost("http://127.0.0.1:44333/" + endpoint, packet.body, packet.headers);
}
