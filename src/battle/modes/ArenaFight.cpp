/*
 * Takes a duel from the join to the reported result, driven by four events. The join sets up both
 * duelists from the two accounts, the map change starts the countdown, and the countdown gives
 * each duelist its first Attack; after that they keep the fight going themselves. Their
 * ARENA_BATTLE_RESULT leads to Result, which picks the winner and reports it, and OnReported turns
 * the server's ranking into a win, a loss or a failure. The last map change gives the battle back
 * to the stage.
 */
#include "battle/modes/ArenaFight.h"

#include "battle/BattleSceneManager.h"
#include "battle/modes/ModeRules.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Message.h"
#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/popups/PopupManager.h"
#include "shell/services/SoundManager.h"

using enum State::PlAYER_TYPE;

COMPONENT(ArenaFight);

ArenaFight::ArenaFight()
    : BattleMode(Mode::Arena) {}

void ArenaFight::OnStart() {
    Bind(goArenaUnit, "ArenaUnit");
    Bind(unitCtr_ArenaAttacker, "ArenaUnit/Attacker/Duelist");
    Bind(unitCtr_ArenaDeffender, "ArenaUnit/Deffender/Duelist");
    Ui().Bind(labelArenaTimer, "CenterUI/LabelArenaTimer");
    Ui().Bind(goArenaTimerEffect, "CenterUI/Countdown");
    EventManager::Ins().AddListener(
        {ARENA_BATTLE_JOIN, ARENA_BATTLE_MAP_CHANGE, ARENA_BATTLE_RESULT, ARENA_BATTLE_END_MAP_CHANGE},
        {this, &ArenaFight::OnEvent});
}

void ArenaFight::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case ARENA_BATTLE_JOIN: {
        const auto own = parameters[0].Record<Model::p_account_arena>();
        const auto opponent = parameters[2].Record<Model::p_account_arena>();
        // The stage's fight is stopped and the mode switched before the duelists are set up. Each
        // SetUnit gets the duelist's own account first and the other's second, as the opponent's
        // options lower critical hits.
        Join();
        Battle().ShowFighters(false);
        unitCtr_ArenaAttacker->SetUnit(ATTACKER, *own, *opponent);
        unitCtr_ArenaDeffender->SetUnit(DEFFENDER, *opponent, *own);
        return;
    }
    case ARENA_BATTLE_MAP_CHANGE:
        goArenaUnit->SetActive(true);
        Start(ArenaTimer());
        return;
    case ARENA_BATTLE_RESULT:
        // Both duelists can answer a single UNIT_DEAD with this event. The check keeps the duel
        // from being settled and reported twice.
        if (IsFighting()) Result();
        return;
    case ARENA_BATTLE_END_MAP_CHANGE:
        Battle().ShowFighters(true);
        goArenaUnit->SetActive(false);
        // Leave comes before ResumeFight, so that the fight resumes with the mode set back to
        // Stage.
        Leave();
        return Battle().ResumeFight(1);
    default:
        return;
    }
}

Routine ArenaFight::ArenaTimer() {
    Object& count = labelArenaTimer->object();
    goArenaTimerEffect->SetActive(true);
    count.SetActive(true);
    // Shows 3, 2, 1 and then the ARENA_FIGHT message, one second each, so the first blows fall
    // four seconds after the start.
    for (int left = 3; left >= 0; --left) {
        labelArenaTimer->SetText(left > 0 ? std::to_string(left) : Message::GetMessage("ARENA_FIGHT"));
        count.SetScale(2.2f);
        ScaleTo(count, {1, 1}, 0.25f).Easing(Ease::OutBack);
        co_await Seconds(1);
    }
    unitCtr_ArenaAttacker->Attack();
    unitCtr_ArenaDeffender->Attack();
    count.SetActive(false);
    Post(ARENA_BATTLE_START, this);
    goArenaTimerEffect->SetActive(false);
}

void ArenaFight::Result() {
    End();
    SoundManager::Instance().StopBGM();
    // A tie goes to the attacker: if both have fallen with 0 hit points, 0 >= 0 counts as won.
    const bool isWon = unitCtr_ArenaAttacker->battle_unit->hp >= unitCtr_ArenaDeffender->battle_unit->hp;
    (isWon ? unitCtr_ArenaAttacker : unitCtr_ArenaDeffender)->PlayVictoryDance();

    const auto rewards = RollDuelRewards();
    DataUpdateManager::Ins().ArenaResult(
        unitCtr_ArenaDeffender->p_orvan->player_uid, isWon, BalanceWith(rewards[0]), BalanceWith(rewards[1]),
        BalanceWith(rewards[2]), {this, [=, this](int ranking) { OnReported(isWon, rewards, ranking); }});
}

void ArenaFight::OnReported(bool isWon, const std::vector<Model::reward>& rewards, int ranking) {
    SceneManager::Ins().BackKeyStateChange(true);
    // A ranking below 1 stands for a failed request: the duel ends with a message, and neither win
    // nor loss is posted. The back key, off since Join, works again in both cases.
    if (ranking < 1) {
        Post(ARENA_BATTLE_END, this);
        ShowMessage("COMMON_REQUEST_FAILED");
        return;
    }
    Post(isWon ? ARENA_BATTLE_WIN : ARENA_BATTLE_LOSE, this,
         {rewards[0].item_count, rewards[1].item_count, rewards[2].item_count, ranking});
}
