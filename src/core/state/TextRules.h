#pragma once

#include <string_view>

/// Whether a text of the player may be shown to others: Latin letters, digits, Japanese and Chinese only, and
/// no banned word.
bool CheckNGWord(std::string_view text);

namespace Common {
bool IsEnglish(char32_t letter);
bool IsKorean(char32_t letter);
bool IsInteger(char32_t letter);
} // namespace Common
