#pragma once

#include "engine/ui/Table.h"
#include "gear/ancient/AncientRules.h"
#include "shell/popups/PopupCtr.h"

/// One effect of the ancient power: its value now and at the next level, or the level at which it begins.
class AncientPowerLine : public Component {
public:
    void Show(const PowerEffect& effect, const AncientPower& power);

    void OnCreate() override;

private:
    WeakRef<Label> labelOptionName;
    WeakRef<Label> labelCondition;
    WeakRef<Object> goValue;
    WeakRef<Label> labelbeforeValue;
    WeakRef<Label> labelnextValue;
};

/// Shows what the ancient power gives.
class AncientPowerInfoCtr : public PopupCtr {
public:
    void Open() override;

    void OnCreate() override;

private:
    WeakRef<Label> labelLevel;
    WeakRef<Table> table;
};
