#include "gear/relics/RelicBuyButton.h"

#include "core/model/ItemIds.h"
#include "core/state/EventManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "gear/LevelOffers.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/PayButton.h"
#include "shell/widgets/Waiting.h"

COMPONENT(RelicBuyButton);

void RelicBuyButton::SetOffer(std::string name_tk, int price, Callback<> confirmed,
                              SoundManager::TapSound sound) {
    productName_tk = std::move(name_tk);
    costDia = price;
    tapSound = sound;
    buy = std::move(confirmed);
    SetClick(object(), {this, &RelicBuyButton::ClickBuy});
    EventManager::Ins().AddListener(GET_DIA, {this, &RelicBuyButton::BuyButtonUI});
}

bool RelicBuyButton::IsPayable() const { return CanPay(Item::Dia, costDia); }

void RelicBuyButton::BuyButtonUI() {
    if (!Showing()) return;
    object().Get<PayButton>()->Show(Message::GetMessage("EQUIP_BUY"), std::to_string(costDia), IsPayable());
}

void RelicBuyButton::ClickBuy() {
    if (!IsPayable()) return;
    if (tapSound == SoundManager::Clicks) SoundManager::Click();
    const auto yes = [this](Object*) {
        if (IsPayable()) buy();
    };
    ConfirmPurchase(productName_tk, costDia, DisableButtonUntil(object(), this, yes));
}
