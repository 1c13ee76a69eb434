#include "core/state/ServerCalls.h"

#include <nlohmann/json.hpp>

namespace {

struct Quiet : ServerCalls {
    void UpdateUserData(Call<int>) override {}
    void GetStageHp(Call<>) override {}
    void MissionCheck(int, const BigInteger&, Call<int>) override {}
    void MissionCheckPlus(int, int, Call<int>) override {}
    void GuildMissionCheck(int, int, Call<bool> end) override { end(false); }
    void EventCheck(int, int, bool, Call<>) override {}
    void PostToBalanceServer(std::string, nlohmann::ordered_json) override {}
};

Ref<ServerCalls> provided;

} // namespace

ServerCalls& ServerCalls::Ins() {
    static Quiet quiet;
    return provided ? *provided : quiet;
}

void ServerCalls::Provide(Ref<ServerCalls> calls) { provided = calls; }
