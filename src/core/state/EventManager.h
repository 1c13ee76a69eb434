#pragma once

#include "core/state/EventType.h"
#include "core/state/Parameter.h"
#include "engine/Object.h"

#include <unordered_map>
#include <vector>

/// Lets services and screens tell each other that something happened. A post calls every handler of the event
/// at once, in the order of registration. Each scene has its own bus, so screens register anew in every
/// scene.
class EventManager : public Component {
public:
    /// Receives the event, who posted it, and what it carries. Screens call theirs OnEvent and register it
    /// for every event they care about; it runs while they are hidden, too.
    using OnBattleEvent = Callback<EVENT_TYPE, Component*, const Parameters&>;

    static EventManager& Ins();

    /// A handler that is registered twice is called twice.
    void AddListener(EVENT_TYPE type, OnBattleEvent listener);
    void AddListener(std::initializer_list<EVENT_TYPE> types, OnBattleEvent listener);
    void PostNotification(EVENT_TYPE type, Component* sender, const Parameters& parameters = {});
    /// Forgets all handlers of an event. Never called by the game, but agreed on with others.
    void RemoveEvent(EVENT_TYPE type);
    /// Forgets the handlers of destroyed owners.
    void RemoveRedundancies();
    /// The number of handlers of all events, those of destroyed owners included.
    size_t ListenerCount() const;

private:
    std::unordered_map<EVENT_TYPE, std::vector<OnBattleEvent>> listeners_;
    int posting_ = 0; // posts that are under way, one within the other
};

/// Posts an event to this scene's handlers.
inline void Post(EVENT_TYPE type, Component* sender, const Parameters& parameters = {}) {
    EventManager::Ins().PostNotification(type, sender, parameters);
}
