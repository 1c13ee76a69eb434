#pragma once

#include "commerce/shop/ProductList.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/SlidePanel.h"
#include "shell/widgets/TabRow.h"

#include <array>

/// The shop tab of the main scene: four lists of products, and the player's balances to pay for them.
class ShopCtr : public ScreenCtr {
public:
    enum BTNSTATE { DIA, ITEM, COIN, ELIXIR, NONE };

    void Init() override;
    /// Opens the list of diamonds for page 0, that of items for any other.
    void OpenAt(int page) override;
    void Close() override;
    void Refresh() override;
    void SetChatBtnAnchorTarget(Widget& bar, WeakRef<Object> icon) override { slide->AddBar(bar, icon); }

    void OnCreate() override;

private:
    void ShowList(int tab);
    void SetHaveItems();

    BTNSTATE btn_state = NONE;
    TabRow topBtns;
    std::array<WeakRef<ProductList>, NONE> lists;
    WeakRef<Table> haveItemObj;
    WeakRef<SlidePanel> slide;
};
