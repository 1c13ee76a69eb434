#include "engine/Utf8.h"

#include <cstdint>
#include <unicode/utf8.h>

char32_t NextCharacter(std::string_view text, size_t& at) {
    UChar32 code = 0;
    U8_NEXT_OR_FFFD(text.data(), at, text.size(), code);
    return char32_t(code);
}

std::u32string Characters(std::string_view utf8) {
    std::u32string characters;
    for (size_t at = 0; at < utf8.size();) characters += NextCharacter(utf8, at);
    return characters;
}

static int UnitsBegunBy(char byte) { return BeginsCharacter(byte) + (uint8_t(byte) >= 0xf0); }

int Utf16Length(std::string_view utf8) {
    int length = 0;
    for (const char byte : utf8) length += UnitsBegunBy(byte);
    return length;
}

std::string_view CutToUtf16(std::string_view utf8, int units) {
    size_t end = 0;
    while (end < utf8.size() && (units -= UnitsBegunBy(utf8[end])) >= 0) ++end;
    return utf8.substr(0, end);
}
