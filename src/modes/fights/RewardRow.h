#pragma once

#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "shell/popups/PopupCtr.h"

using Rewards = std::vector<Model::reward>;

/// What the player will have of a reward's item.
BigInteger BalanceWith(const Model::reward& reward);
/// Those of which there is anything.
Rewards WithoutEmpty(Rewards rewards);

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
