/*
 * Switches a buy button between its two faces, caption with price or a single word, by showing and
 * hiding its children.
 */
#include "commerce/BuyButton.h"

#include "core/model/ItemIds.h"

COMPONENT(BuyButton);

void BuyButton::ShowPrice(int item_id, const std::string& price) {
    // The pictures of these two items get a larger scale to make up for their size.
    const bool hasSmallPicture = item_id == Item::MemoryStone || item_id == Item::GuildCoin;
    Sprite& currency = *Find<Sprite>("Price/Sprite");
    currency.SetSprite(item_id > 0 ? std::to_string(item_id) : "");
    currency.object().SetScale(hasSmallPicture ? 0.35f : 0.3f);
    SetAmount(price);
}

void BuyButton::SetFree(bool isFree) {
    // Moves caption_ to the label that is visible, or text written through it would land on a
    // hidden one.
    caption_ = Find<Label>(isFree ? "Free" : "Label");
    Find("Free")->SetActive(isFree);
    for (const char* part : {"Label", "Price"}) Find(part)->SetActive(!isFree);
}
