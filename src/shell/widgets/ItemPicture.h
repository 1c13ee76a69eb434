#pragma once

#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchArea.h"

/// The sprite behind an item of this rarity.
inline std::string ItemFrame(int rare) { return rare > 1 ? "item_box" + std::to_string(rare) : "item_box"; }

/// An item's picture that can be touched. Its name is the item's id. If `itemImg` isn't set, it is the
/// picture of the first child's first child, else that of the first child, else the object's own.
class ItemPicture : public Component {
public:
    void Fields(FieldList& field) override;

protected:
    /// Also finds the picture, whose size a new touch area gets.
    TouchArea& FindOrAddTouchArea();
    /// The id in the picture's name; 0 if that isn't a number.
    int ItemId() const;

    WeakRef<Sprite> itemImg;
};

/// Opens the description of an item, a piece of equipment or a costume at a tap on its picture.
class PopUpItem : public ItemPicture {
public:
    void OnCreate() override;

private:
    void Click();
};
