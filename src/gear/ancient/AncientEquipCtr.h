#pragma once

#include "engine/ui/ProgressBar.h"
#include "engine/ui/Table.h"
#include "gear/ancient/AncientEquipDetailCtr.h"
#include "gear/ancient/AncientEquipLevelupCtr.h"

/// The tab of the ancient equipment: every set with its pieces, and the power that they make together.
class AncientEquipCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;
    void Refresh() override;

    void OnCreate() override;

private:
    /// Called after each summon, which may have brought pieces, and after a level-up.
    void OnPiecesChanged();
    void SetAncientEquipPower();
    void AncientPowerInfoOpen();

    WeakRef<Label> labelPowerTitle;
    WeakRef<ProgressBar> progressPower;
    WeakRef<Label> labelPowerValue;
    WeakRef<Table> sets;
    WeakRef<AncientEquipDetailCtr> detail;
    WeakRef<AncientEquipLevelupCtr> levelUp;
    WeakRef<ScreenCtr> ancientPowerInfoCtr;
};
