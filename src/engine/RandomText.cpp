#include "engine/RandomText.h"

#include <random>

std::string RandomText(int length) {
    return RandomText(length, "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789");
}

std::string RandomText(int length, std::string_view letters) {
    std::random_device random;
    std::uniform_int_distribution<size_t> any(0, letters.size() - 1);
    std::string text;
    while (text.size() < size_t(length)) text += letters[any(random)];
    return text;
}
