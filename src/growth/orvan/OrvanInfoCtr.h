#pragma once

#include "core/state/EventManager.h"
#include "growth/TabScreen.h"

/// The hero's tab: its levels, enhancements and skills, and the hideout.
class OrvanInfoCtr : public TabScreen {
public:
    void Init() override;
    void Open() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void ExpeditionRedDot();

    Ref<Object> redDotExpedition;
};
