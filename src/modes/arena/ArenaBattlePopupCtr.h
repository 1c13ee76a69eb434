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
    void OnOpened() override { ShowTicket(); }
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void PlayerInfoUpdate();
    /// Shows whether the player has a ticket. This is only a hint: the server decides.
    void ShowTicket();
    void BattleStart();
    void OnJoined(int battle_uid);
    void OnRefused();

    // The players as they were when the popup opened: the lists may be loaded anew behind it.
    RankedPlayer attacker;
    RankedPlayer deffender;

    WeakRef<ArenaPlayer> card;
    WeakRef<Label> labelIntroduce;
    WeakRef<Skeleton> figure;
    WeakRef<PayButton> buttonBattle;
};
