#pragma once

#include "core/model/ReferenceGrowth.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <string>

/// A small box with the picture of an item and how many of it; its own picture is the frame, which tells how
/// rare the item is. Numbers that name nothing hide the box.
class Shop_Item_Ctr : public Component {
public:
    /// Shows an item and how many of it the player has.
    void SetData(std::shared_ptr<Model::r_item> _item);
    void SetData(int item_id, const BigInteger& item_count);
    void SetData(int item_id, const std::string& item_count);
    /// Shows an item without a count. Equipment and costumes never have one.
    void SetData(int item_id);

    void SetIcon(const std::string& icon) { item_Spr->SetSprite(icon); }
    void SetAmount(const std::string& amount);

    void OnCreate() override;

private:
    void ShowCount(bool shown);

    WeakRef<Sprite> item_Spr;
    WeakRef<Label> item_Count_Txt;
    WeakRef<Object> item_CountObj; // behind the count; may be none
    WeakRef<Sprite> backSpr;
};
