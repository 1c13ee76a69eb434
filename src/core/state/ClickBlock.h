#pragma once

#include "core/state/Hooks.h"
#include "core/state/ServerWait.h"

#include <optional>

/// Blocks all taps and the back key for as long as it exists. One in a step routine also ends when hiding its
/// object ends the routine.
class ClickBlock {
public:
    /// Whether the player waits for a server meanwhile, or watches what is playing.
    enum Reason { Waiting, Playing };

    explicit ClickBlock(Reason reason = Waiting) {
        if (reason == Waiting) wait_.emplace();
        ++count;
        hooks.setClickPrevention(true);
    }
    ClickBlock(const ClickBlock&) = delete;
    ~ClickBlock() {
        if (--count == 0) hooks.setClickPrevention(false);
    }

private:
    static inline int count = 0;
    std::optional<ServerWait> wait_;
};
