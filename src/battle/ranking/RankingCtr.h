#pragma once

#include "engine/ui/ScrollView.h"
#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/StageRankingItemCtr.h"
#include "shell/widgets/TabRow.h"
#include "shell/widgets/Waiting.h"

/// The players who have come furthest in the stages, and the player's own rank.
class RankingCtr : public PopupCtr {
public:
    /// Asks the server until it answers, and shows only then, if the player still waits at the menu.
    void Open() override;

    void OnCreate() override;

private:
    void OnLoaded(int result);
    void Tap(int tab);
    void SetTotalRank();
    void SetMyRank();

    TabRow tabs;
    WeakRef<ScrollView> scrollView;
    WeakRef<Table> grid;
    WeakRef<Label> lPercentage;
    WeakRef<StageRankingItemCtr> ctrMyrank;
    Pending loading;
};
