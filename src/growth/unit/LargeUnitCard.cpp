/*
 * Draws a unit's card from its table row and the player's unit, which may be null: then level and
 * copies are 0, the look is plain and the art is darkened. ShowArt can swap the look afterwards,
 * until the next Show picks it by the player's link again.
 */
#include "growth/unit/LargeUnitCard.h"

#include "growth/unit/UnitLooks.h"
#include "shell/services/LoadAssetBundle.h"

COMPONENT(LargeUnitCard);

void LargeUnitCard::Show(const Model::r_unit& unit, const Model::p_unit* owned, int fullGauge) {
    const std::string rare = std::to_string(unit.rare_type);
    object().Get<Sprite>()->SetSprite("frame_m_" + rare);
    Find<Sprite>("SpriteFrameBG")->SetSprite("back_m_" + rare);
    Find<Sprite>("SpriteRare")->SetSprite("card_rare_1" + rare);
    Find<Sprite>("SpritePanel")->SetSprite("card_lv_panel_s_" + rare);
    Find<Sprite>("SpriteClass")->SetSprite("card_type" + std::to_string(unit.unit_class));
    // Darkens the art alone; frame and background keep the colours of the rarity.
    Find<Sprite>("SpriteUnit")->SetColor(owned ? Color{1, 1, 1} : Color{0.5f, 0.5f, 0.5f});
    Find<Label>("LabelLevel")->SetText(std::to_string(owned ? owned->enhance_lv : 0));
    ShowArt(unit, owned && owned->link != 0);
    ShowGrade(unit.grade);
    ShowCopies(owned ? owned->amount : 0, fullGauge);
}

void LargeUnitCard::ShowArt(const Model::r_unit& unit, bool isLinked) {
    const std::string id = std::to_string(unit.unit_id);
    const auto art = Find<Sprite>("SpriteUnit");
    // The names are the same for both looks, such as "101_MAtlas" and "101_M" for unit 101, so the
    // bundle alone decides which one appears.
    art->SetAtlas(LoadAssetBundle::Ins().GetAtlas(isLinked ? "Card_M_L" : "Card_M", id + "_MAtlas"));
    art->SetSprite(id + "_M");
}

void LargeUnitCard::ShowGrade(int grade) {
    // The label is optional. With it, grade 5 is one star and "x5"; without it, five stars.
    const auto count = Find<Label>("Grade/LabelGrade");
    if (count) count->SetText("x" + std::to_string(grade));
    ShowStars(*Find<Table>("Grade"), count ? 1 : grade);
}

void LargeUnitCard::ShowCopies(int copies, int fullGauge) {
    Find<Label>("Amount/Label")->SetText(std::to_string(copies) + "/" + std::to_string(fullGauge));
    // The lower bound of 1 avoids dividing by zero. Copies aren't capped: 12 of 10 reads "12/10"
    // and passes 1.2 as the fill.
    Find<Sprite>("Amount/SpriteGaugeFore")->SetFill(float(copies) / float(std::max(fullGauge, 1)));
}
