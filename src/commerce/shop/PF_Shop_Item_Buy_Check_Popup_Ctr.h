#pragma once

#include "core/model/ReferenceShops.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Table.h"
#include "shell/ScreenInterfaces.h"

/// Asks whether the player wants a product, and buys it: in the store, for an item or for nothing.
class PF_Shop_Item_Buy_Check_Popup_Ctr : public BuyCheckScreen {
public:
    void OpenPackagePopup(std::shared_ptr<Model::r_shop> product) override;
    void OpenItemPopup(std::shared_ptr<Model::r_shop> product) override;
    /// Closes the popup, with the sound of a click if it was open.
    void Close() override;
    void ClickClose(Object*) override { Close(); }

    void OnCreate() override;

private:
    void Show(std::shared_ptr<Model::r_shop> product);
    void CloseNoSound() { ScreenCtr::Close(); }
    void OnNewDay();
    void ClickBuyBtn(Object* button);
    void BuyInStore();
    void BuyInGame();

    std::shared_ptr<Model::r_shop> shop_data;

    WeakRef<Label> itemNameTxt;
    WeakRef<Table> packageTable;
    WeakRef<Label> popupTxt;
    WeakRef<Label> explainTxt;
    WeakRef<Sprite> buyBtnPriceIcon;
    WeakRef<Label> buyBtnTxt;
};
