#include "core/state/EventManager.h"

#include "engine/World.h"

COMPONENT(EventManager);

EventManager& EventManager::Ins() { return Single<EventManager>("@EventManager"); }

void EventManager::AddListener(EVENT_TYPE type, OnBattleEvent listener) {
    listeners_[type].push_back(std::move(listener));
}

void EventManager::AddListener(std::initializer_list<EVENT_TYPE> types, OnBattleEvent listener) {
    for (EVENT_TYPE type : types) AddListener(type, listener);
}

void EventManager::PostNotification(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    const auto found = listeners_.find(type);
    if (found == listeners_.end()) return;
    const auto& handlers = found->second;
    bool gone = false;
    ++posting_;
    // A handler may register others for the same event: this post calls them, too.
    for (size_t i = 0; i < handlers.size(); ++i) {
        gone |= !handlers[i];
        handlers[i](type, sender, parameters);
    }
    --posting_;
    if (gone) RemoveRedundancies();
}

void EventManager::RemoveEvent(EVENT_TYPE type) {
    if (const auto found = listeners_.find(type); found != listeners_.end()) found->second.clear();
}

void EventManager::RemoveRedundancies() {
    if (posting_ > 0) return; // a post that is under way goes through them by index
    for (auto& [type, handlers] : listeners_)
        std::erase_if(handlers, [](const OnBattleEvent& handler) { return !handler; });
    std::erase_if(listeners_, [](const auto& entry) { return entry.second.empty(); });
}

size_t EventManager::ListenerCount() const {
    size_t count = 0;
    for (const auto& [type, handlers] : listeners_) count += handlers.size();
    return count;
}
