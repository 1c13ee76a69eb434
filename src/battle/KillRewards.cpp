#include "battle/KillRewards.h"

#include "battle/OptionRules.h"
#include "battle/StageRules.h"
#include "core/state/DataManager.h"

using enum State::PlAYER_TYPE;

using State::OPTION;

BigInteger KillElixir(const Model::r_stage& chapter, int stage) {
    return Raised(2 * stage + chapter.get_soulstone - 2, OPTION::ELIXIR_GET_UP);
}

int GoldBuffFactor() {
    const Model::p_buff& buff = *Data().p_buff;
    return IsBuffActive(buff.get_gold, buff.get_gold_unlimit) ? 4 : 1;
}

void KillRewards::GetGoldInfoUpdate() {
    gold_.npc = Raised(Raised(getGold, OPTION::MONSTER_KILL_GOLD_UP), OPTION::MONSTER_KILL_GETGOLD_ENHANCE);
    gold_.boss = Raised(gold_.npc, OPTION::BOSS_KILL_GOLD_UP);
    gold_.goldGia = Raised(gold_.npc, OPTION::GOLDGIA_KILL_GOLD_UP);
    gold_.tenfold = PercentOf(OPTION::GET_GOLD_10_MULTIPLY);
}

void KillRewards::GetElixirInfoUpdate(const Model::r_stage& chapter, int stage) {
    elixir_.npc = KillElixir(chapter, stage);
    elixir_.boss = Raised(elixir_.npc, OPTION::BOSS_KILL_ELIXIR_UP);
    elixir_.goldGia = Raised(elixir_.npc, OPTION::GOLDGIA_KILL_ELIXIR_UP);
    elixir_.tenfold = PercentOf(OPTION::GET_ELIXIR_10_MULTIPLY);
}

const BigInteger& KillRewards::Gain::Of(State::PlAYER_TYPE killed) const {
    if (killed == MONSTER) return npc;
    return killed == GOLDGIA ? goldGia : boss;
}

KillRewards::Reward KillRewards::Roll(State::PlAYER_TYPE killed, int goldRoll, int elixirRoll) const {
    const bool isGold10 = float(goldRoll) * 0.01f <= gold_.tenfold;
    const bool isElixir10 = float(elixirRoll) * 0.01f <= elixir_.tenfold;
    const int coins = killed == BOSS ? 6 : killed == GOLDGIA ? 10 : 2;
    return {gold_.Of(killed) * (isGold10 ? 10 : 1) * GoldBuffFactor(),
            elixir_.Of(killed) * (isElixir10 ? 10 : 1), isGold10 ? 20 : coins, isElixir10 ? 20 : coins};
}
