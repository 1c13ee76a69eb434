#include "core/state/ItemRules.h"

#include "core/Lookup.h"
#include "core/model/RuleIds.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "core/state/ServerCalls.h"

#include <algorithm>

std::shared_ptr<Model::r_item> FindItem(int item_id) {
    if (item_id == 0) return nullptr;
    return FindFirst(Data().r_item_list, &Model::r_item::item_id, item_id);
}

// ---- gold

static Num::Percent GoldFactor() {
    using enum State::OPTION;
    BigInteger factor = Common::OptionValueSum(QUEST_REWARD_UP) + 1'000'000;
    for (const auto option : {MONSTER_KILL_GOLD_UP, BOSS_KILL_GOLD_UP, GOLDGIA_KILL_GOLD_UP})
        factor = Num::MultiplyRound(factor, Num::Percent(Common::OptionValueSum(option)));
    return Num::Percent(factor);
}

BigInteger CalcGoldOption(const BigInteger& amount) { return Num::MultiplyRound(amount, GoldFactor()); }

BigInteger CalcGoldShopItem(int amount) { return CalcGoldOption(Data().shopGold * (amount / 2)); }

// ---- events

struct BarItem {
    int item;
    EVENT_TYPE changed, effect;
};
static constexpr BarItem barItems[] = {{Item::Dia, GET_DIA, GET_DIA_EFFECT},
                                       {Item::Elixir, GET_ELIXIR, GET_ELIXIR_EFFECT},
                                       {Item::Gold, GET_GOLD, GET_GOLD_EFFECT}};

void PostBalanceChange(int item_id) {
    const auto inBar = std::ranges::find(barItems, item_id, &BarItem::item);
    Post(inBar == std::end(barItems) ? GET_ITEM : inBar->changed, nullptr);
}

void PostGainEffect(const Model::reward& gain) {
    for (const auto& each : barItems)
        if (each.item == gain.item_id) Post(each.effect, nullptr, {gain.item_count});
}

// ---- missions

void CountMission(const Model::List<Model::reward_item>& reward_list) {
    const auto sum = [&](int first, int last) {
        BigInteger count;
        for (const auto& reward : reward_list)
            if (reward->item_id >= first && reward->item_id <= last) count += reward->item_count;
        return count;
    };
    auto& counts = Data().mission_count;
    if (const auto dia = sum(Item::Dia, Item::Dia); dia != 0) counts.CountDiaGet(dia);
    if (const auto elixir = sum(Item::Elixir, Item::Elixir); elixir != 0) counts.CountElixirGet(elixir);
    if (const auto gold = sum(Item::Gold, Item::Gold); gold != 0) counts.CountGoldGet(gold);

    ServerCalls& server = ServerCalls::Ins();
    if (const int waffles = int(sum(Item::FrogCoin, Item::FrogCoin))) {
        server.MissionCheckPlus(Mission::DailyWaffles, waffles);
        server.GuildMissionCheck(GuildMission::Waffles, waffles);
        server.EventCheck(EventQuest::Waffles, waffles, true);
    }
    if (const int count = int(sum(710201, 710207)))
        server.MissionCheckPlus(Mission::AttackerTicketsFound, count);
    if (const int count = int(sum(710208, 710214)))
        server.MissionCheckPlus(Mission::DefenderTicketsFound, count);
    if (const int count = int(sum(Item::FirstBox, Item::LastBox) - sum(Item::DiamondBox, Item::DiamondBox)))
        server.GuildMissionCheck(GuildMission::ItemBoxes, count);
}

// ---- shop

bool CanPay(int item_id, const BigInteger& price) { return Data().GetMarkItemAmount(item_id) >= price; }

std::string BalanceText(int item_id) { return Num::MarkNum(Data().GetMarkItemAmount(item_id)); }

BigInteger BalanceWithout(int item_id, const BigInteger& price) {
    const auto item = Data().item_list.Find(item_id);
    return item ? item->Balance() - price : 0;
}

BigInteger BalanceWith(const Model::reward& gain) {
    return Data().GetMarkItemAmount(gain.item_id) + gain.item_count;
}

int GetRandomShopItemReward(const Model::r_shop& shop, int roll) {
    const auto rates = Data().r_shop_reward_rate_list.find(shop.shop_id);
    if (rates == Data().r_shop_reward_rate_list.end()) return 0;
    const int slots = std::min(shop.random_goods_range, int(shop.item_id.size()));
    for (int i = 0; i < slots; ++i) {
        const auto row = FindFirst(rates->second, [&](const Model::r_shop_reward_rate& each) {
            return each.item_id == shop.item_id[i] && each.item_amount == shop.item_amount[i];
        });
        if (!row) continue;
        const float chance = row->rate * 1000;
        if (chance >= roll) return i;
        roll -= int(chance);
    }
    return 0;
}

bool CheckDBItem(int id) {
    return id == Item::Dia || id == Item::HighElixir || id == Item::FrogCoin || id == Item::FrogCake;
}

std::vector<Model::ADD_MAIL_LIST_TABLE> RewardLines(const Model::List<Model::reward_item>& rewards,
                                                    const std::string& noTotal) {
    std::vector<Model::reward> gains;
    for (const auto& reward : rewards) {
        if (reward->item_id == 0) continue; // an empty slot of a mail
        const auto earlier = std::ranges::find(gains, reward->item_id, &Model::reward::item_id);
        if (earlier == gains.end())
            gains.push_back({reward->item_id, reward->item_count});
        else
            earlier->item_count += reward->item_count;
    }
    std::vector<Model::ADD_MAIL_LIST_TABLE> lines;
    for (const Model::reward& gain : gains) {
        const BigInteger total = BalanceWith(gain);
        if (CheckDBItem(gain.item_id))
            lines.emplace_back(gain.item_id, noTotal, noTotal, int(gain.item_count));
        else
            lines.emplace_back(gain.item_id, total.Text(), Num::MarkNum(total), 0);
    }
    return lines;
}
