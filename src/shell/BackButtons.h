#pragma once

#include "engine/Call.h"

#include <algorithm>
#include <vector>

class Object;

/// What the back key closes: the close actions of all open screens and popups, the newest last, but before
/// what lies in front of it. They get the tapped button, or none from the back key.
class BackButtons {
public:
    using Action = Call<Object*>;
    enum Place { UnderScreens, AmongScreens, InCenterUI, OverScreens, OverAll };

    /// On opening. One that is there already becomes the newest of its place.
    void Add(const Action& close, Place place = AmongScreens) {
        Remove(close);
        const auto inFront = [=](const Entry& each) { return each.place > place; };
        list_.insert(std::ranges::find_if(list_, inFront), {close, place});
    }
    /// On closing, by whatever way.
    void Remove(const Action& close) {
        std::erase_if(list_, [&](const Entry& each) { return each.close == close; });
    }
    /// For a way out that closes everything at once.
    void Clear() { list_.clear(); }

    bool empty() const { return !Newest(); }
    /// None when nothing is open.
    Action Newest() const {
        // The owners of some may be gone without having closed.
        for (auto entry = list_.rbegin(); entry != list_.rend(); ++entry)
            if (entry->close) return entry->close;
        return {};
    }

private:
    struct Entry {
        Action close;
        Place place;
    };
    std::vector<Entry> list_;
};
