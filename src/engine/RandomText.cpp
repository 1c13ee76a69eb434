#include "engine/RandomText.h"

#include <random>

std::string RandomText(int length) {
    constexpr std::string_view letters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";
    std::random_device random;
    std::uniform_int_distribution<size_t> any(0, letters.size() - 1);
    std::string text;
    while (text.size() < size_t(length)) text += letters[any(random)];
    return text;
}
