#pragma once

#include "engine/Callback.h"

#include <algorithm>
#include <vector>

class Object;

/// The close actions of all open screens and popups; the back key runs the last one. A new action comes after
/// the older ones, but before those of screens that lie in front. Each gets the tapped button, or none from
/// the back key.
class BackStack {
public:
    using Action = Callback<Object*>;
    enum Layer { UnderScreens, AmongScreens, InCenterUI, OverScreens, OverAll };

    /// Adds the close action of a screen that opens, or makes it the newest of its layer again.
    void Add(const Action& close, Layer layer = AmongScreens) {
        Remove(close);
        const auto inFront = [=](const Entry& each) { return each.layer > layer; };
        list_.insert(std::ranges::find_if(list_, inFront), {close, layer});
    }
    /// Removes the action of a screen that closes, in whatever way.
    void Remove(const Action& close) {
        std::erase_if(list_, [&](const Entry& each) { return each.close == close; });
    }
    /// Forgets all actions, after everything was closed at once.
    void Clear() { list_.clear(); }

    bool empty() const { return !Newest(); }
    /// The action that the back key would run; none when nothing is open.
    Action Newest() const {
        // The owner of an action may have been destroyed without closing.
        for (auto entry = list_.rbegin(); entry != list_.rend(); ++entry)
            if (entry->close) return entry->close;
        return {};
    }

private:
    struct Entry {
        Action close;
        Layer layer;
    };
    std::vector<Entry> list_;
};
