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

    EquipEffect effect;
    Ref<Sprite> spriteIcon;
    Ref<Object> goLock;
    Ref<Label> labelName;
    Ref<Label> labelOption;
    Ref<Label> labelValue;
    Ref<Object> goCool;
    Ref<Label> labelCoolTime;
    Ref<PayButton> button;
    Ref<Sprite> spritePrice;
    Ref<Object> goMax;
    Ref<Object> enhanceEffect;
};
