#pragma once

#include <string>
#include <string_view>

/// Minutes and seconds with two digits each, and more where it takes them: "05:09".
std::string ClockText(int seconds, std::string_view between = ":");
