/*
 * Draws one cell of the equipment list from a reference record and the player's own record, if
 * there is one. GetInfoUpdate sets the whole cell and keeps the reference record, which a later
 * tap sends out with EQUIP_SELECT, so it has to run before the first tap.
 */
#include "gear/equip/EquipInfoCtr.h"

#include "core/state/EventManager.h"
#include "engine/ui/TouchArea.h"
#include "gear/equip/EquipRules.h"
#include "shell/services/SoundManager.h"

COMPONENT(EquipInfoCtr);

/// The letters' colours from the first rarity on; the last one has a picture instead.
static constexpr uint32_t rarityColors[] = {0x25a8fa, 0x0070f9, 0xff7503, 0xff0200, 0xffb900, 0xd750ff};

void EquipInfoCtr::OnCreate() {
    Bind(spriteFrame, "");
    Bind(spriteIcon, "Sprite");
    Bind(goSelect, "SpriteSelect");
    Bind(labelRare, "Sprite/Label");
    Bind(spriteRare, "Sprite/Sprite");
    SetClick(object(), {this, &EquipInfoCtr::Click});
}

void EquipInfoCtr::GetInfoUpdate(std::shared_ptr<Model::r_equip> equip, bool isSelected) {
    r_equip = std::move(equip);
    const auto own = OwnedEquip(r_equip->equip_id);
    spriteIcon->SetSprite(std::to_string(r_equip->equip_id));
    for (const auto& sprite : {spriteFrame, spriteIcon}) sprite->SetColor(OwnedTint(bool(own)));
    goSelect->SetActive(isSelected);

    const int rare = own ? own->rare : 0;
    // Rarities 3 to 8 get letters and one of the six colours; 9 gets the picture. Without the
    // equipment the rarity is 0, so neither shows.
    const bool hasLetters = rare >= equipFirstRarity && rare < equipLastRarity;
    spriteRare->SetActive(rare == equipLastRarity);
    labelRare->SetText(hasLetters ? EquipRarityName(rare) : "");
    if (hasLetters) labelRare->SetColor(Color::Hex(rarityColors[rare - equipFirstRarity]));
}

void EquipInfoCtr::Click() {
    SoundManager::Click();
    Post(EQUIP_SELECT, this, {r_equip});
}
