/*
 * Finds the sprite that stands for an item and opens the item's popup at a tap. The id is read
 * from the sprite's name at the moment of the tap, so a picture that has changed since opens its
 * new item.
 */
#include "shell/widgets/ItemPicture.h"

#include "engine/Fields.h"
#include "shell/UIManager.h"
#include "shell/popups/Item_Detail_Popup_Ctr.h"

COMPONENT(PopUpItem);

void ItemPicture::Fields(FieldList& field) { field("itemImg", itemImg); }

TouchArea& ItemPicture::FindOrAddTouchArea() {
    const WeakRef<Object> child = object().Child(0), grandchild = child ? child->Child(0) : nullptr;
    // The innermost object comes first; once itemImg is set, by the scene or by an earlier turn,
    // the rest are passed over.
    for (const WeakRef<Object>& each : {grandchild, child, WeakRef<Object>(&object())})
        if (!itemImg && each) itemImg = each->Get<Sprite>();
    if (const WeakRef<TouchArea> area = object().Get<TouchArea>()) return *area;
    TouchArea& area = object().Add<TouchArea>();
    area.SetSize(itemImg->Size());
    return area;
}

int ItemPicture::ItemId() const {
    const std::string& name = itemImg->SpriteName();
    const int number = std::atoi(name.c_str());
    // Comparing the number's text with the whole name rejects partly numeric names: "12_S" parses
    // as 12, but "12" differs from it, so the result is 0.
    return std::to_string(number) == name ? number : 0;
}

void PopUpItem::OnCreate() { FindOrAddTouchArea().SetClick({this, &PopUpItem::Click}); }

void PopUpItem::Click() { Ui().itemDetailPopupCtr->OpenItemPopup(ItemId()); }
