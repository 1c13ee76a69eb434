#pragma once

#include "engine/Call.h"

#include <vector>

class Object;

/// What the back key closes: the close actions of all open screens and popups, the newest last. They get the
/// tapped button, or none from the back key.
class BackButtons {
public:
    using Action = Call<Object*>;

    /// On opening. One that is there already becomes the newest.
    void Add(const Action& close) {
        Remove(close);
        list_.push_back(close);
    }
    /// On closing, by whatever way.
    void Remove(const Action& close) { std::erase(list_, close); }
    /// For a way out that closes everything at once.
    void Clear() { list_.clear(); }

    bool empty() const { return !Newest(); }
    /// None when nothing is open.
    Action Newest() const {
        // The owners of some may be gone without having closed.
        for (auto action = list_.rbegin(); action != list_.rend(); ++action)
            if (*action) return *action;
        return {};
    }

private:
    std::vector<Action> list_;
};
