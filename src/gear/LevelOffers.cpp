/*
 * Works out how many levels a button offers and for what price, and asks before diamonds or high
 * elixir are spent. The confirming functions spend nothing themselves: they hand `yes` to the
 * popup, or run it at once for elixir.
 */
#include "gear/LevelOffers.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "shell/services/SoundManager.h"

#include <algorithm>

LevelOffer PricedOffer(LevelPrices& prices, const BigInteger& balance, int maxLevels) {
    // If not even one level is payable, one is offered all the same, so the button has a price;
    // IsPayable tells the difference.
    const int levels = std::max(prices.PayableLevels(balance, maxLevels), 1);
    return {levels, prices.Total(levels)};
}

LevelOffer HighElixirOffer(const BigInteger& balance, int maxLevels) {
    // The smaller number is taken before the conversion to int, which a huge balance might not
    // fit.
    const int levels = std::max(int(std::min<BigInteger>(balance, maxLevels)), 1);
    return {levels, levels};
}

BigInteger LevelUpWay::Balance() const { return Data().GetMarkItemAmount(item); }

void LevelUpWay::ShowMax(bool isMax) const {
    maxMark->SetActive(isMax);
    button->object().SetActive(!isMax);
}

void ConfirmPurchase(std::string_view name_tk, int diamonds, PopupManager::Action yes) {
    PopupManager::Ins().PopupCommonYesNo(
        Message::GetMessage("CONFIRM_USE_DIA_2", {std::to_string(diamonds), Message::GetMessage(name_tk)}),
        Message::GetMessage("EQUIP_BUY"), std::move(yes));
}

void ConfirmHighElixir(std::string_view name_tk, const BigInteger& price, PopupManager::Action yes,
                       std::string_view question) {
    PopupManager::Ins().PopupCommonYesNo(
        Message::GetMessage(question, {Message::GetMessage(name_tk), Num::MarkNum(price)}),
        Message::GetMessage("COMMON_ENHANCE"), std::move(yes));
}

void ConfirmLevelUp(const LevelUpWay& way, std::string_view name_tk, PopupManager::Action yes) {
    SoundManager::Click();
    if (way.type == WithHighElixir) return ConfirmHighElixir(name_tk, way.offer.price, std::move(yes));
    // There is no popup here and so no object: `yes` must cope with null.
    yes(nullptr);
}
