#include "engine/Words.h"

#include <iterator>
#include <sstream>

std::vector<std::string> Words(std::string_view text) {
    std::istringstream stream{std::string(text)};
    return {std::istream_iterator<std::string>(stream), {}};
}
