#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/LocalCopy.h"
#include "core/state/Num.h"

#include <nlohmann/json.hpp>

struct Currency {
    int item;
    EVENT_TYPE changed;
    const char* copy; // the preference with a copy of its inventory row
};

static constexpr Currency gold{Item::Gold, GET_GOLD, "item_gold"};
static constexpr Currency elixir{Item::Elixir, GET_ELIXIR, "item_elixir"};
static constexpr Currency highElixir{Item::HighElixir, GET_HIGH_ELIXIR, "item_high_elixir"};
static constexpr Currency dia{Item::Dia, GET_DIA, "item_dia"};

void DataManager::Change(const Currency& currency, const BigInteger& by) {
    const auto item = item_list.Find(currency.item);
    if (!item) throw std::logic_error("the inventory has no " + std::string(currency.copy));
    item->SetBalance(item->Balance() + by);
    gained_[currency.item] += by;
    Post(currency.changed, this);
    SaveCopy(currency.copy, ToJson(Model::p_item_save(*item)));
}

BigInteger DataManager::Collect(const Currency& currency, BigInteger& waiting, const BigInteger& gain) {
    waiting += gain;
    if (GetMarkItemAmount(currency.item) >= waiting * 10000) return 0;
    const BigInteger collected = std::exchange(waiting, 0);
    Change(currency, collected);
    return collected;
}

void DataManager::AddGold(BigInteger gain, bool effect) {
    if (!earns_) return;
    if (hotTime.isHotTime) gain = Num::MultiplyRound(gain, hotTime.increaseGold);
    if (const auto collected = Collect(gold, getGold_, gain); collected != 0)
        mission_count.CountGoldGet(collected);
    if (effect) Post(GET_GOLD_EFFECT, this, {gain});
}

void DataManager::AddElixir(BigInteger gain, bool effect) {
    if (!earns_) return;
    if (hotTime.isHotTime) gain = Num::MultiplyRound(gain, hotTime.increaseElixir);
    if (const auto collected = Collect(elixir, getElixir_, gain); collected != 0)
        mission_count.CountElixirGet(collected);
    if (effect) Post(GET_ELIXIR_EFFECT, this, {gain});
}

void DataManager::AddHighElixir(const BigInteger& amount, bool effect) {
    Change(highElixir, amount);
    if (effect) Post(GET_HIGH_ELIXIR_EFFECT, this, {true});
}

void DataManager::AddDia(const BigInteger& amount, bool effect) {
    Change(dia, amount);
    if (effect) Post(GET_DIA_EFFECT, this, {amount});
    mission_count.CountDiaGet(amount);
}

void DataManager::MinusGold(const BigInteger& amount, bool effect) {
    Change(gold, -amount);
    if (effect) Post(CONSUM_GOLD_EFFECT, this, {amount});
}

void DataManager::MinusElixir(const BigInteger& amount, bool effect) {
    Change(elixir, -amount);
    Post(effect ? GET_ELIXIR_EFFECT : CONSUM_ELIXIR_EFFECT, this, {amount});
}

void DataManager::MinusHighElixir(const BigInteger& amount, bool effect) {
    Change(highElixir, -amount);
    if (effect) Post(GET_HIGH_ELIXIR_EFFECT, this, {amount});
}

void DataManager::MinusDia(const BigInteger& amount, bool effect) {
    Change(dia, -amount);
    if (effect) Post(CONSUM_DIA_EFFECT, this, {amount});
}

// ---- other items

/// Gold and elixir are left out: they change all the time, and Change() posts events of their own.
void DataManager::OnFrame() {
    std::vector<std::pair<int, BigInteger>> items;
    for (const auto& [id, item] : item_list)
        if (id != Item::Gold && id != Item::Elixir) items.emplace_back(id, item->Balance());
    if (items == postedItems_) return;
    postedItems_ = std::move(items);
    Post(GET_ITEM, this);
}
