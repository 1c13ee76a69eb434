// What kills pay.

#include "battle/BattleSceneManager.h"
#include "core/state/DataManager.h"
#include "engine/Preferences.h"
#include "engine/Random.h"
#include "shell/MainSceneState.h"
#include "shell/services/PrefabManager.h"

/// Pays for a kill, unless it comes after the end of a mode's fight.
void BattleSceneManager::OnKilled(const Model::battle_unit& unit) {
    // No mode means that the stage is fought. During a mode, its own OnKilled decides what the
    // fall is worth.
    if (!mode) return GetReward(unit);
    if (mode->IsFighting()) mode->OnKilled(unit);
}

void BattleSceneManager::GetReward(const Model::battle_unit& unit) {
    const auto reward = rewards.Roll(unit.playerType, Random(1, 10000), Random(1, 10000));
    // Only the show depends on this. With direct drops set to 1, which is also the default, or in
    // the arena, coins fly; the sums below are paid either way.
    if (mainScene.mode == Mode::Arena || Preferences::GetInt("SETTING_DIRECT_DROP", 1) == 1)
        PlayCoinEffect(reward.goldCoins, reward.elixirCoins);

    DataManager& data = Data();
    data.AddGold(reward.gold, true);
    data.AddElixir(reward.elixir, true);
    data.AddAccountExp(r_stage->get_account_exp);
    data.p_info->monster_kill += 1;
    data.mission_count.CountMonsterKill(1);
    data.InfoDataSave();
    if (data.contents_open_check->epi_gift_open == 1) goGift->GiftInfoUpdate();
    Post(ITEM_DROP, this);
    Post(TUTORIAL_CHECK, this, {State::TUTORIAL::MONSTER_KILL, 1});
}

// The result holds for one chapter and one stage number, so this has to run again when either
// changes, as the stage events and StrengthUpdate make it do.
void BattleSceneManager::GetElixirInfoUpdate() {
    rewards.GetElixirInfoUpdate(*r_stage, Data().p_stage->cur_stage);
}

// Has to run before the first kill, because PlayCoinEffect and ShowStageEffects use the emitters
// that are bound here.
void BattleSceneManager::MakeCoinEffect() {
    const WeakRef<Object> coins = PrefabManager::Ins().PF_CoinEffect->CopyTo(object());
    coins->SetPosition({180, goUnit->Position().y + 90});
    goldEffect = coins->Child(0)->Get<Particles>();
    elixirEffect = coins->Child(1)->Get<Particles>();
    // Coins already thrown belong to the ground's space, so they scroll away with it when the hero
    // runs on.
    for (const auto& each : {goldEffect, elixirEffect}) each->SetSpace(battleBackGroundCtr->effectPos);
}

void BattleSceneManager::PlayCoinEffect(int gold, int elixir) {
    if (mainScene.mode == Mode::GuildRaid) return;
    constexpr int tenfold = 20; // coins of a kill that pays ten times as much
    goldEffect->SetBurst(gold);
    goldEffect->Play();
    elixirEffect->SetBurst(elixir);
    elixirEffect->Play();
    // Gold alone picks the sound: 20 gold coins play the big one and 19 the ordinary one, however
    // much elixir falls.
    SoundManager::Instance().PlaySFX(gold >= tenfold ? SoundManager::SFX_REWARD_DROP_10
                                                     : SoundManager::SFX_REWARD_DROP);
}
