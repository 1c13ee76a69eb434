#pragma once

#include <string>

/// Letters and digits from the system's own source of randomness, fit for keys and secrets.
std::string RandomText(int length);
/// The same of these letters only.
std::string RandomText(int length, std::string_view letters);
