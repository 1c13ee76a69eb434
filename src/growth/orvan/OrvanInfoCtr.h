#pragma once

#include "growth/TabScreen.h"

/// The hero's tab: its levels, enhancements and skills, and the hideout.
class OrvanInfoCtr : public TabScreen {
public:
    void Init() override;
    void Open() override;
    /// The dot on the hideout's tab, every second like that of the bar.
    void Refresh() override;

private:
    Ref<Object> redDotExpedition;
};
