/*
 * Draws one guild treasure and decides which of its three buttons shows. Init pairs the guild's
 * record of the treasure with its fixed table row, fills the texts and prices from both, and picks
 * the button by tier, level and balance. A click goes to the enclosing popup's LevelUp, which
 * later calls EnhanceEffectPlay when the server has agreed. The other methods read what Init
 * stored, so it has to run first.
 */
#include "guild/treasure/TreasureItemCtr.h"

#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "growth/LevelUpEffect.h"
#include "guild/GuildRules.h"
#include "guild/treasure/GuildTreasurePopupCtr.h"
#include "shell/services/SoundManager.h"

COMPONENT(TreasureItemCtr);

/// A treasure's effect, such as "Attack + 9%".
static std::string TreasureEffectText(const Model::r_guild_treasure& row, int level) {
    const auto effect =
        FindOne(Data().r_guild_effect_list, &Model::r_guild_effect::effect_id, int(row.effect_id));
    // Level 1 gives init_value and each further level adds glowth_value: with 5 and 2, level 3
    // gives 5 + 2 * 2 = 9. Level 0 is a case of its own, since the formula would give 3 instead of
    // nothing.
    const BigInteger value = level == 0 ? 0 : row.init_value + row.glowth_value * (level - 1);
    return Message::GetMessage(effect->effect_text_tk) + " + " + Num::MarkNum(value) +
           Guilds::TreasureUnit(row);
}

void TreasureItemCtr::OnCreate() {
    Bind(treasureSprite, "Box/Sprite");
    Bind(levelLabel, "Box/LevelLabel");
    Bind(treasuerNameLabel, "Line/Top/NameLabel");
    Bind(treasureEffect2, "Line/Bottom/Effect2");
    Bind(goUseableButton, "UseableButton");
    Bind(disableButton, "DisableButton");
    Bind(goMaxLevelButton, "MaxLevelButton");
    BindClickWithSound(this, "UseableButton", &TreasureItemCtr::ClickUseableButton);
}

void TreasureItemCtr::Init(std::shared_ptr<Model::p_guild_treasure> treasure) {
    treasuerInfo = std::move(treasure);
    refTreasuer = Guilds::TreasureRow(*treasuerInfo);
    treasureSprite->SetSprite(std::to_string(refTreasuer->treasure_id));
    levelLabel->SetText(Guilds::LevelText(treasuerInfo->treasure_level));
    treasuerNameLabel->SetText(Message::GetMessage(refTreasuer->treasure_name_tk));
    treasureEffect2->SetText(TreasureEffectText(*refTreasuer, treasuerInfo->treasure_level));
    // Either button may be the one on show, so both get the same growth and price.
    ShowPrice(*goUseableButton);
    ShowPrice(disableButton->object());
    // The disabled button also shows when the player could pay but is a mere member, so its look
    // follows the balance alone.
    disableButton->ShowEnabled(CanPay(), false);
    ShowButton(MayRaise());
}

void TreasureItemCtr::ShowPrice(const Object& button) {
    button.Find("EffectLabel")
        ->Get<Label>()
        ->SetText("+" + std::to_string(refTreasuer->glowth_value) + "(1)");
    button.Find("Price/Label")->Get<Label>()->SetText(std::to_string(treasuerInfo->next_level_cost));
    button.Find("Price/Sprite")->Get<Sprite>()->SetSprite(std::to_string(refTreasuer->cost_item_id));
}

bool TreasureItemCtr::CanPay() const {
    const int item = refTreasuer->cost_item_id;
    // Flags belong to the guild and are read from its record; any other cost item is looked up by
    // its id.
    const BigInteger balance =
        item == Item::GuildFlag ? BigInteger(Data().Guild->guild_flag) : Data().GetMarkItemAmount(item);
    return balance >= treasuerInfo->next_level_cost;
}

bool TreasureItemCtr::MayRaise() const {
    return Guilds::OwnTier() != Model::GUILD_TIER::MEMBER && !IsAtMaximum() && CanPay();
}

// Exactly one button shows, provided that isUseable is never true at the maximum level; MayRaise
// sees to that, and SetButtonDisable passes false. Below the maximum, false leaves the disabled
// button; at the maximum, it leaves the maximum button.
void TreasureItemCtr::ShowButton(bool isUseable) {
    goUseableButton->SetActive(isUseable);
    disableButton->object().SetActive(!isUseable && !IsAtMaximum());
    goMaxLevelButton->SetActive(IsAtMaximum());
}

void TreasureItemCtr::ClickUseableButton() {
    object().GetInParents<GuildTreasurePopupCtr>()->LevelUp(*treasuerInfo, this);
}

void TreasureItemCtr::EnhanceEffectPlay() {
    PlayLevelUpEffect(*this, enhanceEffect, *treasureSprite->object().Parent());
}
