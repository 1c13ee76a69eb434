#pragma once

#include <string>
#include <string_view>
#include <vector>

/// What stands between the blanks of a text. Files write lists so.
std::vector<std::string> Words(std::string_view text);
