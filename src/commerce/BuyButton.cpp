#include "commerce/BuyButton.h"

#include "commerce/shop/ShopRules.h"
#include "core/model/ItemIds.h"
#include "engine/Fields.h"

COMPONENT(BuyButton);

void BuyButton::Fields(FieldList& field) {
    field("captionOff", captionOff_);
    field("priceOff", priceOff_);
}

void BuyButton::OnCreate() {
    Bind(caption_, "Label");
    Bind(free_, "Free");
    Bind(plate_, "Price");
    Bind(currency_, "Price/Sprite");
    Bind(price_, "Price/Label");
}

void BuyButton::ShowPrice(int item_id, const std::string& price) {
    const bool hasSmallPicture = item_id == Item::MemoryStone || item_id == Item::GuildCoin;
    currency_->SetSprite(item_id > 0 ? std::to_string(item_id) : "");
    currency_->object().SetScale(hasSmallPicture ? 0.35f : 0.3f);
    price_->SetText(price);
}

void BuyButton::SetFree(bool isFree) {
    free_->object().SetActive(isFree);
    caption_->object().SetActive(!isFree);
    plate_->object().SetActive(!isFree);
}

void BuyButton::Light(bool canBuy) {
    constexpr Color brown = Color::Hex(0x5d2b01);
    object().Get<Sprite>()->SetSprite(canBuy ? "btn_up_on" : "btn_up_off");
    plate_->SetSprite(canBuy ? "panel_btn_strength_on" : "panel_btn_strength_off");
    for (const Ref<Label>& word : {caption_, free_}) word->SetColor(canBuy ? brown : captionOff_);
    price_->SetColor(canBuy ? brown : priceOff_);
}
