#include "core/state/TextRules.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/Utf8.h"

#include <algorithm>

static bool IsBetween(char32_t letter, char32_t from, char32_t to) { return letter >= from && letter <= to; }
static bool IsOneOf(char32_t letter, std::u32string_view letters) {
    return letters.find(letter) != letters.npos;
}

static bool IsWhite(char32_t letter) {
    return IsBetween(letter, '\t', '\r') || IsBetween(letter, 0x2000, 0x200a) ||
           IsOneOf(letter, U" \u0085\u00a0\u1680\u2028\u2029\u202f\u205f\u3000");
}

static bool MayBeShown(char32_t letter) {
    return Common::IsEnglish(letter) || Common::IsInteger(letter) || IsBetween(letter, U'ぁ', U'ゔ') ||
           IsBetween(letter, U'ァ', U'ヴ') || IsBetween(letter, U'一', U'龥') ||
           IsOneOf(letter, U"ー々〆〤") || IsWhite(letter);
}

bool CheckNGWord(std::string_view text) {
    if (text.find_first_not_of(' ') == text.npos) return false;
    if (!std::ranges::all_of(Characters(text), MayBeShown)) return false;
    return std::ranges::none_of(Data().r_ng_word_chat_list,
                                [=](const auto& banned) { return text.find(banned->word) != text.npos; });
}

int NickNameClientCheck(std::string_view nickname) {
    constexpr int badText = -2, blank = -3, tooLong = -4, tooShort = -6;
    const std::u32string letters = Characters(nickname);
    const int korean = int(std::ranges::count_if(letters, Common::IsKorean));
    if (nickname == Message::GetMessage("INPUT_NICKNAME") || std::ranges::any_of(letters, IsWhite))
        return blank;
    const int length = Utf16Length(nickname);
    if (length + korean > 16) return tooLong;
    if (length < 2) return tooShort;
    if (korean > 0 || !std::ranges::all_of(letters, MayBeShown)) return badText;
    const auto isIn = [=](const auto& banned) { return nickname.find(banned->word) != nickname.npos; };
    return std::ranges::any_of(Data().r_ng_word_name_list, isIn) ? badText : 0;
}

namespace Common {

bool IsEnglish(char32_t letter) { return IsBetween(letter, 'a', 'z') || IsBetween(letter, 'A', 'Z'); }

/// True for whole syllables, and for their letters where they stand alone.
bool IsKorean(char32_t letter) {
    return IsBetween(letter, 0xac00, 0xd7a3) || IsBetween(letter, 0x3131, 0x318e);
}

bool IsInteger(char32_t letter) { return IsBetween(letter, '0', '9'); }

} // namespace Common
