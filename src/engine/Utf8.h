#pragma once

#include <string>
#include <string_view>

/// The characters of a text. Broken input gives replacement characters.
std::u32string Characters(std::string_view utf8);
