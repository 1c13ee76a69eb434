#include "modes/fights/Tickets.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "net/DataUpdateManager.h"
#include "shell/services/AdsManager.h"

BigInteger Tickets::Count() const { return Data().GetMarkItemAmount(item); }

bool Tickets::OffersAdvert() const {
    if (Any()) return false;
    const auto isIt = [this](const auto& each) { return each.shop_id == advertProduct; };
    const auto product = FirstOrNone(Data().r_shop_list, isIt);
    const auto used = FirstOrNone(Data().p_shop_list, isIt);
    return product && !(used && product->CheckLimitShopItem() && used->remaining <= 0);
}

void Tickets::PayByAdvert(Call<> paid) const {
    AdsManager* ads = &AdsManager::Ins();
    const auto watched = [ads, paid, product = advertProduct](bool isWatched) {
        // The player has done its part, also when the shop's answer gets lost.
        if (isWatched)
            DataUpdateManager::Ins().BuyShopItem(product, 1, 0, {}, {}, {ads, [paid](int) { paid(); }}, true);
    };
    if (Data().p_buff->summon_dia_ad_buff >= ServerNow()) return watched(true);
    ads->Ads_Play(advert, {ads, watched});
}
