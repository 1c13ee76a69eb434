#pragma once

#include "battle/BattleUnit.h"
#include "core/state/EventManager.h"

class BattleSceneManager;
class UnitCtr;

/// A side mode's share of the battle: a component beside BattleSceneManager, which listens for the mode's
/// events and calls Join, End and Leave. From Join until the stage's next monster comes, the controller asks
/// it in place of the stage who comes next and what a kill is worth.
class BattleMode : public Component {
public:
    enum Phase { Fighting, Ended /* its result shows */, Left };
    Phase phase() const { return phase_; }

    // ---- what the controller asks, while it is Fighting
    /// Puts up the next opponent.
    virtual void Spawn(UnitCtr& /*monster*/) {}
    /// A fighter has lost its last hit point. It pays like a boss of the stage.
    virtual void Killed(const Model::battle_unit& unit);
    /// The opponent has fallen and the hero's swing is over. Whether another one comes.
    virtual bool GoesOn() { return true; }

protected:
    /// `flag` is the mode's in `mainScene`.
    explicit BattleMode(bool& flag)
        : flag_(flag) {}

    /// Stops the stage and switches the back key off.
    void Join();
    /// Nothing that fighters still do counts from now on.
    void End();
    /// The stage goes on a second later, from the monster at which it was left.
    void Leave();

    BattleSceneManager& Battle() const;
    void Post(EVENT_TYPE type, const Parameters& parameters = {});

private:
    bool& flag_;
    Phase phase_ = Left;
};
