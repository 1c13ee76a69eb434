/*
 * Makes item pictures open the detail popup when tapped. The sprite's name is the item's id, and
 * is looked up at the tap, so a picture whose sprite has changed opens the new item.
 */
#include "shell/ItemPicture.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "engine/Fields.h"
#include "engine/World.h"
#include "shell/ScreenCtr.h"

COMPONENT(PopUpItem);

void ItemPicture::Fields(FieldList& field) { field("itemImg", itemImg); }

TouchArea& ItemPicture::Touch() {
    const Ref<Object> child = object().Child(0), grandchild = child ? child->Child(0) : nullptr;
    // The innermost sprite wins: grandchild, child, then the object itself. One that is already
    // set stays.
    for (const Ref<Object>& each : {grandchild, child, Ref<Object>(&object())})
        if (!itemImg && each) itemImg = each->Get<Sprite>();
    if (const Ref<TouchArea> area = object().Get<TouchArea>()) return *area;
    TouchArea& area = object().Add<TouchArea>();
    area.SetSize(itemImg->Size());
    return area;
}

std::shared_ptr<Model::r_item> ItemPicture::Item() const {
    const std::string& name = itemImg->SpriteName();
    // Compares as text, so a name that isn't a number just finds no item: "12" matches id 12,
    // "012" doesn't.
    return FirstOrNone(DataManager::Ins().r_item_list,
                       [&](const Model::r_item& item) { return std::to_string(item.item_id) == name; });
}

void PopUpItem::OnCreate() { Touch().SetClick({this, &PopUpItem::Click}); }

void PopUpItem::Click() {
    const auto popup = World::Find("UI/Item_Detail_Popup");
    const auto screen = popup ? popup->Get<ScreenCtr>() : nullptr;
    if (const auto item = Item(); item && screen) screen->OpenFor({item->item_id});
}
