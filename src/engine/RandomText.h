#pragma once

#include <string>

/// Letters and digits from the system's own source of randomness, fit for keys and secrets.
std::string RandomText(int length);
