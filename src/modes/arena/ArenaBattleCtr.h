#pragma once

#include "engine/ui/Table.h"
#include "modes/arena/ArenaPlayer.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/Countdown.h"

/// An opponent's row.
class PF_ArenaCtr : public ArenaPlayer {
public:
    void OnCreate() override;
    void init(const RankedPlayer& opponent);

private:
    void BattleInfoOpen();

    std::shared_ptr<Model::p_account_arena> p_account;
};

/// The first tab: the player's standing, the season's time, and who is ranked nearby.
class ArenaBattleCtr : public ScreenCtr {
public:
    void OnCreate() override;
    void Open() override;

private:
    void init();
    void SeasonInfoUpdateTime();
    void PlayerListUpdate();
    void OnSeasonOver();
    void ClickInfo();

    WeakRef<ArenaStanding> standing;
    WeakRef<Countdown> seasonEnd;
    WeakRef<Table> table;
};
