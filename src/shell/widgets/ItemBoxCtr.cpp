/*
 * Fills a reward box and then lets it appear, in two phases. Init looks the id up, chooses the
 * sprites and leaves the frame at alpha 0; GetEffect, started afterwards, shows a spark if there
 * is one and only then makes the frame visible and lets it grow. rare_type and reward_unit carry
 * what Init found over to the effect, so Init has to come first.
 */
#include "shell/widgets/ItemBoxCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "engine/Preferences.h"
#include "engine/Tween.h"
#include "shell/ScreenInterfaces.h"
#include "shell/UIManager.h"
#include "shell/widgets/ItemPicture.h"

COMPONENT(ItemBoxCtr);

static constexpr int purpleRarity = 3, rainbowRarity = 5, ancientRarity = 7;

void ItemBoxCtr::OnCreate() {
    Bind(bgSprite, "Frame");
    Bind(spriteItem, "Frame/item");
    Bind(spriteRareType, "Frame/rare_type");
    Bind(labelAmount, "Frame/Label");
    Bind(newGetEffect[0], "Icon_eff_Y");
    Bind(newGetEffect[1], "Icon_eff_P");
    Bind(newGetEffect[2], "Icon_eff_Rainbow");
}

void ItemBoxCtr::Init(const Model::reward_item& reward) {
    const int id = reward.item_id;
    const auto item = FindItem(id);
    // Items are searched first: an id found there leaves reward_unit null, and that also keeps
    // GetEffect from introducing a unit.
    reward_unit = item ? nullptr : FindFirst(Data().r_unit_list, &Model::r_unit::unit_id, id);
    const bool isKnown =
        item || reward_unit ||
        FindFirst(Data().r_ancient_equip_list, &Model::r_ancient_equip::ancient_equip_id, id);
    object().SetActive(isKnown);
    if (!isKnown) return;

    // A box can be filled again, so the traces of the last reward go first. This includes isSkip:
    // whoever wants no waiting has to set it after Init.
    isSkip = false;
    for (const WeakRef<Object>& effect : newGetEffect) effect->SetActive(false);
    spriteRareType->object().SetActive(false);
    labelAmount->SetText("");
    spriteItem->SetSprite(std::to_string(id) + (reward_unit ? "_S" : ""));
    bgSprite->SetAlpha(0);
    if (item)
        ShowItem(*item, reward);
    else if (reward_unit)
        ShowUnit(reward.first);
    else
        ShowAncientEquip(reward.first);
}

void ItemBoxCtr::ShowItem(const Model::r_item& item, const Model::reward_item& reward) {
    rare_type = 0;
    bgSprite->SetSprite(ItemFrame(item.item_rare));
    if (!reward.CheckBuffItem()) labelAmount->SetText(Num::MarkNum(reward.item_count));
}

void ItemBoxCtr::ShowUnit(bool first) {
    const int rarity = reward_unit->rare_type;
    // A new unit of rarity 5 gets rare_type 5, the frame "item_box6" and the badge "card_rare_5".
    // One that isn't new looks the same but has rare_type 0, so it gets no spark.
    rare_type = first ? rarity : 0;
    bgSprite->SetSprite(ItemFrame(rarity + 1));
    spriteRareType->object().SetActive(rarity > 0);
    if (rarity > 0) spriteRareType->SetSprite("card_rare_" + std::to_string(rarity));
}

void ItemBoxCtr::ShowAncientEquip(bool first) {
    rare_type = first ? ancientRarity : 0;
    bgSprite->SetSprite(ItemFrame(ancientRarity + 1));
}

Routine ItemBoxCtr::GetEffect(bool scrollNext, float scrollValue) {
    // A box that Init has hidden ends here, without scrolling the list either.
    if (!object().Active()) co_return;
    if (!isSkip) co_await Seconds(0.1);
    const bool isRainbow = rare_type >= rainbowRarity;
    if (rare_type > 0) {
        // Rarities 1 and 2 take effect 0, 3 and 4 take effect 1, and 5 or more take effect 2, as
        // does ancient equipment with its 7.
        newGetEffect[isRainbow ? 2 : rare_type >= purpleRarity ? 1 : 0]->SetActive(true);
        if (!isSkip) co_await Seconds(isRainbow ? 2.2 : 0.2);
    }
    bgSprite->SetAlpha(1);
    bgSprite->object().SetScale(0.6f);
    ScaleTo(bgSprite->object(), {1, 1}, 0.2f).Easing(Ease::OutBack);
    // Ancient equipment counts as rainbow too, but has no reward_unit and so isn't introduced.
    if (isRainbow && reward_unit) co_await IntroduceUnit();

    constexpr float wheelSteps = 1.6f; // so that a long list keeps up with its boxes
    if (scrollNext && scrollView) scrollView->Wheel(-scrollValue * wheelSteps);
}

Routine ItemBoxCtr::IntroduceUnit() {
    const WeakRef<NewUnitScreen> screen = Ui().newUnitGetCtr->object().Get<NewUnitScreen>();
    if (!screen || Preferences::GetInt("SETTING_DIRECT_ANIMA", 1) != 1) co_return;
    // The screen is held weakly and tested again in each frame, so the wait also ends if the
    // screen is destroyed.
    screen->Introduce(reward_unit);
    while (screen && screen->Showing()) co_await NextFrame();
}
