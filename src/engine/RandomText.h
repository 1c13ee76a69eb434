#pragma once

#include <string>

/// A random text of letters and digits from the system's own source of randomness, fit for keys and secrets.
std::string RandomText(int length);
/// A random text of these letters only, just as fit for keys and secrets.
std::string RandomText(int length, std::string_view letters);
