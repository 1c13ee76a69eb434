#pragma once

/// A random whole number from one to the other, both included.
int Random(int from, int to);
/// Makes the numbers of this thread repeatable, for tests: the same seed gives the same ones again.
void SeedRandom(unsigned seed);
