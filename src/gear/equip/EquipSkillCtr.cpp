/*
 * Shows the selected equipment with a single button, which buys the piece or makes its next limit
 * break, and fills the rows of its effects. EquipInfoSelectUpdate sets the piece that everything
 * else here reads, so it must come before any click. Both purchases take the same path: a check, a
 * question to the player, the request, and events once the result is 1. Apart from the selection,
 * OptionUpdate answers purchases and raised effects by rebuilding the stat contributions and then
 * announcing that they are ready.
 */
#include "gear/equip/EquipSkillCtr.h"

#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "gear/LevelOffers.h"
#include "net/DataUpdateManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/TableRows.h"
#include "shell/widgets/Waiting.h"

COMPONENT(EquipSkillCtr);

void EquipSkillCtr::OnCreate() {
    Bind(labelEquipName, "LimitBreak/LabelEquip");
    Bind(labelName, "LimitBreak/LabelName");
    Bind(labelCondition, "LimitBreak/LabelCondition");
    Bind(goMessage, "LimitBreak/LabelMessage");
    Bind(goMaxMessage, "LimitBreak/LabelMessage_Max");
    Bind(goMax, "LimitBreak/LevelMax");
    Bind(spriteBar, "LimitBreak/ProgressBar/ForeSprite");
    Bind(button, "LimitBreak/UpButton");
    Bind(spritePrice, "LimitBreak/UpButton/PriceBG/Sprite");
    Bind(table, "Table");
    BindClickWithSound(this, "LimitBreak/UpButton", &EquipSkillCtr::ButtonClick);
}

void EquipSkillCtr::Init() {
    EventManager::Ins().AddListener({EQUIP_BUY, EQUIP_EFFECT_LEVEL_UP}, {this, &EquipSkillCtr::OptionUpdate});
    // The events only report changes, so what the player already owns has to be counted once here.
    EquipSkillOptionCal();
}

void EquipSkillCtr::OptionUpdate(EVENT_TYPE type, Component*, const Parameters& parameters) {
    // The rebuilding comes before the posts, so that whoever hears them finds the new
    // contributions. EQUIP_EFFECT_LEVEL_UP brings the raised option as its first parameter, which
    // is passed on; EQUIP_BUY brings the equipment instead, so its event goes out without
    // parameters.
    EquipSkillOptionCal();
    if (type == EQUIP_BUY)
        Post(EQUIP_SKILL_CAL_COMPLETE_BUY, this);
    else
        Post(EQUIP_SKILL_CAL_COMPLETE, this, {parameters[0]});
}

// ---- what is shown

void EquipSkillCtr::EquipInfoSelectUpdate(std::shared_ptr<Model::r_equip> selected) {
    r_equip = std::move(selected);
    PlayerInfoUpdate();
    // Hidden rows aren't filled. ShowEffects only switches the table, so this method has to run
    // again after the table is shown.
    if (!table->object().Active()) return;
    const auto rows = ShowRows<EquipSkillInfoCtr>(*table, equipEffectCount);
    for (int slot = 0; slot < equipEffectCount; ++slot) rows[slot]->Open({r_equip, slot});
}

void EquipSkillCtr::PlayerInfoUpdate() {
    const auto own = OwnedEquip(r_equip->equip_id);
    const auto step = own ? NextLimitBreakOf(*own) : nullptr;
    // There are three states: not owned, a step ahead, and complete. The step is null in the first
    // and the last, so it takes the player's record to tell them apart.
    const bool isComplete = own && !step;
    labelEquipName->SetText(Message::GetMessage(r_equip->equip_name_tk));
    labelName->object().SetActive(bool(own));
    labelName->SetText(Message::GetMessage(isComplete ? "LIMITBREAK_COMPLETE" : "NEXT_LIMITBREAK"));
    labelCondition->object().SetActive(bool(step));
    goMessage->SetActive(!own);
    goMaxMessage->SetActive(isComplete);
    goMax->SetActive(isComplete);
    button->object().SetActive(!isComplete);

    // ShowLimitBreak sets the bar and the button itself. What remains is a complete piece, with a
    // full bar and no button, or one not owned, with an empty bar and the button to buy it.
    if (step) return ShowLimitBreak(*own, *step);
    spriteBar->SetFill(isComplete ? 1 : 0);
    if (!own) ShowButton("EQUIP_BUY", r_equip->item_id, r_equip->item_amount, true);
}

void EquipSkillCtr::ShowLimitBreak(const Model::p_equip& own, const Model::r_equip_limitbreak& step) {
    const auto needed = NeededEffect(step);
    const std::string name = needed ? Message::GetMessage(r_equip->equip_effect_name[needed->slot]) : "";
    labelCondition->SetText(
        Message::GetMessage("NEXT_LIMITBREAK2", {name, std::to_string(step.limitbreak_effect_level)}));
    // The bar counts the limit breaks already made: at rarity 5 with a max_upgrade of 6 it is 2/6
    // full. Without the casts, integer division would make that 0.
    spriteBar->SetFill(float(own.rare - equipFirstRarity) / float(step.max_upgrade));
    ShowButton("COMMON_LIMITBREAK2", step.cost_num, step.cost, HasLevelFor(step));
}

void EquipSkillCtr::ShowButton(const char* key, int item_id, int price, bool allowed) {
    spritePrice->SetSprite(std::to_string(item_id));
    button->Show(Message::GetMessage(key), std::to_string(price), CanPay(item_id, price), allowed);
}

std::optional<EquipEffect> EquipSkillCtr::NeededEffect(const Model::r_equip_limitbreak& step) const {
    for (int slot = 0; slot < equipEffectCount; ++slot)
        if (r_equip->equip_effect[slot] == step.equip_limitbreak_need_effect)
            return EquipEffect{r_equip, slot};
    return std::nullopt;
}

bool EquipSkillCtr::HasLevelFor(const Model::r_equip_limitbreak& step) const {
    const auto needed = NeededEffect(step);
    // An effect that the equipment hasn't got counts as level 0. Reaching the required level
    // exactly is enough.
    return (needed ? needed->Level() : 0) >= step.limitbreak_effect_level;
}

// ---- purchase and limit break, each with its own equipment: another may be selected before the reply

void EquipSkillCtr::ButtonClick() {
    // Decides by the record at the time of the click, not by what was last drawn. A complete piece
    // has no step, so the click does nothing.
    const auto own = OwnedEquip(r_equip->equip_id);
    if (!own) return BuyEquip();
    if (const auto step = NextLimitBreakOf(*own)) LimitBreak(step);
}

void EquipSkillCtr::BuyEquip() {
    if (!CanPay(r_equip->item_id, r_equip->item_amount)) return;
    const auto yes = [this, equip = r_equip](Object*) {
        const auto bought = [this, equip](int result) {
            if (result == 1) BuyResult(equip);
        };
        // The balance is worked out when the player agrees, not when the question appears, so it
        // takes in what changed in between.
        DataUpdateManager::Ins().BuyEquip(equip->equip_id, BalanceWithout(equip->item_id, equip->item_amount),
                                          DisableButtonUntil(button->object(), this, bought));
    };
    ConfirmPurchase("COMMON_EQUIP", r_equip->item_amount, DisableButtonUntil(button->object(), this, yes));
}

void EquipSkillCtr::BuyResult(const std::shared_ptr<Model::r_equip>& equip) {
    // EQUIP_BUY goes first because OptionUpdate rebuilds the contributions on it. OptionUpdate
    // names no effects after a purchase, so each of the piece's effects is announced here.
    Post(EQUIP_BUY, this, {equip});
    PostDiaSpent(this, equip->item_amount);
    for (const State::OPTION effect : equip->equip_effect) Post(EQUIP_SKILL_CAL_COMPLETE, this, {effect});
}

void EquipSkillCtr::LimitBreak(std::shared_ptr<Model::r_equip_limitbreak> step) {
    // Tests again what ShowLimitBreak used for the button, since levels and balance may have
    // changed since the drawing.
    if (!HasLevelFor(*step) || !CanPay(step->cost_num, step->cost)) return;
    const auto broken = [this, step, equip = r_equip](int result) {
        if (result != 1) return;
        Post(EQUIP_LIMITBREAK, this, {equip});
        PostDiaSpent(this, step->cost);
    };
    const auto yes = [this, step, broken](Object*) {
        // The step carries the id of its equipment, so the request doesn't depend on the current
        // selection.
        DataUpdateManager::Ins().EquipLimitBreak(step->equip_id, BalanceWithout(step->cost_num, step->cost),
                                                 DisableButtonUntil(button->object(), this, broken));
    };
    const std::string title = Message::GetMessage("COMMON_LIMITBREAK2");
    PopupManager::Ins().PopupCommonYesNo(
        Message::GetMessage("CONFIRM_USE_DIA_1", {title, std::to_string(step->cost)}), title,
        DisableButtonUntil(button->object(), this, yes));
}
