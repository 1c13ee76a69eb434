#include "core/state/ServerCalls.h"

#include <nlohmann/json.hpp>

namespace {

struct NoServer : ServerCalls {
    void UpdateUserData(Callback<int>) override {}
    void GetStageHp(Callback<>) override {}
    void MissionCheck(int, const BigInteger&, Callback<int>) override {}
    void MissionCheckPlus(int, int, Callback<int>) override {}
    void GuildMissionCheck(int, int, Callback<bool> end) override { end(false); }
    void EventCheck(int, int, bool, Callback<>) override {}
    void PostToBalanceServer(std::string, nlohmann::ordered_json) override {}
};

WeakRef<ServerCalls> provided;

} // namespace

ServerCalls& ServerCalls::Ins() {
    static NoServer none;
    return provided ? *provided : none;
}

void ServerCalls::Provide(WeakRef<ServerCalls> calls) { provided = calls; }
