#include "growth/Prices.h"

#include <benchmark/benchmark.h>

// A player late in the game, for whom a coin comes in: how many levels can be paid now?

static LevelPrices LatePrices() {
    LevelPrices prices;
    prices.Set(BigInteger::FromText("4" + std::string(60, '0')), 1.05f, Num::Percent(150'000'000));
    return prices;
}

static void PayableLevels(benchmark::State& state) {
    LevelPrices prices = LatePrices();
    BigInteger gold = prices.Total(990);
    for (auto _ : state) {
        gold += 1'000'000;
        benchmark::DoNotOptimize(prices.PayableLevels(gold, 1000));
    }
}
BENCHMARK(PayableLevels);

/// Works out all prices, as after a level-up or when a discount has changed.
static void AllPricesAnew(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(LatePrices().Total(1000));
}
BENCHMARK(AllPricesAnew)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
