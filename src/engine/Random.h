#pragma once

/// A random whole number from one to the other, both included.
int Random(int from, int to);
/// The same seed gives this thread the same numbers again: for tests.
void SeedRandom(unsigned seed);
