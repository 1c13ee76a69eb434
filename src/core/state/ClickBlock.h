#pragma once

#include "core/state/Hooks.h"

/// Blocks all taps and the back key for as long as it exists. One in a step routine also ends when hiding its
/// object ends the routine.
class ClickBlock {
public:
    /// What the player sees meanwhile: a spinner if a server lets them wait for long, or what is playing.
    enum Reason { Waiting, Playing };

    explicit ClickBlock(Reason reason = Waiting)
        : reason_(reason) {
        ++counts[reason];
        hooks.setClickPrevention(true);
    }
    ClickBlock(const ClickBlock&) = delete;
    ~ClickBlock() {
        --counts[reason_];
        if (counts[Waiting] + counts[Playing] == 0) hooks.setClickPrevention(false);
    }

    /// Whether taps are blocked because of a server.
    static bool IsWaiting() { return counts[Waiting] > 0; }

private:
    static inline int counts[2] = {};
    const Reason reason_;
};
