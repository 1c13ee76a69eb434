#pragma once

#include <string_view>

/// Whether a text of the player may be shown to others. It mustn't be blank or contain a banned word, and may
/// have only Latin letters, digits, Japanese, Chinese and white space.
bool CheckNGWord(std::string_view text);

/// Whether a player or a guild may bear this name; 0 is yes. -2: letters or words that aren't allowed, -3:
/// white space, or still the field's placeholder, -4: too long, -6: too short.
int NickNameClientCheck(std::string_view nickname);

namespace Common {
bool IsEnglish(char32_t letter);
bool IsKorean(char32_t letter);
bool IsInteger(char32_t letter);
} // namespace Common
