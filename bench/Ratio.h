#pragma once

#include <benchmark/benchmark.h>
#include <ctime>

/// The processor time of this program: what else runs on the machine doesn't count.
inline double ProcessorSeconds() {
    timespec time;
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

/// Runs our way and the bare way alternately. The reported time is ours; "times_bare" is that divided by the
/// time of the bare way. Both return what they have made, so that its removal isn't counted.
void CompareToBare(benchmark::State& state, auto&& ours, auto&& bare) {
    auto seconds = [](auto&& work) {
        double start = ProcessorSeconds();
        auto result = work();
        benchmark::DoNotOptimize(result);
        return ProcessorSeconds() - start;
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
