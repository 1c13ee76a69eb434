#pragma once

#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/Portrait.h"

/// The display below a duel: who fights whom. It catches all taps, and contains the two result popups.
class ArenaBattleInfoCtr : public ScreenCtr {
public:
    void Init() override;

private:
    void OnJoin(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnEnd();
    void ShowSide(std::string_view side, const Parameter& account, const Parameter& rank);
};

/// The display above a duel: the hit points of both, and the clock, which ends the duel if nobody dies.
class ArenaBattleTopInfoCtr : public ScreenCtr {
public:
    void Init() override;

private:
    struct Side {
        WeakRef<Portrait> profile;
        WeakRef<Sprite> bar;
        WeakRef<Sprite> trail; // follows the bar slowly, to show the last damage
        WeakRef<Label> labelHp;
        Tween trailing;

        void Bind(Component& display, const std::string& path);
        void Begin(const Model::p_account_arena& account);
        void ShowHp(const BigInteger& hp, const BigInteger& maxHp);
    };
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    Routine TimerUpdate();

    Side attacker;
    Side deffender;
    WeakRef<Label> labelTime;
    RoutineHandle timer;
};
