#pragma once

#include <string>
#include <string_view>

/// Reads the character at `at`, and moves `at` behind it. Broken input gives a replacement character.
char32_t NextCharacter(std::string_view text, size_t& at);
/// Whether a character begins with this byte; if not, the byte continues one.
inline bool BeginsCharacter(char byte) { return (byte & 0xc0) != 0x80; }

/// The characters of a text. Broken input gives replacement characters.
std::u32string Characters(std::string_view utf8);

/// The length as servers count it: letters beyond the first 65,536 take two units.
int Utf16Length(std::string_view utf8);
/// The longest beginning of the text that fits into this many UTF-16 units without cutting a character.
std::string_view CutToUtf16(std::string_view utf8, int units);
