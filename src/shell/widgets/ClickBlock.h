#pragma once

#include "core/state/Hooks.h"

/// Nothing can be tapped for as long as it lives. In a step routine it also ends when hiding ends the
/// routine.
class ClickBlock {
public:
    ClickBlock() { hooks.setClickPrevention(true); }
    ClickBlock(const ClickBlock&) = delete;
    ~ClickBlock() { hooks.setClickPrevention(false); }
};
