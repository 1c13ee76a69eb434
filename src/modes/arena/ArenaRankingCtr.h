/*
 * The ranking tab and its rows, where the tab filters the loaded players by the tier it remembers.
 */
#pragma once

#include "engine/ui/Table.h"
#include "modes/arena/ArenaPlayer.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/TabRow.h"

class PF_ArenaRankingCtr : public ArenaPlayer {
public:
    void init(const RankedPlayer& player);
};

/// The highest ranks, one tier at a time.
class ArenaRankingCtr : public ScreenCtr {
public:
    void OnCreate() override;
    void Open() override;

private:
    void TabClick(int tab);
    void RankingListUpdate();

    WeakRef<ArenaStanding> standing;
    WeakRef<Table> table;
    TabRow tabs;
    // Counts from 1, as the records do, and outlasts closing the tab.
    int tier = 1;
};
