#pragma once

#include "core/state/EventManager.h"
#include "modes/fights/Rewards.h"
#include "shell/popups/PopupCtr.h"

/// Of the style <RewardRow>: up to three items side by side, in its middle.
class RewardRow : public Component {
public:
    enum Digits { Short, InFull, Bare }; // "x12.34a", "x12345" or "12345"
    void Show(const Rewards& rewards, Digits digits = Short);
};

/// What a sweep has paid. It opens at its event, which carries the rewards.
class SweepResultPopup : public PopupCtr {
public:
    void OnCreate() override;

protected:
    explicit SweepResultPopup(EVENT_TYPE sweptEvent)
        : sweptEvent(sweptEvent) {}

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    EVENT_TYPE sweptEvent;
    Ref<RewardRow> tableReward;
};
