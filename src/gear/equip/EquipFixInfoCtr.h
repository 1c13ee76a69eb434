#pragma once

#include "core/model/ReferenceGear.h"
#include "shell/widgets/PayButton.h"

/// One remodeling: for sale to the owner of its equipment, and then with a button that raises it.
class EquipFixInfoCtr : public Component {
public:
    /// Shows a remodeling, or hides this row if another equipment is selected.
    void Open(std::shared_ptr<Model::r_equip_remodeling> shown, const Model::r_equip& selected);

    void OnCreate() override;

private:
    void ShowButtons(int level, bool hasEquip);

    void BuyEquipRemodeling(Object* button);
    void BuyEquipRemodelingResult(int result);
    void EquipRemodelingLevelUp();
    void EquipRemodelingLevelUpResult(int result);

    std::shared_ptr<Model::r_equip_remodeling> remodeling;
    Ref<Sprite> spriteFrame;
    Ref<Sprite> spriteIcon;
    Ref<Label> labelLevel;
    Ref<Label> labelOption;
    Ref<Label> labelValue;
    Ref<PayButton> buttonEnhance;
    Ref<PayButton> buttonBuy;
    Ref<Object> goEquipLock;
    Ref<Object> goLock;
    Ref<Label> labelLock;
    Ref<Object> goLevelMax;
    Ref<Object> enhanceEffect;
};
