#pragma once

#include "commerce/BuyButton.h"
#include "commerce/shop/ShopAdButton.h"

/// One product in the list of a shop. Shows whether the player can buy it now, and begins the purchase.
class PF_Shop_Item_List_Ctr : public Component {
public:
    /// Shows a product, or hides the row if it's a sold-out one of the welcome shop.
    void SetShopItem(std::shared_ptr<Model::r_shop> product, bool _is_new_check);
    /// Shows a product as a banner of the event shop, or hides the banner if the product is sold out or not
    /// on offer yet.
    void SetPackageShopItem(std::shared_ptr<Model::r_shop> product, bool _is_new_check);

    void OnCreate() override;

private:
    void SetProduct(std::shared_ptr<Model::r_shop> product, bool _is_new_check);
    void ShowOwnPicture();
    void ShowCount();
    void SetBtnState();
    void EventShopMonthlyPackage();
    void ClickBuyBtn(Object* button);

    std::shared_ptr<Model::r_shop> shop_data;
    bool buyAble = true;

    WeakRef<Label> itemNameTxt;
    WeakRef<Label> packageTxt;
    WeakRef<Label> buyCountTxt;
    WeakRef<Object> rewardItemList;
    WeakRef<Object> buyBtn;
    // Not in every template:
    WeakRef<Sprite> itemNameSpr;
    WeakRef<Sprite> shopIcon;
    WeakRef<Object> newIcon;
    WeakRef<BuyButton> priceButton;
    WeakRef<ShopAdButton> adBtn;
};
