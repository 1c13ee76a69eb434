#include "core/state/RequestTurn.h"

#include <algorithm>
#include <deque>

struct QueueEntry {
    std::weak_ptr<void> holder;
    bool isRepeat;
};
static std::deque<QueueEntry> requestQueue;

RequestTurn::RequestTurn(bool isRepeat)
    : place_(std::make_shared<char>()) {
    auto next = requestQueue.end();
    if (!isRepeat && !requestQueue.empty()) // skips the first one, which may be under way
        next = std::ranges::find(requestQueue.begin() + 1, next, true, &QueueEntry::isRepeat);
    requestQueue.insert(next, {place_, isRepeat});
}

bool RequestTurn::HasCome() const {
    while (!requestQueue.empty() && requestQueue.front().holder.expired()) requestQueue.pop_front();
    return !requestQueue.empty() && requestQueue.front().holder.lock() == place_;
}

void RequestTurn::StartOver() { requestQueue.clear(); }
