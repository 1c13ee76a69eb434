#pragma once

#include "engine/ui/Table.h"
#include "gear/ancient/AncientRules.h"
#include "shell/popups/PopupCtr.h"

/// One effect of a set: what it gives, or how many pieces it needs.
class AncientSetEffectLine : public Component {
public:
    /// `levels`: the levels of the set's owned pieces, the highest first.
    void SetValue(const AncientSetEffect& effect, const std::vector<int>& levels, const std::string& setName);

    void OnCreate() override;

private:
    WeakRef<Label> labelName;
    WeakRef<Label> labelLevel;
    WeakRef<Label> labelValue;
    WeakRef<Label> labelOpen;
};

/// Shows one set: its pieces and its three effects.
class AncientEquipDetailCtr : public PopupCtr {
public:
    void OpenSet(int set_id);

    void OnCreate() override;

private:
    WeakRef<Label> labelDetailTitle;
    WeakRef<Label> labelSetInfoTitle;
    WeakRef<Table> pieceTable;
    WeakRef<Table> effectTable;
};
