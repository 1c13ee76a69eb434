/*
 * Runs a popup with five tabs of products, one of them open at a time. ShowList changes the tab
 * and fills its list, while the events that the popup listens to keep the tab and fill its list
 * again. Both ways end in FillList, which reads the products anew, lets the rows hide themselves,
 * and only then decides whether the notice of a sold-out tab is needed. btn_state is NONE until
 * the first opening and no valid index into the tabs, so a list can be filled only after ShowList
 * has run.
 */
#include "commerce/shop/Event_Shop_Popup_Ctr.h"

#include "commerce/shop/ShopRules.h"
#include "commerce/shop/Welcome_Shop_PopupCtr.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/Preferences.h"
#include "engine/ui/TouchArea.h"
#include "shell/services/PrefabManager.h"
#include "shell/services/SoundManager.h"

#include <algorithm>

COMPONENT(Event_Shop_Popup_Ctr);

// Counts on the event tabs of ShopTab following Limit in the order of BTNSTATE: WEEKLY, which is
// 2, asks for ShopTab::Limit + 2.
static ProductList::Products ProductsOfEventTab(int tab) { return ProductsOfTab(ShopTab::Limit + tab); }
/// The key of a preference that is above 0 while the tab has a product that the player hasn't seen.
static std::string NewMarkKey(int tab) { return "EVENT_SHOP_TOP_" + std::to_string(tab); }

void Event_Shop_Popup_Ctr::OnCreate() {
    std::vector<std::string> buttons;
    // The names have to stand in the order of BTNSTATE, as the number of buttons so far is the
    // index of the tab: "Limit" fills tabs[0], "Term" tabs[4].
    for (const std::string name : {"Limit", "Daily", "Weekly", "Monthly", "Term"}) {
        Tab& tab = tabs[buttons.size()];
        buttons.push_back("Popup/Button/" + name);
        Bind(tab.list, "Popup/" + name + "List");
        Bind(tab.redDot, buttons.back() + "/RedDot");
        Bind(tab.newImg, buttons.back() + "/NewImg");
    }
    // Compares before ShowList changes btn_state, so that a tap on the open tab stays silent.
    // That's why the row of buttons gets no sound of its own.
    const auto tapped = [this](int tab) {
        if (tab != btn_state) SoundManager::Click();
        ShowList(tab);
    };
    topBtns.Bind(*this, buttons, TabRow::popupLook, {this, tapped}, SoundManager::Silent);
    Bind(remainTimeObj, "Popup/RemainTime");
    Bind(remainTimeTxt, "Popup/RemainTime/Label");
    Bind(remainTime, "Popup/RemainTime/Label");
    Bind(saleOver, "Popup/SaleOver");
    BindClick(this, "Popup/CloseBtn", &Event_Shop_Popup_Ctr::ClickClose);
    EventManager::Ins().AddListener(SHOP_BUY_END, {this, &Event_Shop_Popup_Ctr::Refresh});
    // GET_ITEM is posted on a new day, too.
    EventManager::Ins().AddListener(GET_ITEM, {this, &Event_Shop_Popup_Ctr::ShowProducts});
}

void Event_Shop_Popup_Ctr::Open() {
    PopupCtr::Open();
    SoundManager::Click();
    // ShowList returns at once for the tab that is already open, so a popup that was left on LIMIT
    // has to be filled by ShowProducts.
    if (btn_state != LIMIT) return ShowList(LIMIT);
    ShowProducts(); // a first defeat may have brought its offer since
}

void Event_Shop_Popup_Ctr::Refresh() {
    // The marks on the rows last until the first refresh while the popup shows, such as the one
    // after a purchase. GET_ITEM goes to ShowProducts directly and leaves them.
    if (Showing()) hasNewMarks = false;
    ShowProducts();
}

void Event_Shop_Popup_Ctr::ShowProducts() {
    if (!Showing()) return;
    SetTopBtnRedDot();
    FillList();
}

void Event_Shop_Popup_Ctr::ShowList(int tab) {
    if (tab == btn_state) return;
    btn_state = BTNSTATE(tab);
    topBtns.Select(tab);
    SetTopBtnRedDot();
    // Read before it is reset: the preference is spent on the first look at the tab, and
    // hasNewMarks carries the marks through later fills. The tab's button was updated just before,
    // so its own mark stays until the next SetTopBtnRedDot.
    hasNewMarks = Preferences::GetInt(NewMarkKey(tab)) > 0;
    if (hasNewMarks) Preferences::SetInt(NewMarkKey(tab), 0);
    FillList();
}

void Event_Shop_Popup_Ctr::FillList() {
    const WeakRef<ProductList> list = tabs[btn_state].list;
    for (const Tab& tab : tabs) tab.list->object().SetActive(tab.list == list);
    const auto products = ProductsOfEventTab(btn_state);
    if (btn_state == LIMIT)
        list->ShowBanners(products, hasNewMarks);
    else
        list->ShowRows(products, *PrefabManager::Ins().PF_Event_Shop_Item, hasNewMarks);
    // Right only after the fill, since sold-out products are still in the list and it is their
    // rows that hide.
    saleOver->SetActive(list->IsEmpty());
    remainTimeObj->SetActive(btn_state == TERM);
    // Comes last because an ended sale overrides both the list and the notice set above.
    if (btn_state == TERM) ShowTermTime(products);
}

/// Shows how long the last sale still runs, once that is 30 days or less.
void Event_Shop_Popup_Ctr::ShowTermTime(const ProductList::Products& products) {
    constexpr TimeSpan near = TimeSpan::FromDays(30);
    DateTime end;
    // The latest end counts: with sales that close in 3 and 12 days the countdown runs for 12, and
    // one that closes in 45 days brings the fixed text instead.
    for (const auto& product : products) end = std::max(end, product->close_time);
    // An earlier fill may have left the countdown running on the label's object, and two of the
    // three cases below show a fixed text there.
    remainTime->Stop();
    if (end <= ServerNow())
        EndTermShop();
    else if (TimeLeft(end) > near)
        remainTimeTxt->SetText(Message::GetMessage("SHOP_TERM_INFO"));
    else
        remainTime->Run(end, {this, &Event_Shop_Popup_Ctr::EndTermShop}, SaleTimeText);
}

void Event_Shop_Popup_Ctr::EndTermShop() {
    tabs[TERM].list->object().SetActive(false);
    remainTimeTxt->SetText("[F15A5A]" + Message::GetMessage("SHOP_END_TIME"));
    saleOver->SetActive(true);
}

void Event_Shop_Popup_Ctr::SetTopBtnRedDot() {
    const auto isFree = [](const auto& product) { return IsFreeToTake(*product); };
    for (int tab = LIMIT; tab < NONE; ++tab) {
        // Free products in LIMIT and TERM bring no red dot; only the daily, weekly and monthly
        // tabs have one.
        const bool comesBack = tab != LIMIT && tab != TERM;
        tabs[tab].redDot->SetActive(comesBack && std::ranges::any_of(ProductsOfEventTab(tab), isFree));
        tabs[tab].newImg->SetActive(Preferences::GetInt(NewMarkKey(tab)) > 0);
    }
}
