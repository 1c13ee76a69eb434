#pragma once

#include <string>
#include <string_view>

/// The service that finds out which advert brought a player, and what the player then does. Here it only
/// writes to the log.
namespace Attribution {
void Start(std::string_view appToken, bool production);

struct Event {
    std::string token;
    double revenue = 0;
    std::string currency; // empty: no revenue
};
void Track(const Event& event);
} // namespace Attribution
