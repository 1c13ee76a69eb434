#pragma once

#include "core/state/EventManager.h"
#include "modes/shared/FightRewards.h"
#include "shell/popups/PopupCtr.h"

/// Items side by side, centred: the style <RewardRow>.
class RewardRow : public Component {
public:
    enum Digits { Short, InFull, Bare }; // "x12.34a", "x12345" or "12345"
    void Show(const Rewards& rewards, Digits digits = Short);
};

/// Shows what a sweep has paid. It opens upon its event, which carries the rewards.
class SweepResultPopup : public PopupCtr {
public:
    void OnCreate() override;

protected:
    explicit SweepResultPopup(EVENT_TYPE sweptEvent)
        : sweptEvent(sweptEvent) {}

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    EVENT_TYPE sweptEvent;
    WeakRef<RewardRow> tableReward;
};
