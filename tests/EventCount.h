#pragma once

#include "core/state/DataManager.h"

/// Counts the events of some kinds that are posted in this scene from now on.
class EventCount {
public:
    EventCount(std::initializer_list<EVENT_TYPE> types) {
        EventManager::Ins().AddListener(
            types, {&Data(), [count = count_](EVENT_TYPE, Component*, const Parameters&) { ++*count; }});
    }
    int operator()() const { return *count_; }

private:
    std::shared_ptr<int> count_ = std::make_shared<int>(0);
};
