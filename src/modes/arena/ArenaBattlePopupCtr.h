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
    void OnOpened() override;
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void PlayerInfoUpdate();
    void BattleStart();
    void OnJoined(int battle_uid);
    void Refused();

    // The players as they were when the popup opened: the lists may be loaded anew behind it.
    RankedPlayer attacker;
    RankedPlayer deffender;

    WeakRef<ArenaPlayer> card;
    WeakRef<Label> labelIntroduce;
    WeakRef<Skeleton> figure;
    WeakRef<PayButton> buttonBattle;
};
