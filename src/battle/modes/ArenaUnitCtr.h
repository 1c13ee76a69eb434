#pragma once

#include "battle/UnitCtr.h"
#include "battle/modes/Duelist.h"

/// One side of a duel. It strikes and is hurt like any fighter, but its numbers and looks come from what a
/// player has saved, and it reacts only to the events of its duel. Its partners only watch.
class ArenaUnitCtr : public UnitCtr {
public:
    void OnCreate() override;
    /// Sets the duelist up anew from the reply to the join.
    void SetUnit(State::PlAYER_TYPE type, const Model::p_account_arena& account,
                 const Model::p_account_arena& opponentAccount);
    /// Lets the duel's winner and its partners dance.
    void PlayVictoryDance();

    std::shared_ptr<Model::p_orvan> p_orvan;

private:
    void React(EVENT_TYPE type, Component* sender, const Parameters& parameters) override;
    void PostHp(const BigInteger& damage) override;
    void SetUpFigures(const Model::p_account_arena& account);
    void ShowStats();
    Routine AnimaRiseDuration();

    DuelistRecords records;
    bool battleEnd = true;
    RoutineHandle cAnimaRise;
};
