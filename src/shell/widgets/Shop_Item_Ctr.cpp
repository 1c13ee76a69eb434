/*
 * Fills a small item box through overloads that build on one another. The one with only an id
 * decides whether the box shows, sets the icon and hides the count; those with a count call it
 * first and then add their text. The frame changes only in the overload that takes a BigInteger.
 */
#include "shell/widgets/Shop_Item_Ctr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "shell/widgets/ItemPicture.h"

COMPONENT(Shop_Item_Ctr);

void Shop_Item_Ctr::OnCreate() {
    Bind(item_Spr, "Icon");
    Bind(item_Count_Txt, "Label");
    item_CountObj = Find("CountBG");
    backSpr = object().Get<Sprite>();
}

static bool IsGear(int id) {
    const DataManager& data = Data();
    // Costumes are matched by origin_id here, not by costume_id.
    return FindFirst(data.r_equip_list, &Model::r_equip::equip_id, id) ||
           FindFirst(data.r_costume_list, &Model::r_costume::origin_id, id);
}

void Shop_Item_Ctr::SetData(std::shared_ptr<Model::r_item> _item) {
    object().SetActive(bool(_item));
    if (!_item) return;
    SetIcon(std::to_string(_item->item_id));
    SetAmount(BalanceText(_item->item_id));
}

void Shop_Item_Ctr::SetData(int item_id, const BigInteger& item_count) {
    const auto item = FindItem(item_id);
    // Without an item record the id may still be gear, which shows without a count, or unknown,
    // which hides the box.
    if (!item) return SetData(item_id);
    const bool isWrittenOut = item_id == Item::Dia || item_id == Item::HighElixir;
    SetData(item_id, isWrittenOut ? item_count.Text() : Num::MarkNum(item_count));
    // This compares a range of ids, so every id between the two counts as a buff.
    const bool isBuff = item_id >= Item::AdvertPass && item_id <= Item::ExploreBuff;
    // This has to follow SetData, which has just switched the count on.
    if (isBuff) ShowCount(false); // a player has one or none
    if (backSpr) backSpr->SetSprite(ItemFrame(item->item_rare));
}

void Shop_Item_Ctr::SetData(int item_id, const std::string& item_count) {
    SetData(item_id);
    // For gear the given count is dropped, because only items pass this test.
    if (FindItem(item_id)) SetAmount(item_count);
}

void Shop_Item_Ctr::SetData(int item_id) {
    const bool isKnown = FindItem(item_id) || IsGear(item_id);
    object().SetActive(isKnown);
    if (!isKnown) return;
    SetIcon(std::to_string(item_id));
    ShowCount(false);
}

void Shop_Item_Ctr::SetAmount(const std::string& amount) {
    item_Count_Txt->SetText("x" + amount);
    ShowCount(true);
}

void Shop_Item_Ctr::ShowCount(bool shown) {
    item_Count_Txt->object().SetActive(shown);
    if (item_CountObj) item_CountObj->SetActive(shown);
}
