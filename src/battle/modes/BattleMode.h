#pragma once

#include "battle/BattleUnit.h"
#include "core/state/EventManager.h"
#include "shell/MainSceneState.h"

class BattleSceneManager;
class UnitCtr;

/// A side mode's share of the battle: a component beside BattleSceneManager, which listens for the mode's
/// events and calls Join, End and Leave. In between, the controller asks it in place of the stage who comes
/// next and what a kill is worth. It listens from OnCreate on, and so hears of them before the fighters do,
/// who go by `mainScene.mode`; only the arena, which has fighters of its own, may listen later.
class BattleMode : public Component {
public:
    bool IsFighting() const { return mainScene.IsFighting(mode_); }

    // ---- what the controller asks
    /// Puts up the next opponent.
    virtual void Spawn(UnitCtr& /*monster*/) {}
    /// A fighter has lost its last hit point. It pays like a boss of the stage.
    virtual void Killed(const Model::battle_unit& unit);
    /// The opponent has fallen and the hero's swing is over. Whether another one comes.
    virtual bool GoesOn() { return true; }

protected:
    explicit BattleMode(Mode mode)
        : mode_(mode) {}

    /// Stops the stage and switches the back key off.
    void Join();
    /// Nothing that fighters still do counts from now on.
    void End();
    /// The battle is the stage's again.
    void Leave();

    BattleSceneManager& Battle() const;

private:
    const Mode mode_;
};
