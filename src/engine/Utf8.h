#pragma once

#include <string>
#include <string_view>

/// The character that begins at a byte, which moves behind it. Broken input gives the replacement character.
char32_t NextCharacter(std::string_view utf8, size_t& at);

/// All characters of a text.
std::u32string Characters(std::string_view utf8);
