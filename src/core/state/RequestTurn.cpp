#include "core/state/RequestTurn.h"

#include <algorithm>
#include <deque>

struct PlaceInLine {
    std::weak_ptr<void> holder;
    bool isRepeat;
};
static std::deque<PlaceInLine> placesInLine;

RequestTurn::RequestTurn(bool isRepeat)
    : place_(std::make_shared<char>()) {
    auto next = placesInLine.end();
    if (!isRepeat && !placesInLine.empty()) // skips the first one, which may be under way
        next = std::ranges::find(placesInLine.begin() + 1, next, true, &PlaceInLine::isRepeat);
    placesInLine.insert(next, {place_, isRepeat});
}

bool RequestTurn::HasCome() const {
    while (!placesInLine.empty() && placesInLine.front().holder.expired()) placesInLine.pop_front();
    return !placesInLine.empty() && placesInLine.front().holder.lock() == place_;
}

void RequestTurn::StartOver() { placesInLine.clear(); }
