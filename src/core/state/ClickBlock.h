#pragma once

#include "core/state/Hooks.h"

/// Nothing can be tapped for as long as one of these lives, and the back key is off. In a step routine it
/// also ends when hiding ends the routine.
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
