#include "engine/Utf8.h"

#include <cstdint>

char32_t NextCharacter(std::string_view text, size_t& at) {
    constexpr char32_t broken = 0xfffd;
    const uint8_t first = text[at++];
    if (first < 0x80) return first;
    const int more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : first >= 0xc2 ? 1 : 0;
    char32_t code = first & (0x3f >> more);
    for (int i = 0; i < more; ++i) {
        if (at == text.size() || BeginsCharacter(text[at])) return broken;
        code = code << 6 | (text[at++] & 0x3f);
    }
    const bool valid = more > 0 && code <= 0x10ffff && (code < 0xd800 || code > 0xdfff);
    return valid ? code : broken;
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
