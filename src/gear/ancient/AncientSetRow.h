#pragma once

#include "core/model/ReferenceGear.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"

/// One piece of ancient equipment, in the list or in its set's popup. It is grey until it is owned.
class AncientEquip : public Component {
public:
    /// In the list: its level and its copies.
    void ShowCopies(const Model::r_ancient_equip& piece);
    /// In the popup: its level and what it adds to the ancient power.
    void ShowCombat(const Model::r_ancient_equip& piece);

    void OnCreate() override;

private:
    void Show(int ancient_equip_id, const std::string& level, const std::string& amount);

    Ref<Sprite> spriteEquip;
    Ref<Label> labelLevel;
    Ref<Label> labelAmount;
};

/// One set in the list, with its pieces.
class AncientSetRow : public Component {
public:
    using Piece = std::shared_ptr<Model::r_ancient_equip>;
    /// `info` is told of a tap on the set's button, `raise` of one on an owned piece.
    void Show(const Model::r_ancient_equip_set& set, Call<int> info, Call<Piece> raise);

    void OnCreate() override;

private:
    Ref<Label> labelTitle;
    Ref<Label> labelSetAmount;
    Ref<Object> goInfo;
    Ref<Table> grid;
};
