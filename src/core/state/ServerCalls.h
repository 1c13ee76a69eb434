#pragma once

#include "core/Json.h"
#include "engine/Object.h"

#include <nlohmann/json_fwd.hpp>

/// What became of a request.
enum class Delivery {
    Answered,
    Lost, ///< it wasn't carried out, and won't be
    Over, ///< this player can't go on or has signed in anew, so nobody waits for the answer
};

/// What the game's state asks of the game server. The server-call layer provides it; without one, nothing is
/// sent.
class ServerCalls : public Component {
public:
    static ServerCalls& Ins();
    static void Provide(Ref<ServerCalls> calls);

    /// Whether the server can be used. While there is no network, this goes on until there is.
    virtual Task<bool> GetNetworkState(bool onlySeverCheck) = 0;
    /// Posts a form. `read` applies the answer, and says whether it could make it out. When there is none
    /// that it can, the server is asked for it until it's certain what became of the request.
    virtual Task<Delivery> Deliver(std::string endpoint, nlohmann::ordered_json form, double timeout,
                                   bool onlyServerCheck, std::function<bool(const Document&)> read) = 0;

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
