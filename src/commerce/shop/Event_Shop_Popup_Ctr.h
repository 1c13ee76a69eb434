#pragma once

#include "commerce/shop/ProductList.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/TabRow.h"

#include <array>

/// The event shop: packages, daily, weekly and monthly offers, and offers for a limited time.
class Event_Shop_Popup_Ctr : public PopupCtr {
public:
    enum BTNSTATE { LIMIT, DAILY, WEEKLY, MONTHLY, TERM, NONE };

    void Open() override;
    void Refresh() override;

    void OnCreate() override;

private:
    void ShowList(int tab);
    void ShowProducts();
    void FillList();
    void ShowTermTime(const ProductList::Products& products);
    void EndTermShop();
    void SetTopBtnRedDot();

    struct Tab {
        WeakRef<ProductList> list;
        WeakRef<Object> redDot;
        WeakRef<Object> newImg;
    };
    std::array<Tab, NONE> tabs;
    TabRow topBtns;
    BTNSTATE btn_state = NONE;
    bool hasNewMarks = false; // on the rows of the open tab

    WeakRef<Object> remainTimeObj;
    WeakRef<Label> remainTimeTxt;
    WeakRef<Countdown> remainTime;
    WeakRef<Object> saleOver;
};
