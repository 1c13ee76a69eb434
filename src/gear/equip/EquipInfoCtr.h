#pragma once

#include "core/model/ReferenceGear.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The tint of a picture: bright for what the player owns, grey for the rest.
inline Color OwnedTint(bool isOwned) { return isOwned ? Color() : Color{0.5f, 0.5f, 0.5f, 1}; }

/// One piece in the list of equipment. A tap selects it.
class EquipInfoCtr : public Component {
public:
    void GetInfoUpdate(std::shared_ptr<Model::r_equip> equip, bool isSelected);

    void OnCreate() override;

private:
    void Click();

    std::shared_ptr<Model::r_equip> r_equip;
    WeakRef<Sprite> spriteFrame;
    WeakRef<Sprite> spriteIcon;
    WeakRef<Object> goSelect;
    WeakRef<Label> labelRare;
    WeakRef<Object> spriteRare;
};
