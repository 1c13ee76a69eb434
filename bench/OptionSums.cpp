#include "core/state/OptionSums.h"
#include "core/state/DataManager.h"

#include <benchmark/benchmark.h>

// The stat sums of a player late in the game: units, relics and gear give some 600 contributions.

static DataManager& LatePlayer() {
    DataManager& data = Data();
    if (data.Guild) return data;
    for (int i = 0; i < 600; ++i)
        data.p_unit_option_list.push_back(
            std::make_shared<Model::p_option>(State::OPTION(271001 + i % 75), 1'000'000 * i, 1, 0));
    data.Guild = std::make_shared<Model::p_guild>();
    for (int i = 0; i < 10; ++i) {
        auto kind = std::make_shared<Model::r_guild_treasure>();
        kind->treasure_id = i;
        kind->effect_id = State::OPTION(271001 + i);
        data.r_guild_treasure_list.push_back(kind);
        auto treasure = std::make_shared<Model::p_guild_treasure>();
        treasure->treasure_id = i;
        treasure->treasure_value = 5;
        data.p_guild_treasure_list.push_back(treasure);
    }
    data.AllOption();
    return data;
}

/// One stat's sum, needed at every hit and every price.
static void OneSum(benchmark::State& state) {
    LatePlayer();
    for (auto _ : state) benchmark::DoNotOptimize(Common::OptionValueSum(State::OPTION::BLOW_DAMAGE_UP));
}
BENCHMARK(OneSum);

/// What one stat's sum would cost without the stored totals: a plain loop over the contributions.
static void OneSumByALoop(benchmark::State& state) {
    const auto& options = LatePlayer().p_option_list;
    for (auto _ : state)
        benchmark::DoNotOptimize(Common::OptionValueSum(State::OPTION::BLOW_DAMAGE_UP, options));
}
BENCHMARK(OneSumByALoop);

/// What a change of any source costs: all contributions are joined anew.
static void JoiningAll(benchmark::State& state) {
    DataManager& data = LatePlayer();
    for (auto _ : state) benchmark::DoNotOptimize(data.AllOption().size());
}
BENCHMARK(JoiningAll);

BENCHMARK_MAIN();
