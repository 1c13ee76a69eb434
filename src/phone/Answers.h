#pragma once

#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>

// A desktop has none of the services of a phone. The classes of this folder stand in for them, and answer as
// "phone.json" in the game's folder says: {"signIn": "cancelled", "advert": "none"}. The file is read for
// every answer, so that each outcome can be tried while the game runs.

/// How a service answers according to "phone.json"; `usual` when the file doesn't say.
std::string PhoneAnswer(std::string_view service, std::string_view usual);
/// All of "phone.json"; an empty object without the file. While it's only half written, its last readable
/// content still counts.
nlohmann::ordered_json PhoneAnswers();
