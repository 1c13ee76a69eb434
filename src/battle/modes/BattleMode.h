#pragma once

#include "battle/BattleUnit.h"
#include "core/state/EventManager.h"
#include "shell/MainSceneState.h"

class BattleSceneManager;
class UnitCtr;

/// A side mode's share of the battle: a component beside BattleSceneManager, which listens for the mode's
/// events and calls Join, End and Leave. In between, the controller asks the mode, and not the stage, who
/// comes next and what a kill is worth.
///
/// A mode has to listen from OnCreate on: fighters go by `mainScene.mode`, so it must get each event before
/// they do. Only the arena, which has fighters of its own, may listen later.
class BattleMode : public Component {
public:
    bool IsFighting() const { return mainScene.IsFighting(mode_); }

    // ---- what the controller asks
    /// Sets up the next opponent.
    virtual void Spawn(UnitCtr& /*monster*/) {}
    /// Called when a fighter has lost its last hit point. Unless the mode says otherwise, it pays like a boss
    /// of the stage.
    virtual void OnKilled(const Model::battle_unit& unit);
    /// Called when the opponent has fallen and the hero's swing is over. Ends the mode's fight if no other
    /// opponent comes, and returns whether that is so.
    virtual bool EndAfterLastOpponent() { return false; }

protected:
    explicit BattleMode(Mode mode)
        : mode_(mode) {}

    /// Stops the stage and switches the back key off.
    void Join();
    /// Ends the fight: whatever fighters still do no longer counts.
    void End();
    /// Gives the battle back to the stage.
    void Leave();

    BattleSceneManager& Battle() const;

private:
    const Mode mode_;
};
