/*
 * Counts a mode's tickets and, when none is left, lets an advert pay through a shop product that
 * limits how often this is possible.
 */
#include "modes/shared/Tickets.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Products.h"
#include "net/DataUpdateManager.h"
#include "shell/services/AdsManager.h"

BigInteger Tickets::Count() const { return Data().GetMarkItemAmount(item); }

bool Tickets::OffersAdvert() const {
    if (Any()) return false;
    const auto product = FindFirst(Data().r_shop_list, &Model::r_shop::shop_id, advertProduct);
    return product && !IsSoldOut(*product);
}

void Tickets::PayByAdvert(Callback<> paid) const {
    AdsManager* ads = &AdsManager::Ins();
    // Copies the product's id instead of capturing this, since the callback may run after the call
    // has returned.
    const auto watched = [ads, paid, product = advertProduct](bool isWatched) {
        // `paid` runs even if the shop's answer gets lost, since the player has watched the advert.
        if (isWatched)
            DataUpdateManager::Ins().BuyShopItem(product, 1, 0, {}, {}, {ads, [paid](int) { paid(); }}, true);
    };
    // Here no advert is played, but the purchase still goes through the shop, so it is counted all
    // the same.
    if (Model::p_buff::CheckEnableDiaAds()) return watched(true);
    ads->Ads_Play(advert, {ads, watched});
}
