#pragma once

#include "core/model/ReferenceGear.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"

/// One piece of ancient equipment, in the list or in its set's popup. It is grey until it is owned.
class AncientEquip : public Component {
public:
    /// Shows the piece's level and copies, as in the list.
    void ShowCopies(const Model::r_ancient_equip& piece);
    /// Shows the piece's level and what it adds to the ancient power, as in the popup.
    void ShowCombat(const Model::r_ancient_equip& piece);

    void OnCreate() override;

private:
    void Show(int ancient_equip_id, const std::string& level, const std::string& amount);

    WeakRef<Sprite> spriteEquip;
    WeakRef<Label> labelLevel;
    WeakRef<Label> labelAmount;
};

/// One set in the list, with its pieces.
class AncientSetRow : public Component {
public:
    using Piece = std::shared_ptr<Model::r_ancient_equip>;
    /// A tap on the set's button runs `info`, a tap on an owned piece `raise`.
    void Show(const Model::r_ancient_equip_set& set, Callback<int> info, Callback<Piece> raise);

    void OnCreate() override;

private:
    WeakRef<Label> labelTitle;
    WeakRef<Label> labelSetAmount;
    WeakRef<Object> goInfo;
    WeakRef<Table> grid;
};
