#pragma once

/// A random whole number from one to the other, both included.
int Random(int from, int to);
