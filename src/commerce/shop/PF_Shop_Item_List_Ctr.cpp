/*
 * Shows one product, either as a row or as a banner, and opens the matching popup when its button
 * is clicked. A row gets its count, price and goods first and its button last, where an advert or
 * a running package may swap in the other button. A banner handles its button itself, since the
 * monthly package turns it into a countdown. The same object is filled again and again, also with
 * other products, so each state has to be set both ways, or a former product's look would stay.
 */
#include "commerce/shop/PF_Shop_Item_List_Ctr.h"

#include "commerce/shop/GoodsBoxes.h"
#include "commerce/shop/ShopRules.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "engine/ui/TouchArea.h"
#include "shell/UIManager.h"
#include "shell/services/LoadAssetBundle.h"
#include "shell/services/SoundManager.h"

COMPONENT(PF_Shop_Item_List_Ctr);

void PF_Shop_Item_List_Ctr::OnCreate() {
    Bind(itemNameTxt, "Name");
    Bind(packageTxt, "Text");
    Bind(buyCountTxt, "BuyCount/Label");
    Bind(rewardItemList, "Goods");
    Bind(buyBtn, "BuyBtn");
    // The parts from here on may be null. The icons and the advert button are tested before use,
    // but SetShopItem uses itemNameSpr and priceButton untested, so a template for rows needs
    // both.
    itemNameSpr = Find<Sprite>("NameBG");
    shopIcon = Find<Sprite>("Icon");
    newIcon = Find("New");
    priceButton = Find<BuyButton>("BuyBtn");
    adBtn = Find<ShopAdButton>("AdBtn");
    BindClick(this, "BuyBtn", &PF_Shop_Item_List_Ctr::ClickBuyBtn);
}

void PF_Shop_Item_List_Ctr::SetProduct(std::shared_ptr<Model::r_shop> product, bool _is_new_check) {
    shop_data = std::move(product);
    itemNameTxt->SetText(Message::GetMessage(shop_data->shop_name_tk));
    // Takes both: the caller wants marks, and this product is new by the server's clock.
    if (newIcon) newIcon->SetActive(_is_new_check && shop_data->CheckNewShopItem(ServerNow()));
}

void PF_Shop_Item_List_Ctr::ClickBuyBtn(Object*) {
    // Only SetBtnState changes buyAble, so it stays true in a banner, where a running package
    // switches off touch instead.
    if (!buyAble) return;
    SoundManager::Click();
    if (shop_data->price_type == PriceType::Store)
        Ui().Shop_Package_Popup(shop_data);
    else
        Ui().Shop_Item_Popup(shop_data);
}

// ---- a row

void PF_Shop_Item_List_Ctr::SetShopItem(std::shared_ptr<Model::r_shop> product, bool _is_new_check) {
    SetProduct(std::move(product), _is_new_check);
    // Only products of the welcome shop vanish when sold out; others stay with a disabled button.
    // This also shows a row again that the list had hidden as spare.
    object().SetActive(shop_data->category != ShopCategory::Welcome || !IsSoldOut(*shop_data));
    if (!object().Active()) return;

    itemNameSpr->SetSprite(TitlePlateOf(*shop_data));
    packageTxt->SetText(Message::GetMessage(shop_data->shop_text1_tk));
    // Without an image the sprite is cleared, so that a reused row doesn't keep the last product's
    // icon.
    if (shopIcon) shopIcon->SetSprite(shop_data->image_id > 0 ? std::to_string(shop_data->image_id) : "");
    ShowCount();
    priceButton->SetFree(shop_data->price_type == PriceType::Free);
    // 0 means that no item pays, as for store prices, which show their text alone.
    priceButton->ShowPrice(IsPaidInItems(*shop_data) ? shop_data->price_type : 0, PriceTextOf(*shop_data));
    ShowGoods(*rewardItemList, *shop_data);
    // Has to follow ShowGoods, as it replaces the icon of the first box. Templates with a shopIcon
    // show the picture there already.
    if (!shopIcon && shop_data->random_goods_amount > 0) ShowOwnPicture();
    SetBtnState();
}

/// Shows the product's own picture in place of its goods, for one whose goods are drawn: the player won't get
/// all of them.
void PF_Shop_Item_List_Ctr::ShowOwnPicture() {
    const auto boxes = rewardItemList->GetInChildren<Shop_Item_Ctr>();
    for (const Shop_Item_Ctr* box : boxes) box->object().SetActive(box == boxes[0]);
    boxes[0]->SetIcon(std::to_string(shop_data->image_id));
}

/// The text above the button; empty for none.
static std::string CountTextOf(const Model::r_shop& product) {
    // With 3 purchases left of 5 this is "3/5".
    const std::string left = std::to_string(PurchasesLeft(product)) + "/" + std::to_string(product.buy_limit);
    const auto captioned = [&] {
        return "[373C50]" + Message::GetMessage("EQUIP_BUY_COUNT") + "[007D61] (" + left + ")";
    };
    // The order of the tests matters: the item tab is decided before the category, and products of
    // the event and welcome shops show their count even without a limit.
    if (product.sub_category == ShopTab::Item) return product.buy_limit > 0 ? "[007D61]" + left : "";
    if (product.category == ShopCategory::Event || product.category == ShopCategory::Welcome)
        return captioned();
    if (product.sub_category == ShopTab::Dia) return product.buy_limit > 0 ? captioned() : "";
    if (product.sub_category != ShopTab::Elixir) return "";
    // Elixir shows the number of the coming purchase, not of those left: 1 with no record, 4 after
    // three purchases.
    const auto bought = PurchaseOf(product.shop_id);
    return Message::GetMessageWith("SHOP_ELIXIR_BUY_COUNT",
                                   std::to_string(bought ? bought->buy_amount + 1 : 1));
}

void PF_Shop_Item_List_Ctr::ShowCount() {
    // A diamond product whose shop_text2 isn't "-" shows that text as a tag in place of its count.
    const bool isTag = shop_data->sub_category == ShopTab::Dia && shop_data->shop_text2 != "-";
    const std::string text = isTag ? Message::GetMessage(shop_data->shop_text2_tk) : CountTextOf(*shop_data);
    buyCountTxt->object().SetActive(!text.empty());
    buyCountTxt->SetText(text);
    const Color tagColor = Color::Hex(shop_data->shop_text2 == "NEW" ? 0xffffff : 0xffe28a);
    buyCountTxt->SetColor(isTag ? tagColor : Color::Hex(0x373c50));
    // Color and outline are set for plain counts too, since the row may have shown a tag before.
    buyCountTxt->SetOutline(Color::Hex(0xd43031), isTag ? 7 : 0);
}

static bool IsOnSale(const Model::r_shop& product) {
    if (product.price_type == PriceType::Free) return IsFreeToTake(product);
    const int buff = product.CheckBuffItem();
    // A buff of one day that was just bought seems longer if this clock is some seconds behind the server's.
    const TimeSpan aDay = TimeSpan::FromDays(1) + TimeSpan::FromMinutes(1);
    // buff is one more than the index that GetBuffTime takes. A buff with 20 hours left can be
    // bought again; one with 30 hours left blocks the sale.
    if (buff > 0 && Model::p_buff::GetBuffTime(buff - 1) > aDay) return false;
    return !IsSoldOut(product) && CanPayFor(product);
}

void PF_Shop_Item_List_Ctr::SetBtnState() {
    const auto bought = PurchaseOf(shop_data->shop_id);
    // A template without an advert button treats both cases like any other product and keeps its
    // buy button.
    const bool isAdvert = adBtn && shop_data->price_type == PriceType::Advert;
    const bool isRunning =
        adBtn && shop_data->price_type == PriceType::Store && bought && bought->shelf_life > 0;
    buyBtn->SetActive(!isAdvert && !isRunning);
    if (adBtn) adBtn->object().SetActive(isAdvert || isRunning);
    if (isAdvert) return adBtn->ShowAdvert(shop_data);
    if (isRunning) return adBtn->ShowRunningPackage(*bought);

    // Not reached for adverts and running packages: their buy button is hidden, so an old value of
    // buyAble does no harm.
    buyAble = IsOnSale(*shop_data);
    priceButton->ShowEnabled(buyAble);
}

// ---- a banner

void PF_Shop_Item_List_Ctr::SetPackageShopItem(std::shared_ptr<Model::r_shop> product, bool _is_new_check) {
    SetProduct(std::move(product), _is_new_check);
    // The offer counts as made once the player has a purchase record for it; until then its banner
    // stays hidden.
    const bool isWithheld = shop_data->shop_id == firstDefeatOffer && !PurchaseOf(firstDefeatOffer);
    object().SetActive(!isWithheld && !IsSoldOut(*shop_data));
    if (!object().Active()) return;

    const std::string image = std::to_string(shop_data->image_id);
    Sprite& banner = *object().Get<Sprite>();
    // The atlas is named after the image: image 12 takes sprite "12" from "12Atlas".
    banner.SetAtlas(LoadAssetBundle::Ins().GetAtlas("Shop_Banner", image + "Atlas"));
    banner.SetSprite(image);
    packageTxt->SetText(Message::GetMessage(shop_data->shop_text2_tk));
    ShowCountedGoods(*rewardItemList, *shop_data);
    // The plus signs start at the second slot: goods in slots 0 to 2 show Plus1 and Plus2. The
    // template needs one for each slot after the first.
    for (size_t slot = 1; slot < std::size(shop_data->item_id); ++slot)
        rewardItemList->Find("Plus" + std::to_string(slot))->SetActive(shop_data->item_id[slot] > 0);

    Find("BuyCount")->SetActive(shop_data->buy_limit > 0);
    buyCountTxt->SetText("[000000]" + Message::GetMessage("SHOP_LIMIT") + "([1269B2]" +
                         std::to_string(PurchasesLeft(*shop_data)) + "[-]/" +
                         std::to_string(shop_data->buy_limit) + ")");
    EventShopMonthlyPackage();
}

/// The banner's button shows the price, or how long the monthly package that the player has still runs.
void PF_Shop_Item_List_Ctr::EventShopMonthlyPackage() {
    constexpr int monthlyPackage = 7821017;
    const auto bought = shop_data->shop_id == monthlyPackage ? PurchaseOf(monthlyPackage) : nullptr;
    // The term is in minutes: 1440 ends the package one day after the purchase. Other products
    // have no record here and keep the default time, so they don't count as running.
    const DateTime end = bought ? bought->buyTime.AddMinutes(shop_data->term) : DateTime();
    const bool isRunning = ServerNow() < end;
    SetTouchable(*buyBtn, !isRunning);
    buyBtn->Get<Sprite>()->SetSprite(isRunning ? "btn_up_off" : "btn_up_on");
    for (const char* line : {"BuyBtn/Txt", "BuyBtn/Label"})
        Find<Label>(line)->SetColor(Color::Hex(isRunning ? 0x383838 : 0x5d2b01));
    Find<Label>("BuyBtn/Txt")->SetText(Message::GetMessage(isRunning ? "COMMON_REMAIN" : "SHOP_BUY"));

    Countdown& countdown = *Find<Countdown>("BuyBtn/Label");
    // At the end the countdown calls this method again, which then finds the package over and
    // brings back the price and the touch.
    if (isRunning) return countdown.Run(end, {this, &PF_Shop_Item_List_Ctr::EventShopMonthlyPackage});
    // The countdown and the label share an object, so a countdown left from before must stop
    // before the price is written.
    countdown.Stop();
    Find<Label>("BuyBtn/Label")->SetText(PriceTextOf(*shop_data));
}
