/*
 * Shows one effect of a piece of equipment as a row and raises its level. Open stores the effect
 * and draws the row from the player's record of that moment; without a record it shows a preview
 * and a lock. LevelUp tests the conditions afresh, sends the request and leaves the events to
 * LevelUpResult. Nothing here redraws the row afterwards: a new level appears with the next Open.
 */
#include "gear/equip/EquipSkillInfoCtr.h"

#include "core/state/EventManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/OptionText.h"
#include "gear/equip/EquipInfoCtr.h"
#include "growth/LevelUpEffect.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(EquipSkillInfoCtr);

void EquipSkillInfoCtr::OnCreate() {
    Bind(spriteIcon, "Sprite/Sprite");
    Bind(goLock, "Sprite/SpriteLock");
    Bind(labelName, "LabelName");
    Bind(labelOption, "LabelOption");
    Bind(labelValue, "LabelValue");
    Bind(goCool, "LabelCool");
    Bind(labelCoolTime, "LabelCoolTime");
    Bind(button, "UpButton");
    Bind(spritePrice, "UpButton/PriceBG/Sprite");
    Bind(goMax, "LevelMax");
    // Bound without a sound, because LevelUp plays it only when the raise goes ahead.
    BindClick(this, "UpButton", &EquipSkillInfoCtr::LevelUp);
}

void EquipSkillInfoCtr::Open(const EquipEffect& shown) {
    effect = shown;
    const auto own = OwnedEquip(effect.equip->equip_id);
    const int level = effect.Level();
    const std::string option = std::to_string(effect.Option());
    spriteIcon->SetSprite(option);
    spriteIcon->SetColor(OwnedTint(bool(own)));
    goLock->SetActive(!own);
    labelName->SetText("Lv." + std::to_string(level) + " " +
                       Message::GetMessage(effect.equip->equip_effect_name[effect.slot]));
    labelOption->SetText(Message::GetMessage(option + "_EQUIP_TEXT"));
    ShowValues(bool(own), level);
    ShowButton(own.get(), level);
}

void EquipSkillInfoCtr::ShowValues(bool isOwned, int level) {
    // The value is hidden for an effect whose growth is 0.
    labelValue->object().SetActive(effect.equip->equip_effect_glowth[effect.slot] > 0);
    labelValue->SetText((isOwned ? effect.ValueText(level) : effect.PreviewText()) +
                        OptionSuffix(effect.Option()));

    const int coolTime = effect.equip->cool_time[effect.slot];
    goCool->SetActive(coolTime > 0);
    labelCoolTime->object().SetActive(coolTime > 0);
    // Before the purchase the bare time is shown. Afterwards the level shortens it: 30 with a
    // growth of 0.5 is 28 at level 4.
    const std::string seconds = isOwned ? Num::Fixed(effect.CoolTime(level), 2) : std::to_string(coolTime);
    labelCoolTime->SetText(Message::GetMessage("COOL_TIME_VALUE", {seconds}));
}

void EquipSkillInfoCtr::ShowButton(const Model::p_equip* own, int level) {
    const EquipEffect::Limit limit = own ? effect.LimitOf(*own) : EquipEffect::NoLimit;
    goMax->SetActive(limit == EquipEffect::AtMaximum);
    button->object().SetActive(limit != EquipEffect::AtMaximum);
    spritePrice->SetSprite(std::to_string(CostItem()));

    const BigInteger price = effect.Price(level);
    // Without the equipment the button is shown as payable but not allowed, whatever the balance.
    if (!own) return button->Show(Message::GetMessage("COMMON_ENHANCE2"), price.Text(), true, false);
    const bool isRaisable = limit == EquipEffect::NoLimit, isPayable = CanPay(CostItem(), price);
    // A blocked raise names the rarity that the next limit break brings: at rarity 4, "SSR", it
    // asks for "UR".
    button->Show(
        isRaisable ? Message::GetMessage("COMMON_ENHANCE2")
                   : Message::GetMessage("EQUIP_SKILL_LEVEL_UP_CONDITION", {EquipRarityName(own->rare + 1)}),
        Num::MarkNum(price), isPayable, isRaisable);
    // Depends on the balance alone, so it also runs while a limit break blocks the raise.
    if (isPayable) button->ShowPriceEnabled();
}

void EquipSkillInfoCtr::LevelUp() {
    const auto own = OwnedEquip(effect.equip->equip_id);
    const int level = effect.Level();
    const BigInteger price = effect.Price(level);
    // The test for the record must stay first, as LimitOf takes it by reference.
    if (!own || effect.LimitOf(*own) != EquipEffect::NoLimit || !CanPay(CostItem(), price)) return;
    SoundManager::Click();
    // Keeps a copy of the effect, since Open may give this row another one before the reply.
    const auto finish = [this, raised = effect](int result) {
        if (result == 1) LevelUpResult(raised);
    };
    DataUpdateManager::Ins().EquipEffectLevelUp(own->equip_id, effect.Option(), level,
                                                BalanceWithout(CostItem(), price),
                                                DisableButtonUntil(button->object(), this, finish));
}

void EquipSkillInfoCtr::LevelUpResult(const EquipEffect& raised) {
    Post(EQUIP_RESOURCE_REFRESH, this);
    Post(EQUIP_EFFECT_LEVEL_UP, this, {raised.Option()});
    // The events go out in any case, but the animation belongs on this row only if it still shows
    // the same piece. Comparing the slot isn't needed: EquipSkillCtr opens the row at each index
    // with that same slot.
    if (raised.equip == effect.equip) PlayLevelUpEffect(*this, enhanceEffect, spriteIcon->object(), 0.8f);
}
