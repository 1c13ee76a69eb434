#include "battle/ClockText.h"

static std::string TwoDigits(int number) { return (number < 10 ? "0" : "") + std::to_string(number); }

std::string ClockText(int seconds, std::string_view between) {
    return TwoDigits(seconds / 60) + std::string(between) + TwoDigits(seconds % 60);
}
