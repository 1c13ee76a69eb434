#include "battle/OfflineReward.h"

#include "battle/KillRewards.h"
#include "battle/OptionRules.h"
#include "battle/StageRules.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/OptionSums.h"
#include "engine/Random.h"

using State::OPTION;

/// The whole number of kills that an option's percentage makes, at most all of them.
static int Share(int kills, OPTION option) {
    const float percent = PercentOf(option);
    return std::min(int(percent * float(kills) * 0.01f), kills);
}

/// What all these kills pay: `gain` each, and ten times as much for the share that the option says.
static BigInteger GainOfKills(const BigInteger& gain, int kills, OPTION tenfold) {
    return gain * (kills + 9 * Share(kills, tenfold));
}

/// The item that a kill drops, if any.
static std::shared_ptr<Model::r_offline_reward> RollOfflineDrop(float rate) {
    const int luck = Random(0, 999);
    float left = float(Random(1, 10000)) * 0.01f;
    if (float(luck) * 0.1f >= rate) return {};
    for (const auto& item : Data().r_offline_reward_list) {
        if (left < item->percentage) return item;
        left -= item->percentage;
    }
    return {};
}

static Model::List<Model::reward_item> RollOfflineDrops(int kills) {
    const auto rate = FindFirst(Data().r_drop_rate_list, &Model::r_drop_rate::drop_type, 2);
    Model::List<Model::reward_item> items;
    for (int kill = 0; rate && kill < kills; ++kill) {
        const auto dropped = RollOfflineDrop(rate->drop_rate);
        if (!dropped || dropped->count < 1) continue;
        auto item = FindFirst(items, &Model::reward_item::item_id, dropped->reward_id);
        if (item)
            item->item_count += dropped->count;
        else
            items.push_back(std::make_shared<Model::reward_item>(dropped->reward_id, dropped->count));
    }
    return items;
}

OfflineReward OfflineReward::Calculate(int seconds, const BigInteger& questGold) {
    const DataManager& data = Data();
    OfflineReward reward;
    reward.kills = std::min(seconds, LongestSeconds) / 2;
    const int boosted = Share(reward.kills, OPTION::GOLDGIA_APPEAR_UP); // kills of gold monsters
    const int normal = reward.kills - boosted;

    const BigInteger elixir = KillElixir(*CurrentChapter(), data.p_stage->cur_stage) * 130 / 100;
    const BigInteger boostedElixir = Raised(elixir, OPTION::GOLDGIA_KILL_ELIXIR_UP);
    reward.elixir = GainOfKills(elixir, normal, OPTION::GET_ELIXIR_10_MULTIPLY) +
                    GainOfKills(boostedElixir, boosted, OPTION::GET_ELIXIR_10_MULTIPLY);

    // Here the second option raises the first one; in battle it raises the gold.
    const BigInteger raise =
        Raised(Common::OptionValueSum(OPTION::MONSTER_KILL_GOLD_UP), OPTION::MONSTER_KILL_GETGOLD_ENHANCE);
    const BigInteger gold = Raised(questGold, raise);
    const BigInteger boostedGold = Raised(gold, OPTION::GOLDGIA_KILL_GOLD_UP);
    reward.gold = GainOfKills(gold * GoldBuffFactor(), normal, OPTION::GET_GOLD_10_MULTIPLY) +
                  GainOfKills(boostedGold, boosted, OPTION::GET_GOLD_10_MULTIPLY);

    reward.items = RollOfflineDrops(reward.kills);
    return reward;
}
