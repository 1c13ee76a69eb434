#pragma once

#include "core/model/PlayerGrowth.h"
#include "core/model/ReferenceGrowth.h"
#include "engine/Object.h"

/// A table of a unit's effects and their values. `values` are those of the player's unit, from GetOption or
/// JoinOption; an effect without one there shows its value at level 1.
class UnitEffectList : public Component {
public:
    void ShowGetEffects(const Model::r_unit& unit, bool isLinked, const Model::List<Model::p_option>& values);
    void ShowJoinEffects(const Model::r_unit& unit, const Model::List<Model::p_option>& values);

private:
    struct Slot {
        State::OPTION option;
        float firstValue;
        bool isLocked = false; // until the link
    };
    void Show(const std::vector<Slot>& slots, Model::List<Model::p_option> values);
    void ShowRow(Object& row, const Slot& slot, const BigInteger& value);
    void ClickLinkLabel(Object* label);
};
