#pragma once

#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TouchArea.h"

/// None for a number that names no item.
std::shared_ptr<Model::r_item> FindItem(int item_id);
/// The sprite behind an item of this rarity.
inline std::string ItemFrame(int rare) { return rare > 1 ? "item_box" + std::to_string(rare) : "item_box"; }

/// An item's picture that answers the finger. The picture's name is the item's number. Without `itemImg` it
/// is the first picture in the object, or else the object's own.
class ItemPicture : public Component {
public:
    void Fields(FieldList& field) override;

protected:
    /// Finds the picture, and gives the object a touch area of its size if it has none.
    TouchArea& Touch();
    /// By which the picture is named; 0 if it has another name.
    int Number() const;

    Ref<Sprite> itemImg;
};

/// A tap on the picture of an item, a piece of equipment or a costume tells all about it.
class PopUpItem : public ItemPicture {
public:
    void OnCreate() override;

private:
    void Click();
};
