#pragma once

#include "core/Json.h"
#include "engine/Object.h"

#include <nlohmann/json_fwd.hpp>

/// What the game's state asks of the game server. The server-call layer provides it; without one, nothing is
/// sent.
class ServerCalls : public Component {
public:
    static ServerCalls& Ins();
    static void Provide(Ref<ServerCalls> calls);

    /// Whether the server can be used. While there is no network, this goes on until there is.
    virtual Task<bool> GetNetworkState(bool onlySeverCheck) = 0;
    /// Posts a form and gives the answer, or none when it got lost on the way. An unreadable answer is a
    /// failure.
    virtual Task<std::shared_ptr<Document>> Post(std::string endpoint, nlohmann::ordered_json form,
                                                 double timeout) = 0;

    /// Fetches the hit points of the monsters in the player's current stage.
    virtual void GetStageHp(Call<> end) = 0;
    virtual void MissionCheck(int missionId, const BigInteger& total, Call<int> end = {}) = 0;
    virtual void MissionCheckPlus(int missionId, int count, Call<int> end = {}) = 0;
    /// Calls back with true once the server has answered, with false when the report may be lost.
    virtual void GuildMissionCheck(int missionId, int count, Call<bool> end = {}) = 0;
    virtual void EventCheck(int questId, int count, bool isAdd, Call<> end = {}) = 0;

    /// Posts a table to the balance server on the developer's own machine. Nobody waits for the answer.
    virtual void PostToBalanceServer(std::string endpoint, nlohmann::ordered_json form) = 0;
};
