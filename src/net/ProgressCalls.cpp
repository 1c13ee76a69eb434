#include "net/DataUpdateManager.h"

#include <nlohmann/json.hpp>

static std::array<int, 3> CurrentStage() {
    const Model::p_stage& at = *Data().p_stage;
    return {at.continent_id, at.chapter, at.cur_stage};
}

void DataUpdateManager::GetStageHp(Callback<> end) {
    const auto asked = std::make_shared<std::array<int, 3>>();
    Request("api/Value/GetStageHpEX")
        .WhenSent([asked](ServerCall& call) {
            *asked = CurrentStage();
            const auto [continent, chapter, stage] = *asked;
            call.Player().Add("continent_id", continent).Add("chapter", chapter).Add("stage", stage);
        })
        .InBackground()
        .Concurrent()
        .WithoutCode()
        .OnSuccess([asked](Reply& reply) {
            if (*asked == CurrentStage()) reply.Replace(Data().r_stage_hp);
        })
        .UntilAnswered()
        .Send(
            [=, this](int) {
                if (*asked != CurrentStage()) return GetStageHp(end); // the player has moved on meanwhile
                end();
            },
            {});
}

// The result codes of the following reports are ignored: nobody needs them.

void DataUpdateManager::MissionCheck(int missionId, const BigInteger& total, Callback<int> end) {
    Request("api/Mission/MissionCheckEX")
        .Player()
        .Add("mission_id", missionId)
        .Add("count", total)
        .InBackground()
        .Concurrent()
        .WithoutCode()
        .Send(end, 0);
}

void DataUpdateManager::MissionCheckPlus(int missionId, int count, Callback<int> end) {
    Request("api/Mission/MissionCheckPlusEX")
        .Player()
        .Add("mission_id", missionId)
        .Add("count", count)
        .InBackground()
        .Concurrent()
        .WithoutCode()
        .Send(end, 0);
}

void DataUpdateManager::GuildMissionCheck(int missionId, int count, Callback<bool> end) {
    Request("api/Guild/GuildMissionCheckEX")
        .Player()
        .Add("mission_id", missionId)
        .Add("count", count)
        .ServerState()
        .InBackground()
        .Concurrent()
        .CodeIn("RT")
        .Send([end](int) { end(true); }, [end] { end(false); }, [end] { end(true); });
}

void DataUpdateManager::PostToBalanceServer(std::string endpoint, Form form) {
    Packet packet;
    Common::CallPacketContaner(packet, form);
    HttpPost("http://127.0.0.1:44333/" + endpoint, packet.body, packet.headers);
}
