#pragma once

#include "core/model/ReferenceGrowth.h"

#include <string>
#include <string_view>
#include <vector>

/// The texts of the player's language, looked up by their keys.
namespace Message {

/// The table in Message.cpp tells what belongs to each.
enum TRANSLATION { KR, JP, EN, CN, TW };

/// The codes of all languages, as the preference "GameLang" has them.
std::vector<std::string> Languages();

/// The language of the latest lookup, which follows the preference "GameLang".
extern TRANSLATION Translation;

/// The text of a key, with "#value1", "#value2" ... replaced by the values. Returns the key if it is unknown.
/// A text that is empty in the player's language comes back empty, or as the key if there are values for it.
std::string GetMessage(std::string_view keyword, const std::vector<std::string>& values = {});

/// The text of a key whose only placeholder is "#value", replaced by the value.
std::string GetMessageWith(std::string_view keyword, std::string_view value);

/// The name of a stat with its value, such as "Attack 25%".
std::string GetOptionMsg(const Model::r_option& option, int value);

// The kinds of sign-in, as the server knows them.
inline constexpr std::string_view loginGuest = "guest";
inline constexpr std::string_view loginGoogle = "google";
inline constexpr std::string_view loginApple = "apple";

} // namespace Message
