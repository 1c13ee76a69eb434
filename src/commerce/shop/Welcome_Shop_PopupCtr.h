#pragma once

#include "commerce/shop/ProductList.h"
#include "shell/popups/PopupCtr.h"

/// The shop with the packages for new accounts. Closes by itself when their time is over or all are bought.
class Welcome_Shop_PopupCtr : public PopupCtr {
public:
    void Open() override;
    void Refresh() override;

    void OnCreate() override;

private:
    WeakRef<ProductList> list;
    WeakRef<Countdown> remainTime;
};

/// A text such as "23:00:00 until the sale ends".
std::string SaleTimeText(TimeSpan left);
