/*
 * Runs a screen with four lists of products, driven by a table that gives each tab its name, its
 * products and the items that pay there. ShowList picks the tab, and Refresh fills its list and
 * the balances. Events and the hook call Refresh too, which does nothing while the screen is
 * closed; the next OpenAt makes up for that.
 */
#include "commerce/shop/ShopCtr.h"

#include "commerce/shop/ShopRules.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/ItemRules.h"
#include "shell/services/PrefabManager.h"
#include "shell/widgets/Shop_Item_Ctr.h"

COMPONENT(ShopCtr);

// The rows have to follow the order of BTNSTATE, which is their index; the check below compares
// only the count. Currencies that aren't given are 0.
static constexpr struct {
    const char* name;
    int sub_category;
    int currencies[3];
} shopTabs[] = {
    {"Dia", ShopTab::Dia, {}},
    {"Item", ShopTab::Item, {Item::Dia, Item::MemoryStone}},
    {"Coin", ShopTab::Coin, {Item::RaidCoin, Item::ArenaCoin, Item::GuildCoin}},
    {"Elixir", ShopTab::Elixir, {Item::Elixir}},
};
static_assert(std::size(shopTabs) == ShopCtr::NONE, "each BTNSTATE has its row here");

void ShopCtr::OnCreate() {
    std::vector<std::string> buttons;
    for (size_t tab = 0; tab < lists.size(); ++tab) {
        const std::string name = shopTabs[tab].name;
        buttons.push_back("Button/" + name);
        Bind(lists[tab], name + "List");
    }
    topBtns.Bind(*this, buttons, TabRow::shopLook, {this, &ShopCtr::ShowList});
    Bind(haveItemObj, "HaveItems");
    Bind(slide, "");
}

void ShopCtr::Init() {
    hooks.shopChanged = {this, &ShopCtr::Refresh};
    EventManager::Ins().AddListener({GET_ELIXIR, GET_DIA, GET_ITEM, INVENTORY_REFRESH, SHOP_BUY_END},
                                    {this, &ShopCtr::Refresh});
}

void ShopCtr::OpenAt(int page) {
    // Comes before ShowList, whose Refresh ignores a screen that isn't showing.
    Open();
    slide->Lower();
    ShowList(page == 0 ? DIA : ITEM);
}

void ShopCtr::Close() {
    slide->Lower();
    ScreenCtr::Close();
}

void ShopCtr::ShowList(int tab) {
    btn_state = BTNSTATE(tab);
    topBtns.Select(tab);
    for (const auto& list : lists) list->object().SetActive(list == lists[tab]);
    Refresh();
}

void ShopCtr::Refresh() {
    // NONE would index past the end of the lists and of the table.
    if (!Showing() || btn_state == NONE) return;
    const PrefabManager& prefabs = PrefabManager::Ins();
    lists[btn_state]->ShowRows(ProductsOfTab(shopTabs[btn_state].sub_category),
                               btn_state == DIA ? *prefabs.PF_Dia_Shop_Item : *prefabs.PF_Shop_Item);
    SetHaveItems();
}

void ShopCtr::SetHaveItems() {
    const bool isRaidOpen = Data().contents_open_check->guild_raid_open > 0;
    int index = 0;
    // Goes through all three slots, so that boxes from the last tab are overwritten: the elixir
    // tab sets Elixir, 0 and 0. Raid coins become 0 as well while the guild raid is closed. The
    // table needs at least three children.
    for (const int item : shopTabs[btn_state].currencies) {
        const bool isShown = item != Item::RaidCoin || isRaidOpen;
        haveItemObj->object().Child(index++)->Get<Shop_Item_Ctr>()->SetData(FindItem(isShown ? item : 0));
    }
    haveItemObj->Reposition();
}
