#pragma once

#include <string>
#include <string_view>

/// The character at `at`, which moves behind it. Broken input gives a replacement character.
char32_t NextCharacter(std::string_view text, size_t& at);
/// Whether a character begins with this byte, rather than going on.
inline bool BeginsCharacter(char byte) { return (byte & 0xc0) != 0x80; }

/// The characters of a text. Broken input gives replacement characters.
std::u32string Characters(std::string_view utf8);

/// As servers count: letters beyond the first 65,536 take two units.
int Utf16Length(std::string_view utf8);
/// The whole characters at its start that fit into so many units.
std::string_view CutToUtf16(std::string_view utf8, int units);
