#pragma once

#include "modes/explore/ExploreInfoCtr.h"
#include "modes/explore/ExplorePopups.h"
#include "modes/shared/ModeWindow.h"

/// The exploration screen: a slot for each type of exploration, and the popups that the slots share.
class ExploreCtr : public ModeWindow {
public:
    void Open() override;
    /// Updates the prices of the locked slots: any purchase or gain may change what the player can afford.
    void Refresh() override;
    /// Also returns to the contents tab.
    void ClickClose(Object* button) override;
    /// The ids of the units that are chosen in the slots or exploring.
    std::vector<int> SelectUnit() const;

    void OnCreate() override;

    WeakRef<ExploreUnitListCtr> exploreUnitListCtr;
    WeakRef<ExploreTimeSelectCtr> exploreTimeSelectCtr;
    WeakRef<ExploreAddRewardPopupCtr> exploreAddRewardPopupCtr;
    WeakRef<ExploreCancelPopupCtr> exploreCancelPopupCtr;
    WeakRef<PopupCtr> helpPopup;

private:
    WeakRef<Table> table;
    std::vector<WeakRef<ExploreInfoCtr>> exploreInfoCtrList;
};
