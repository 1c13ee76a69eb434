#pragma once

#include <benchmark/benchmark.h>
#include <chrono>

/// Runs our way and the bare way alternately. The reported time is ours; "times_bare" is that divided by the
/// time of the bare way. Both return what they have made, so that its removal isn't counted.
void CompareToBare(benchmark::State& state, auto&& ours, auto&& bare) {
    auto seconds = [](auto&& work) {
        auto start = std::chrono::steady_clock::now();
        auto result = work();
        benchmark::DoNotOptimize(result);
        return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    };
    double oursTotal = 0, bareTotal = 0;
    for (auto _ : state) {
        bareTotal += seconds(bare);
        double time = seconds(ours);
        oursTotal += time;
        state.SetIterationTime(time);
    }
    state.counters["times_bare"] = oursTotal / bareTotal;
}
