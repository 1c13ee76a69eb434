#pragma once

#include "engine/ui/Table.h"
#include "gear/ancient/AncientRules.h"
#include "shell/popups/PopupCtr.h"

/// One effect of a set: what it gives, or how many pieces it needs.
class AncientSetEffectLine : public Component {
public:
    /// `levels`: the levels of the set's owned pieces, the highest first.
    void SetValue(const SetEffect& effect, const std::vector<int>& levels, const std::string& setName);

    void OnCreate() override;

private:
    Ref<Label> labelName;
    Ref<Label> labelLevel;
    Ref<Label> labelValue;
    Ref<Label> labelOpen;
};

/// Shows one set: its pieces and its three effects.
class AncientEquipDetailCtr : public PopupCtr {
public:
    void OpenSet(int set_id);

    void OnCreate() override;

private:
    Ref<Label> labelDetailTitle;
    Ref<Label> labelSetInfoTitle;
    Ref<Table> pieceTable;
    Ref<Table> effectTable;
};
