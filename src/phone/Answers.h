#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

// A desktop has none of the services of a phone. What stands in for them answers as "phone.json" in the
// game's folder says: {"signIn": "cancelled", "advert": "none"}. The file is read at every question, so that
// each outcome can be played while the game runs.

/// The answer of one service; the usual one where the file doesn't give any.
std::string PhoneAnswer(std::string_view service, std::string_view usual);
nlohmann::ordered_json PhoneAnswers();
