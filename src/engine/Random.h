#pragma once

#include <cstdint>

/// A random whole number between the two, both included.
int Random(int from, int to);
/// The sum of `count` random numbers between the two, both included.
int64_t RandomSum(int count, int from, int to);
/// Makes the numbers of this thread repeatable, for tests: the same seed gives the same ones again.
void SeedRandom(unsigned seed);
