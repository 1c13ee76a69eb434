#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Table.h"
#include "gear/equip/EquipSkillInfoCtr.h"
#include "shell/widgets/PayButton.h"

/// The selected equipment's purchase or next limit break, and below it its three effects.
class EquipSkillCtr : public Component {
public:
    /// Adds the effects to the player's stats and keeps them up to date.
    void Init();
    void EquipInfoSelectUpdate(std::shared_ptr<Model::r_equip> selected);
    /// Shows or hides the effects. Without them there is room for the remodelings.
    void ShowEffects(bool shown) { table->object().SetActive(shown); }

    void OnCreate() override;

private:
    void OptionUpdate(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void PlayerInfoUpdate();
    void ShowLimitBreak(const Model::p_equip& own, const Model::r_equip_limitbreak& step);
    void ShowButton(const char* key, int item_id, int price, bool allowed);
    /// The effect whose level the step asks for; none if the equipment hasn't got it.
    std::optional<EquipEffect> NeededEffect(const Model::r_equip_limitbreak& step) const;
    bool HasLevelFor(const Model::r_equip_limitbreak& step) const;

    void ButtonClick();
    void BuyEquip();
    void BuyResult(const std::shared_ptr<Model::r_equip>& equip);
    void LimitBreak(std::shared_ptr<Model::r_equip_limitbreak> step);

    std::shared_ptr<Model::r_equip> r_equip;
    WeakRef<Label> labelEquipName;
    WeakRef<Label> labelName;
    WeakRef<Label> labelCondition;
    WeakRef<Object> goMessage;
    WeakRef<Object> goMaxMessage;
    WeakRef<Object> goMax;
    WeakRef<Sprite> spriteBar;
    WeakRef<PayButton> button;
    WeakRef<Sprite> spritePrice;
    WeakRef<Table> table;
};
