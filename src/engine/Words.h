#pragma once

#include <string>
#include <string_view>
#include <vector>

/// Splits a text at its blanks, as files write lists.
std::vector<std::string> Words(std::string_view text);
