#pragma once

#include "core/state/EventManager.h"
#include "engine/motion/Skeleton.h"
#include "modes/arena/ArenaPlayer.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/PayButton.h"

/// One opponent, and the button that asks the server for a duel with it.
class ArenaBattlePopupCtr : public PopupCtr {
public:
    void OnCreate() override;

private:
    void Shown() override;
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void PlayerInfoUpdate();
    void BattleStart();
    void Joined(int battle_uid);
    void Refused();

    // The players as they were when the popup opened: the lists may be loaded anew behind it.
    RankedPlayer attacker;
    RankedPlayer deffender;

    Ref<ArenaPlayer> card;
    Ref<Label> labelIntroduce;
    Ref<Skeleton> figure;
    Ref<PayButton> buttonBattle;
};
