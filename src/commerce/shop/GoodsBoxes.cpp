/*
 * Turns a product into what its row or popup shows: goods in boxes, a title plate and a price. The
 * product's tab decides how the goods appear: with their amounts, as bare items, or as one item
 * whose amount comes from the current offer.
 */
#include "commerce/shop/GoodsBoxes.h"

#include "commerce/shop/ShopRules.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "shell/services/IAPManager.h"

void ShowCountedGoods(const Object& boxes, const Model::r_shop& product) {
    size_t slot = 0;
    // Boxes and goods are matched by order, so there may be no more boxes than the product has
    // slots.
    for (Shop_Item_Ctr* box : boxes.GetInChildren<Shop_Item_Ctr>()) {
        box->SetData(product.item_id[slot], BigInteger(product.item_amount[slot]));
        ++slot;
    }
}

void ShowGoods(const Object& boxes, const Model::r_shop& product) {
    const int tab = product.sub_category;
    const bool grows = tab == ShopTab::Elixir || IsGoldProduct(product);
    if (!grows && tab != ShopTab::Coin && tab != ShopTab::Item) return ShowCountedGoods(boxes, product);

    const auto all = boxes.GetInChildren<Shop_Item_Ctr>();
    // A growing product uses the first box alone, which is filled below; the others get item 0.
    for (size_t slot = grows ? 1 : 0; slot < all.size(); ++slot)
        all[slot]->SetData(grows ? 0 : product.item_id[slot]);
    if (!grows) return;
    all[0]->SetData(product.item_id[0], Num::MarkNum(OfferOf(product).firstAmount));
    if (IsGoldProduct(product))
        all[0]->SetIcon(product.shop_id == smallGoldProduct ? "shop_gold" : "shop_gold_2");
}

const char* TitlePlateOf(const Model::r_shop& product) {
    const bool costsNothing =
        product.price_type == PriceType::Advert || product.price_type == PriceType::Free;
    return costsNothing ? "title_strength" : "title_strength_2";
}

std::string PriceTextOf(const Model::r_shop& product) {
    // Adverts and free products get a number here too, so callers that want a word for them must
    // choose it themselves.
    if (product.price_type != PriceType::Store) return Num::MarkNum(OfferOf(product).price);
    return Data().SHOP_UNIT + IAPManager::Ins().GetPrice(product.shop_id);
}
