/*
 * Draws one remodeling's row and handles its purchase and level-ups. Open stores the remodeling
 * and shows its value, locks and buttons according to its level and whether the equipment is
 * owned. Taps check the conditions again and send a request with the balance that would remain. On
 * success the events make EquipFixCtr renew the stats and EquipCtr redraw the rows, which brings
 * the new level into view.
 */
#include "gear/equip/EquipFixInfoCtr.h"

#include "core/state/EventManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/OptionText.h"
#include "gear/LevelOffers.h"
#include "gear/equip/EquipInfoCtr.h"
#include "gear/equip/EquipRules.h"
#include "growth/LevelUpEffect.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(EquipFixInfoCtr);

static constexpr int remodelingLevelCap = 1000; // whatever a remodeling's own maximum is

void EquipFixInfoCtr::OnCreate() {
    Bind(spriteFrame, "Equip");
    Bind(spriteIcon, "Equip/Sprite");
    Bind(goEquipLock, "Equip/SpriteLock");
    Bind(labelLevel, "LabelLevel");
    Bind(labelOption, "LabelOption");
    Bind(labelValue, "LabelValue");
    Bind(buttonEnhance, "ButtonElixirEnhance");
    Bind(buttonBuy, "ButtonBuy");
    Bind(goLock, "Lock");
    Bind(labelLock, "Lock/Label");
    Bind(goLevelMax, "LevelMax");
    BindClick(this, "ButtonBuy", &EquipFixInfoCtr::BuyEquipRemodeling);
    BindClick(this, "ButtonElixirEnhance", &EquipFixInfoCtr::EquipRemodelingLevelUp);
}

// ---- what is shown

void EquipFixInfoCtr::Open(std::shared_ptr<Model::r_equip_remodeling> shown, const Model::r_equip& selected) {
    remodeling = std::move(shown);
    object().SetActive(remodeling->equip_id == selected.equip_id);
    // A hidden row keeps its old texts; they are written anew when its equipment is selected.
    if (!object().Active()) return;

    // Level 0 means not bought; the row then previews the value at level 1.
    const int level = RemodelingLevelOf(*remodeling), shownLevel = std::max(level, 1);
    const Model::r_option& option = OptionRow(remodeling->equip_remodeling_effect);
    const BigInteger value = RemodelingValue(*remodeling, shownLevel);
    spriteIcon->SetSprite(std::to_string(remodeling->equip_remodeling_id));
    for (const auto& sprite : {spriteFrame, spriteIcon}) sprite->SetColor(OwnedTint(level > 0));
    labelLevel->SetText("Lv." + std::to_string(shownLevel) + " " +
                        Message::GetMessage(remodeling->equip_remodeling_name_tk));
    labelOption->SetText(Message::GetMessage(option.option_text_tk));
    labelValue->SetText((level > 0 ? Num::MarkNum(value) : value.Text()) + PercentSign(option));

    const bool hasEquip = bool(OwnedEquip(selected.equip_id));
    goEquipLock->SetActive(!hasEquip);
    goLock->SetActive(!hasEquip);
    labelLock->SetText(
        Message::GetMessage("EQUIP_FIX_CONDITION", {Message::GetMessage(selected.equip_name_tk)}));
    ShowButtons(level, hasEquip);
}

void EquipFixInfoCtr::ShowButtons(int level, bool hasEquip) {
    // Just one of the three is shown: with a maximum of 10, level 0 shows the purchase, level 5
    // the enhancement and level 10 the maximum. Asking for isBought keeps an unbought remodeling
    // from ever counting as complete.
    const bool isBought = level > 0, isMax = isBought && level >= remodeling->max_level;
    goLevelMax->SetActive(isMax);
    buttonBuy->object().SetActive(!isBought);
    buttonEnhance->object().SetActive(isBought && !isMax);
    if (!isBought)
        return buttonBuy->Show(Message::GetMessage("EQUIP_BUY"), std::to_string(remodeling->item_amount),
                               CanPay(remodeling->item_id, remodeling->item_amount), hasEquip);
    // The price depends on the current level, so it is worked out only for a bought remodeling.
    // `cost_num` serves as the id of the item that pays.
    const BigInteger price = RemodelingPrice(*remodeling, level);
    buttonEnhance->Show(Message::GetMessage("COMMON_ENHANCE2"), "x" + Num::MarkNum(price),
                        CanPay(remodeling->cost_num, price), level < remodelingLevelCap);
}

// ---- purchase

void EquipFixInfoCtr::BuyEquipRemodeling(Object* button) {
    // The equipment itself must be owned first, whatever the balance is.
    if (!OwnedEquip(remodeling->equip_id) || !CanPay(remodeling->item_id, remodeling->item_amount)) return;
    SoundManager::Click();
    // Runs after the player agrees, so the remaining balance is taken from what there is at that
    // time.
    const auto yes = [this](Object*) {
        DataUpdateManager::Ins().BuyEquipRemodeling(
            remodeling->equip_remodeling_id, BalanceWithout(remodeling->item_id, remodeling->item_amount),
            DisableButtonUntil(buttonBuy->object(), this, &EquipFixInfoCtr::BuyEquipRemodelingResult));
    };
    ConfirmPurchase(remodeling->equip_remodeling_name_tk, remodeling->item_amount,
                    DisableButtonUntil(*button, this, yes));
}

void EquipFixInfoCtr::BuyEquipRemodelingResult(int result) {
    if (result != 1) return;
    Post(EQUIP_RESOURCE_REFRESH, this);
    // EquipFixCtr listens for this event to add the new remodeling to the stats.
    Post(EQUIP_BUY_REMODELINMG, this, {remodeling});
    PostDiaSpent(this, remodeling->item_amount);
}

// ---- level-up

void EquipFixInfoCtr::EquipRemodelingLevelUp() {
    // Level and price are read anew at the tap instead of being taken from the button, so the
    // request's level, price and remaining balance belong together.
    const int level = RemodelingLevelOf(*remodeling);
    const BigInteger price = RemodelingPrice(*remodeling, level);
    // Only the general cap is checked here; at the remodeling's own maximum ShowButtons hides the
    // button.
    if (level >= remodelingLevelCap || !CanPay(remodeling->cost_num, price)) return;
    SoundManager::Click();
    DataUpdateManager::Ins().EquipRemodelingLevelUp(remodeling->equip_remodeling_id,
                                                    BalanceWithout(remodeling->cost_num, price), level,
                                                    {this, &EquipFixInfoCtr::EquipRemodelingLevelUpResult});
}

void EquipFixInfoCtr::EquipRemodelingLevelUpResult(int result) {
    if (result != 1) return;
    // Nothing is raised locally: the stats and this row are worked out again from the stored
    // level.
    Post(EQUIP_REMODELINMG_LEVEL_UP, this, {remodeling});
    PlayLevelUpEffect(*this, enhanceEffect, spriteFrame->object(), 1.05f);
}
