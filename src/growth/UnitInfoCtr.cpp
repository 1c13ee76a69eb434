/*
 * Fills a unit's card from two records: `r_unit`, which describes the unit, and `p_unit`, the
 * player's own entry for it. `init` must come first, since it binds the parts and stores `r_unit`;
 * Refresh then looks up `p_unit` and redraws what depends on it. A tap posts both records, with
 * the unit's options, to whoever shows the popup.
 */
#include "growth/UnitInfoCtr.h"

#include "core/state/DataManager.h"
#include "engine/ui/Table.h"
#include "engine/ui/TouchArea.h"
#include "growth/Prices.h"
#include "growth/UnitOptions.h"
#include "shell/SoundManager.h"

COMPONENT(UnitInfoCtr);

void UnitInfoCtr::init(std::shared_ptr<Model::r_unit> unit) {
    Bind(spriteSelect, "SpriteSelect");
    Bind(spriteWear, "SpriteWear");
    Bind(explore, "Explore");
    Bind(gradeAble, "GradeAble");
    Bind(labelEnhance, "Amount/LabelEnhance");
    Bind(labelAmount, "Amount/Label");
    Bind(spriteAmount, "Amount/ForeGround");
    Bind(spriteUnit, "SpriteUnit");
    Bind(spriteUnitLink, "SpriteUnitLink");
    SetClick(object(), {this, &UnitInfoCtr::PopupOpen});
    r_unit = std::move(unit);
    RefInfoUpdate();
}

void UnitInfoCtr::RefInfoUpdate() {
    const std::string rare = std::to_string(r_unit->rare_type);
    const std::string art = std::to_string(r_unit->unit_id) + "_C";
    // Unit 12 gets the sprite "12_C" in both pictures; Refresh later shows just one of the two.
    const std::pair<const char*, std::string> sprites[] = {
        {"", "frame_c_" + rare},
        {"SpriteFrameBG", "back_c_" + rare},
        {"SpritePanel", "card_lv_panel_" + rare},
        {"SpriteRare", "card_rare_" + rare},
        {"SpriteClass", "card_type" + std::to_string(r_unit->unit_class)},
        {"SpriteUnit", art},
        {"SpriteUnitLink", art},
    };
    for (const auto& [path, name] : sprites) {
        Ref<Sprite> sprite;
        Bind(sprite, path);
        sprite->SetSprite(name);
    }
    Ref<Table> grade;
    Bind(grade, "Grade");
    for (int star = 1; star <= 5; ++star) {
        Ref<Object> sprite;
        Bind(sprite, "Grade/SpriteStar" + std::to_string(star));
        sprite->SetActive(star <= r_unit->grade);
    }
    // The table is laid out after the loop, when it's settled which stars are active.
    grade->Reposition();
}

void UnitInfoCtr::Refresh() {
    // The lookup comes before the updates below, which read `p_unit`. It's empty for a unit the
    // player doesn't have, so each use has to check it.
    p_unit = DataManager::Ins().p_unit_list.Find(r_unit->unit_id);
    spriteWear->SetActive(p_unit && p_unit->is_join == 1);
    explore->SetActive(p_unit && p_unit->is_join == 2);
    AmountInfoUpdate();
    EnhanceInfoUpdate();

    const bool isLinked = p_unit && p_unit->link == 1;
    spriteUnit->object().SetActive(!isLinked);
    spriteUnitLink->object().SetActive(isLinked);
    // Tinting this picture alone is enough: the linked one is shown only when `p_unit` exists.
    spriteUnit->SetColor(p_unit ? Color{1, 1, 1} : Color{0.5f, 0.5f, 0.5f});
}

void UnitInfoCtr::AmountInfoUpdate() {
    // That many copies make the next rarity.
    const int upAbleAmount = std::min(r_unit->rare_type + 1, 5);
    const int amount = p_unit ? p_unit->amount : 0;
    // A unit of rarity 2 with 2 copies shows "2/3" and a bar filled to two thirds. From rarity 4
    // on, the target stays at 5.
    labelAmount->SetText(std::to_string(amount) + "/" + std::to_string(upAbleAmount));
    spriteAmount->SetFill(float(amount) / float(upAbleAmount));
}

/// The mark tells that the next enhancement can be paid.
void UnitInfoCtr::EnhanceInfoUpdate() {
    labelEnhance->SetText(std::to_string(p_unit ? p_unit->enhance_lv : 0));
    const auto canPay = [](int item, int cost, float factor, int levels) {
        return DataManager::Ins().GetMarkItemAmount(item) >= Grown(cost, factor, levels);
    };
    // `p_unit` is tested first because the prices read its level. At level 1 the price is the
    // plain cost, at level 3 the cost grown twice. A linked unit must also afford the second
    // price, which starts to grow above level 100; up to there Grown returns the plain cost.
    gradeAble->SetActive(
        p_unit && canPay(r_unit->cost_num, r_unit->cost, r_unit->cost_glowth, p_unit->enhance_lv - 1) &&
        (p_unit->link == 0 || canPay(r_unit->exceed_num, r_unit->exceed_cost, r_unit->exceed_cost_glowth,
                                     p_unit->enhance_lv - 100)));
}

void UnitInfoCtr::PopupOpen(Object*) {
    SoundManager::Click();
    ShowPopup();
}

void UnitInfoCtr::ShowPopup() {
    // Sends `p_unit` as the last Refresh found it. Without one, both option lists go out empty, so
    // the four parameters keep their places.
    EventManager::Ins().PostNotification(
        UNIT_POPUP_OPEN, this,
        {r_unit, p_unit, p_unit ? GetOption(*r_unit, *p_unit) : Model::List<Model::p_option>(),
         p_unit ? JoinOption(*r_unit, *p_unit) : Model::List<Model::p_option>()});
}
