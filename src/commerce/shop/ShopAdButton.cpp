/*
 * Serves as one button with two uses: it sells a product for an advert, or counts down a bought
 * package and takes no touch. For an advert, SetBtnState works out from the purchase record and
 * the clock whether a view is possible, and the countdown calls it again when the wait is over. A
 * click plays the advert and then sends the order. The reply isn't handled here, so the button
 * changes when its row is filled again.
 */
#include "commerce/shop/ShopAdButton.h"

#include "commerce/shop/ShopRules.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "net/DataUpdateManager.h"
#include "shell/services/AdsManager.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Waiting.h"

COMPONENT(ShopAdButton);

void ShopAdButton::OnCreate() {
    Bind(adBtn, "");
    Bind(adBtnTxt, "Txt");
    Bind(lowerLine, "Line");
    Bind(adIcon, "Line/Icon");
    Bind(adTxt, "Line/Label");
    Bind(countdown, "Line/Label");
    Bind(highlight, "Highlight");
    BindClickWithSound(this, "", &ShopAdButton::ClickAdBtn);
}

void ShopAdButton::ShowAdvert(std::shared_ptr<Model::r_shop> product) {
    shop_data = std::move(product);
    // ShowRunningPackage may have switched touch off when the row was last filled.
    SetTouchable(object(), true);
    adBtnTxt->SetText(Message::GetMessage("ADS_VIEW"));
    SetBtnState();
}

void ShopAdButton::ShowRunningPackage(const Model::p_shop& bought) {
    SetTouchable(object(), false);
    adBtnTxt->SetText(Message::GetMessage("COMMON_REMAIN"));
    countdown->Run(RunningPackageEnd(bought));
    ShowEnabled(false);
    ShowParts(false, true, false);
}

void ShopAdButton::SetBtnState() {
    const auto bought = PurchaseOf(shop_data->shop_id);
    const bool isOfEvent = shop_data->category == ShopCategory::Event; // has no waiting time
    const bool isSoldOut = IsSoldOut(*shop_data);
    // Outside the event shop the term is a wait in minutes: after a purchase at 10:00 with a term
    // of 60 the next view opens at 11:00. Without a record there's no wait.
    const DateTime nextView = bought ? bought->buyTime.AddMinutes(shop_data->term) : DateTime();
    const bool coolsDown = !isOfEvent && !isSoldOut && ServerNow() < nextView;
    adViewable = isOfEvent ? !bought || bought->remaining != 0 : !isSoldOut && !coolsDown;
    if (coolsDown)
        countdown->Run(nextView, {this, &ShopAdButton::SetBtnState});
    else
        countdown->Stop();

    ShowEnabled(!isSoldOut);
    adIcon->SetSprite(isSoldOut ? "ad_icon_b" : "ad_icon");
    // Outside the event shop the line shows either the icon or the waiting time, never both.
    // Products of the event shop show icon and text together. The highlight marks a view that is
    // possible now.
    ShowParts(isSoldOut || adViewable, isOfEvent ? isSoldOut || adViewable : coolsDown, adViewable);
}

void ShopAdButton::ShowEnabled(bool isEnabled) {
    adBtn->SetSprite(isEnabled ? "btn_up_on" : "btn_up_off");
    for (const WeakRef<Label>& line : {adBtnTxt, adTxt})
        line->SetColor(Color::Hex(isEnabled ? 0x602a00 : 0x2f3445));
}

void ShopAdButton::ShowParts(bool icon, bool text, bool highlighted) {
    adIcon->object().SetActive(icon);
    adTxt->object().SetActive(text);
    highlight->SetActive(highlighted);
    lowerLine->Reposition();
}

static State::ADS_TYPE AdvertKindOf(const Model::r_shop& product) {
    using enum State::ADS_TYPE;
    constexpr int weekly = 7823010, monthly = 7824009;
    // Adverts outside the event shop count as SHOP_DIA, and event products other than the two
    // named ones as daily.
    if (product.category != ShopCategory::Event) return SHOP_DIA;
    if (product.shop_id == weekly) return EVENT_SHOP_PACKAGE_WEEKLY;
    return product.shop_id == monthly ? EVENT_SHOP_PACKAGE_MONTHLY : EVENT_SHOP_PACKAGE_DAILY;
}

void ShopAdButton::ClickAdBtn(Object* button) {
    if (!adViewable) return;
    // Holds the product itself, since the row may show another one when the advert ends.
    const auto buy = [product = shop_data](bool watched) {
        if (!watched) return;
        // Made after the advert, so that the order starts from the state at that time. No item
        // pays, hence the 0 for the balance.
        const ShopOrder order = OrderOf(*product);
        DataUpdateManager::Ins().BuyShopItem(product->shop_id, PriceType::Advert, 0, order.totals,
                                             order.drawn, {});
    };
    // With this buff the order is sent at once, as if the advert had been watched.
    if (Model::p_buff::CheckEnableDiaAds()) return buy(true);
    AdsManager::Ins().Ads_Play(AdvertKindOf(*shop_data), DisableButtonUntil(*button, this, buy));
}
