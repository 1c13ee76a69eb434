/*
 * Lists the player's items in a grid, filtered by tab and sorted by a stored order. Opening,
 * changing tab or order, and INVENTORY_REFRESH all lead to TapSetting, which fills the grid anew;
 * INVENTORY_OPEN_REFRESH renews only the counts in the cells already there. A tapped cell finds
 * the window among its parents and hands it the item for the detail view.
 */
#include "gear/inventory/InventoryCtr.h"

#include "core/state/EventManager.h"
#include "core/state/ItemRules.h"
#include "engine/Preferences.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/ItemPicture.h"
#include "shell/widgets/TableRows.h"

COMPONENT(InventoryItemCtr);
COMPONENT(InventoryCtr);

// ---- a cell

void InventoryItemCtr::OnCreate() {
    Bind(spriteBackground, "Background");
    Bind(sprItem, "Background/Icon");
    Bind(labelCount, "LabelBG/Label");
    Bind(goDot, "Dot");
    BindClickWithSound(this, "Background", &InventoryItemCtr::ClickDetail);
}

void InventoryItemCtr::Init(const Model::p_item& item) {
    // CountUpdate and ClickDetail both use this record, so a cell needs Init before either.
    r_item = FindItem(item.item_id);
    spriteBackground->SetSprite(ItemFrame(r_item->item_rare));
    sprItem->SetSprite(std::to_string(item.item_id));
    goDot->SetActive(ItemCategory(item.item_category) == ItemCategory::Box);
    CountUpdate();
}

void InventoryItemCtr::CountUpdate() { labelCount->SetText("x" + BalanceText(r_item->item_id)); }

void InventoryItemCtr::ClickDetail() { object().GetInParents<InventoryCtr>()->OpenDetail(r_item); }

// ---- the window

static constexpr auto orderPreference = "InventoryOrder";
// Without a stored choice the order is descending.
static bool IsDescending() { return Preferences::GetInt(orderPreference, 1) == 1; }

void InventoryCtr::OnCreate() {
    Bind(spriteOrder, "Popup/Fileter/Sprite");
    Bind(objNonItem, "Popup/NonItem");
    Bind(scrollView, "Popup/ScrollView");
    Bind(grid, "Popup/ScrollView/Grid");
    Bind(detail, "Detail");
    BindClick(this, "Popup/CloseButton", &InventoryCtr::ClickClose);
    BindClick(this, "Popup/Fileter", &InventoryCtr::Order);
    tabs.Bind(*this, {"Popup/MenuTap/All", "Popup/MenuTap/Resource", "Popup/MenuTap/Box"}, TabRow::popupLook,
              {this, &InventoryCtr::ClickTap});
    tabs.Select(0);
}

void InventoryCtr::Init() {
    EventManager::Ins().AddListener(INVENTORY_REFRESH, {this, &InventoryCtr::Refresh});
    EventManager::Ins().AddListener(INVENTORY_OPEN_REFRESH, {this, &InventoryCtr::CountUpdate});
}

void InventoryCtr::Open() {
    PopupCtr::Open();
    // Refresh skips a closed window, so opening has to catch up on what changed meanwhile.
    TapSetting();
}

/// Called at every drop and after the use of an item; does nothing while the inventory is closed.
void InventoryCtr::Refresh() {
    if (Showing()) TapSetting();
}

void InventoryCtr::TapSetting() {
    const auto items = InventoryItems(category, IsDescending());
    spriteOrder->SetSprite(IsDescending() ? "list_btn" : "list_btn2");
    objNonItem->SetActive(items.empty());
    scrollView->object().SetActive(!items.empty());

    // Kept for CountUpdate, which goes through these cells without asking for the items again.
    cells = ShowRows<InventoryItemCtr>(*grid, items.size());
    for (size_t i = 0; i < items.size(); ++i) cells[i]->Init(*items[i]);
}

void InventoryCtr::CountUpdate() {
    // There are no cells before the first TapSetting, so an early event does nothing.
    for (const auto& cell : cells) cell->CountUpdate();
}

void InventoryCtr::ClickTap(int tab) {
    // Must stay in the order of the paths bound in OnCreate, as the tab's number is the index: tab
    // 2 shows boxes. No category means all items.
    constexpr std::optional<ItemCategory> categories[] = {std::nullopt, ItemCategory::Resource,
                                                          ItemCategory::Box};
    category = categories[tab];
    TapSetting();
    // Only a change of tab resets the scroll view; Refresh and Order leave it alone.
    scrollView->Reset();
}

void InventoryCtr::Order() {
    // Has to be stored before TapSetting, which reads the order back from the preferences.
    Preferences::SetInt(orderPreference, IsDescending() ? 0 : 1);
    TapSetting();
}
