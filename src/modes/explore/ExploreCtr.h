#pragma once

#include "modes/explore/ExploreInfoCtr.h"
#include "modes/explore/ExplorePopups.h"
#include "modes/fights/ModeWindow.h"

/// The exploration screen: a slot for each type of party, and the popups that the slots share.
class ExploreCtr : public ModeWindow {
public:
    void Open() override;
    /// Updates the prices of the locked slots: any purchase or gain may change what the player can afford.
    void Refresh() override;
    /// Also returns to the contents tab.
    void ClickClose(Object* button) override;
    /// The units that the slots hold, chosen or on their way.
    std::vector<int> SelectUnit() const;

    void OnCreate() override;

    Ref<ExploreUnitListCtr> exploreUnitListCtr;
    Ref<ExploreTimeSelectCtr> exploreTimeSelectCtr;
    Ref<ExploreAddRewardPopupCtr> exploreAddRewardPopupCtr;
    Ref<ExploreCancelPopupCtr> exploreCancelPopupCtr;
    Ref<PopupCtr> helpPopup;

private:
    Ref<Table> table;
    std::vector<Ref<ExploreInfoCtr>> exploreInfoCtrList;
};
