#include "shell/widgets/UnitCard.h"

#include "engine/ui/Table.h"

COMPONENT(UnitCard);

void UnitCard::OnCreate() {
    Bind(spriteSelect, "SpriteSelect");
    Bind(spriteWear, "SpriteWear");
    Bind(explore, "Explore");
    Bind(labelEnhance, "Amount/LabelEnhance");
    Bind(labelAmount, "Amount/Label");
    Bind(spriteAmount, "Amount/ForeGround");
    Bind(spriteUnit, "SpriteUnit");
    Bind(spriteUnitLink, "SpriteUnitLink");
}

void UnitCard::Show(const Model::r_unit& unit) {
    if (std::exchange(shownUnit, unit.unit_id) == unit.unit_id) return;
    const std::string rare = std::to_string(unit.rare_type);
    const std::string art = std::to_string(unit.unit_id) + "_C";
    const std::pair<const char*, std::string> sprites[] = {
        {"", "frame_c_" + rare},
        {"SpriteFrameBG", "back_c_" + rare},
        {"SpritePanel", "card_lv_panel_" + rare},
        {"SpriteRare", "card_rare_" + rare},
        {"SpriteClass", "card_type" + std::to_string(unit.unit_class)},
        {"SpriteUnit", art},
        {"SpriteUnitLink", art},
    };
    for (const auto& [path, name] : sprites) {
        WeakRef<Sprite> sprite;
        Bind(sprite, path);
        sprite->SetSprite(name);
    }
    spriteUnitLink->object().SetActive(false);
    spriteUnit->object().SetActive(true);
    ShowStars(unit.grade);
}

void UnitCard::ShowStars(int grade) {
    WeakRef<Table> stars;
    Bind(stars, "Grade");
    for (int i = 0; i < stars->object().ChildCount(); ++i) stars->object().Child(i)->SetActive(i < grade);
    stars->Reposition();
}

void UnitCard::Show(const Model::r_unit& unit, const Model::p_unit* owned) {
    Show(unit);
    spriteWear->SetActive(owned && owned->is_join == Model::UnitJoined);
    explore->SetActive(owned && owned->is_join == Model::UnitExploring);
    labelEnhance->SetText(std::to_string(owned ? owned->enhance_lv : 0));

    const int upAbleAmount = unit.CopiesPerChange();
    const int amount = owned ? owned->amount : 0;
    labelAmount->SetText(std::to_string(amount) + "/" + std::to_string(upAbleAmount));
    spriteAmount->SetFill(float(amount) / float(upAbleAmount));

    const bool isLinked = owned && owned->link == 1;
    spriteUnit->object().SetActive(!isLinked);
    spriteUnitLink->object().SetActive(isLinked);
    spriteUnit->SetColor(owned ? Color{1, 1, 1} : Color{0.5f, 0.5f, 0.5f});
}
