#pragma once

#include "shell/popups/PopupCtr.h"

/// The tab of the frog's weekly ranking, as it was loaded last, and the panel with its prizes.
class FrogRankingCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;

private:
    void SetWeeklyTotalRank();
    void SetRemainTime();
    void OnTimeOver();
    void OpenRewardDetail(Object* button);

    WeakRef<PopupCtr> rewardDetail;
};
