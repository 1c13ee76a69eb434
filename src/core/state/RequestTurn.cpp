#include "core/state/RequestTurn.h"

#include <deque>

static std::deque<std::weak_ptr<void>> placesInLine;

RequestTurn::RequestTurn()
    : place_(std::make_shared<char>()) {
    placesInLine.push_back(place_);
}

bool RequestTurn::HasCome() const {
    while (!placesInLine.empty() && placesInLine.front().expired()) placesInLine.pop_front();
    return !placesInLine.empty() && placesInLine.front().lock() == place_;
}

void RequestTurn::StartOver() { placesInLine.clear(); }
