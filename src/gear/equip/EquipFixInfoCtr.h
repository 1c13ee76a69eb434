#pragma once

#include "core/model/ReferenceGear.h"
#include "shell/widgets/PayButton.h"

/// One remodeling. Who owns the equipment can buy it, and then raise it.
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
    WeakRef<Sprite> spriteFrame;
    WeakRef<Sprite> spriteIcon;
    WeakRef<Label> labelLevel;
    WeakRef<Label> labelOption;
    WeakRef<Label> labelValue;
    WeakRef<PayButton> buttonEnhance;
    WeakRef<PayButton> buttonBuy;
    WeakRef<Object> goEquipLock;
    WeakRef<Object> goLock;
    WeakRef<Label> labelLock;
    WeakRef<Object> goLevelMax;
    WeakRef<Object> enhanceEffect;
};
