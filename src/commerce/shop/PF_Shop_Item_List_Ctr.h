#pragma once

#include "commerce/BuyButton.h"
#include "commerce/shop/ShopAdButton.h"

/// One product in the list of a shop. It tells whether that can be bought now, and begins the purchase.
class PF_Shop_Item_List_Ctr : public Component {
public:
    /// Both begin by showing the row, and hide it where the product isn't for this player.
    void SetShopItem(std::shared_ptr<Model::r_shop> product, bool _is_new_check);
    /// For the template of the event shop's banners.
    void SetPackageShopItem(std::shared_ptr<Model::r_shop> product, bool _is_new_check);

    void OnCreate() override;

private:
    void Take(std::shared_ptr<Model::r_shop> product, bool _is_new_check);
    void ShowCount();
    void SetBtnState();
    void EventShopMonthlyPackage();
    void ClickBuyBtn(Object* button);

    std::shared_ptr<Model::r_shop> shop_data;
    bool buyAble = true;

    Ref<Label> itemNameTxt;
    Ref<Label> packageTxt;
    Ref<Label> buyCountTxt;
    Ref<Object> rewardItemList;
    Ref<Object> buyBtn;
    // Not in every template:
    Ref<Sprite> itemNameSpr;
    Ref<Sprite> shopIcon;
    Ref<Object> newIcon;
    Ref<BuyButton> priceButton;
    Ref<ShopAdButton> adBtn;
};
