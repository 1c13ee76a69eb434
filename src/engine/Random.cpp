#include "engine/Random.h"

#include <random>

int Random(int from, int to) {
    static std::mt19937 generator{std::random_device{}()};
    return std::uniform_int_distribution<int>(from, to)(generator);
}
