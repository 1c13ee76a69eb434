#include "engine/Random.h"

#include <random>

// One for each thread: a test's server runs on threads beside the game's.
static thread_local std::mt19937 generator{std::random_device{}()};

int Random(int from, int to) { return std::uniform_int_distribution<int>(from, to)(generator); }

int64_t RandomSum(int count, int from, int to) {
    int64_t sum = 0;
    for (int i = 0; i < count; ++i) sum += Random(from, to);
    return sum;
}

void SeedRandom(unsigned seed) { generator.seed(seed); }
