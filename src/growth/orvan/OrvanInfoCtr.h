#pragma once

#include "growth/TabScreen.h"

/// The hero's tab: its levels, enhancements and skills, and the hideout.
class OrvanInfoCtr : public TabScreen {
public:
    void Init() override;
    void Open() override;
    /// Shows or hides the red dot on the hideout's tab; called every second.
    void Refresh() override;

private:
    WeakRef<Object> redDotExpedition;
};
