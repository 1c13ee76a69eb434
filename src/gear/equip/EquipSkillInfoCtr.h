/*
 * Declares the row for a single effect, which works only after Open has stored the effect that the
 * button and the helpers read.
 */
#pragma once

#include "gear/equip/EquipRules.h"
#include "shell/widgets/PayButton.h"

/// One effect of the selected equipment, with the button that raises it. Locked until the purchase.
class EquipSkillInfoCtr : public Component {
public:
    void Open(const EquipEffect& shown);

    void OnCreate() override;

private:
    void ShowValues(bool isOwned, int level);
    void ShowButton(const Model::p_equip* own, int level);
    int CostItem() const { return effect.equip->cost_num[effect.slot]; }

    void LevelUp();
    void LevelUpResult(const EquipEffect& raised);

    // Its equip is null until the first Open, and CostItem and LevelUp dereference it.
    EquipEffect effect;
    WeakRef<Sprite> spriteIcon;
    WeakRef<Object> goLock;
    WeakRef<Label> labelName;
    WeakRef<Label> labelOption;
    WeakRef<Label> labelValue;
    WeakRef<Object> goCool;
    WeakRef<Label> labelCoolTime;
    WeakRef<PayButton> button;
    WeakRef<Sprite> spritePrice;
    WeakRef<Object> goMax;
    // Not bound in OnCreate; only PlayLevelUpEffect is given it.
    WeakRef<Object> enhanceEffect;
};
