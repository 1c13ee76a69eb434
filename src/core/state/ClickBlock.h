#pragma once

#include "core/state/Hooks.h"

/// Blocks all taps and the back key for as long as it exists. One in a step routine also ends when hiding its
/// object ends the routine.
class ClickBlock {
public:
    ClickBlock() {
        ++count;
        hooks.setClickPrevention(true);
    }
    ClickBlock(const ClickBlock&) = delete;
    ~ClickBlock() {
        if (--count == 0) hooks.setClickPrevention(false);
    }

private:
    static inline int count = 0;
};
