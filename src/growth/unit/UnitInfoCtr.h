#pragma once

#include "shell/widgets/UnitCard.h"

/// The card of one unit, owned or not.
class UnitInfoCtr : public Component {
public:
    std::shared_ptr<Model::r_unit> r_unit;
    std::shared_ptr<Model::p_unit> p_unit; // none: not owned

    void init(std::shared_ptr<Model::r_unit> unit);
    /// Shows the player's unit as it is now.
    void Refresh();
    /// Marks the card whose unit the popup shows.
    void Select(bool selected) { card->Select(selected); }
    void ClassFilter(bool isAttack) { object().SetActive((r_unit->unit_class == 1) == isAttack); }
    /// Opens the unit's popup, or updates it if it is open.
    void ShowPopup();

private:
    void PopupOpen(Object* go);

    WeakRef<UnitCard> card;
    WeakRef<Object> gradeAble; // shown when the balances cover a level's price, even at the highest level
};
