#pragma once

#include "core/Json.h"
#include "engine/Object.h"

#include <nlohmann/json_fwd.hpp>

/// What the game's state asks of the game server. The server-call layer provides it; without one, nothing is
/// sent.
class ServerCalls : public Component {
public:
    static ServerCalls& Ins();
    static void Provide(WeakRef<ServerCalls> calls);

    /// Sends the player's progress until there is an answer, and takes over what the answer says.
    virtual void UpdateUserData(Callback<int> end) = 0;
    /// Fetches the hit points of the monsters in the player's current stage.
    virtual void GetStageHp(Callback<> end) = 0;
    virtual void MissionCheck(int missionId, const BigInteger& total, Callback<int> end = {}) = 0;
    virtual void MissionCheckPlus(int missionId, int count, Callback<int> end = {}) = 0;
    /// Calls back with true once the server has or may have booked the report, with false when it got lost.
    virtual void GuildMissionCheck(int missionId, int count, Callback<bool> end = {}) = 0;
    virtual void EventCheck(int questId, int count, bool isAdd, Callback<> end = {}) = 0;

    /// Posts a table to the balance server on the developer's own machine. Nobody waits for the answer.
    virtual void PostToBalanceServer(std::string endpoint, nlohmann::ordered_json form) = 0;
};
