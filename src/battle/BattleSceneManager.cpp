#include "battle/BattleSceneManager.h"

#include "core/state/DataManager.h"
#include "core/state/Hooks.h"
#include "core/state/OptionSums.h"
#include "engine/Random.h"
#include "engine/World.h"
#include "net/DataUpdateManager.h"
#include "shell/MainSceneState.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"

using enum State::PlAYER_TYPE;

COMPONENT(BattleSceneManager);

BattleSceneManager& BattleSceneManager::Ins() { return Single<BattleSceneManager>(); }

// ---- set-up

void BattleSceneManager::OnCreate() {
    Bind(battleBackGroundCtr, "BackGroundCanvas");
    Bind(goUnit, "Unit");
    Bind(unitCtr_Player, "Unit/Player");
    Bind(unitCtr_Monster, "Unit/Monster");
    Bind(goFriend1, "Unit/Friend_0");
    Bind(goFriend2, "Unit/Friend_1");
    Bind(friendCtr1, "Unit/Friend_0");
    Bind(friendCtr2, "Unit/Friend_1");
    Bind(goSpeakBox, "Unit/SpeakPanel");
    Bind(goGift, "Unit/Gift");
    mainScene.SetMode(Mode::Stage);
    hooks.stageHpLoaded = {this, &BattleSceneManager::MonsterHpSetting};
    hooks.stageEntered = {this, [this](std::shared_ptr<Model::r_stage> chapter) {
                              StopFight(); // the fight was for a stage of the chapter before
                              r_stage = chapter;
                          }};
}

void BattleSceneManager::OnStart() { Start(Begin()); }

Routine BattleSceneManager::Begin() {
    DataManager& data = Data();
    r_stage = CurrentChapter();
    Post(MAP_CHANGE, this, {r_stage->continent_id});
    EventRegister();
    co_await NextFrame(); // by then the screens have set themselves up and computed the player's options

    UIManager& screens = Ui();
    hooks.endLoading();
    while (data.p_account->nickname == data.p_account->player_id) co_await NextFrame(); // no name chosen yet
    SetJoinUnits();
    data.p_account->NextExpSettingAddTreasure(data.p_guild_treasure_list);
    SetPlayer();
    unitCtr_Player->SetUnit(); // posts ORVAN_INFO_UPDATE, upon which StrengthUpdate runs
    MakeCoinEffect();
    screens.GameStart();
    Restart(0.5f);

    co_await Seconds(0.5);
    if (data.offline_time > 0) screens.OpenOfflinePopup();
}

// ---- events

void BattleSceneManager::EventRegister() {
    EventManager& events = EventManager::Ins();
    events.AddListener({BATTLE_ATTACK, UNIT_ATTACK_END, UNIT_DAMAGE, UNIT_DEAD, UNIT_DEAD_EFFECT},
                       {this, &BattleSceneManager::OnFighterEvent});
    events.AddListener({BOSS_KILL_CHANGE, NEXT_STAGE, NEXT_CONTINENT, STAGE_REFRESH},
                       {this, &BattleSceneManager::OnStageEvent});
    events.AddListener({ORVAN_INFO_UPDATE, ORVAN_INFO_UPDATE_OPTION, GET_GOLD_UPDATE, COSTUME_CAL_COMPLETE,
                        COSTUME_WEAR, GET_GIFT_AUTO_ABLE, PLAY_FRIEND_SOUND_1, PLAY_FRIEND_SOUND_2},
                       {this, &BattleSceneManager::OnPlayerEvent});
}

/// All fighters post these events, those of the arena too. Only the hero's swings and the hits on its
/// opponent decide how the fight goes on; but every fall is paid for.
void BattleSceneManager::OnFighterEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters) {
    switch (type) {
    case BATTLE_ATTACK:
        Battle();
        break;
    case UNIT_ATTACK_END:
        if (isWating || sender != unitCtr_Player.Get()) break;
        if (mainScene.mode == Mode::GuildRaid) return Battle(); // the boss stays, so the next swing begins
        isPlayerEnd = true;
        BattleEnd();
        break;
    case UNIT_DAMAGE:
    case UNIT_DEAD:
        if (isWating || sender != unitCtr_Monster.Get()) break;
        isMonsterEnd = type == UNIT_DEAD;
        isMonsterDamage = type == UNIT_DAMAGE;
        BattleEnd();
        break;
    case UNIT_DEAD_EFFECT:
        OnKilled(*parameters[0].Record<Model::battle_unit>());
        break;
    default:
        break;
    }
}

void BattleSceneManager::OnStageEvent(EVENT_TYPE type, Component*, const Parameters&) {
    switch (type) {
    case BOSS_KILL_CHANGE:
        if (!mode) Restart(1);
        break;
    case NEXT_CONTINENT:
    case NEXT_STAGE:
        FieldCountSetting();
        GetElixirInfoUpdate();
        break;
    case STAGE_REFRESH:
        StageRefresh();
        break;
    default:
        break;
    }
}

void BattleSceneManager::OnPlayerEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case ORVAN_INFO_UPDATE:
        StrengthUpdate();
        break;
    case ORVAN_INFO_UPDATE_OPTION:
        OptionUpdate(State::OPTION(parameters[1].Int()));
        break;
    case GET_GOLD_UPDATE:
        rewards.getGold = Data().shopGold = parameters[0].Big();
        rewards.GetGoldInfoUpdate();
        break;
    case COSTUME_CAL_COMPLETE:
        GetElixirInfoUpdate();
        break;
    case COSTUME_WEAR:
        SetPlayer();
        break;
    case GET_GIFT_AUTO_ABLE:
        goGift->SetAuto();
        break;

    case PLAY_FRIEND_SOUND_1:
        Speak(0);
        break;
    case PLAY_FRIEND_SOUND_2:
        Speak(goFriend2->Showing() ? 1 : 0);
        break;
    default:
        break;
    }
}

/// Works out anew what depends on all that the player has: hit points of monsters, rewards and chances.
void BattleSceneManager::StrengthUpdate() {
    rewards.GetGoldInfoUpdate();
    GetElixirInfoUpdate();
    goldGiaAppear = GoldGiaChance();
    MonsterHpSetting();
}

void BattleSceneManager::OptionUpdate(State::OPTION option) {
    if (Common::isOptionGetGold(option)) rewards.GetGoldInfoUpdate();
    if (Common::isOptionGetElixir(option)) GetElixirInfoUpdate();
    if (option == State::OPTION::GOLDGIA_APPEAR_UP) goldGiaAppear = GoldGiaChance();
    if (Common::isOptionHp(option)) MonsterHpSetting();
}

void BattleSceneManager::MonsterHpSetting() { monsterHp = CalculateMonsterHp(Data().r_stage_hp->hp); }

void BattleSceneManager::FieldCountSetting() {
    const int all = FieldCount(*r_stage);
    curfieldCount = std::min(curfieldCount, all); // a boss left for a mode comes again, but counts once
    Post(NEXT_FILED, this, {curfieldCount, all});
}

// ---- the fight

void BattleSceneManager::BattleStart() {
    isWating = isPlayerEnd = isMonsterEnd = isMonsterDamage = false;
    Spawn();

    const float seconds = WalkTime();
    unitCtr_Player->PlayerMove(seconds, RunSpeed(seconds));
    unitCtr_Monster->MonsterMove(seconds);
    battleBackGroundCtr->MapMove(seconds);
    FieldCountSetting();
}

float BattleSceneManager::WalkTime() const {
    const Model::p_buff& buff = *Data().p_buff;
    return WalkSeconds(unitCtr_Player->battle_unit->moveSpeed,
                       IsBuffActive(buff.speed_up, buff.speed_up_unlimit));
}

void BattleSceneManager::Spawn() {
    if (mode) return mode->Spawn(*unitCtr_Monster);
    const bool isChallenge = Data().p_stage->boss_kill == 1;
    if (isChallenge) ++curfieldCount;
    if (isChallenge && curfieldCount >= FieldCount(*r_stage)) {
        unitCtr_Monster->SetUnit(monsterHp.bossHp, BOSS, r_stage->foeboss[Random(0, 1)], false);
        Post(BOSS_APPEAR, this, {r_stage->boss_time, unitCtr_Monster});
        return;
    }
    if (goldGiaAppear >= float(Random(1, 100)))
        unitCtr_Monster->SetUnit(monsterHp.goldGiaHp, GOLDGIA, r_stage->foeboss[2], false);
    else
        unitCtr_Monster->SetUnit(monsterHp.npcHp, MONSTER, r_stage->foe[Random(0, 9)], true);
    Post(MONSTER_APPEAR, this, {unitCtr_Monster});
}

/// Decides what comes next, once the hero's swing is over and its outcome is known.
void BattleSceneManager::BattleEnd() {
    if (mainScene.mode == Mode::Arena || mainScene.mode == Mode::GuildRaid || !isPlayerEnd) return;
    if (isMonsterEnd) {
        OnOpponentDied();
    } else if (isMonsterDamage) {
        isPlayerEnd = isMonsterDamage = false;
        Battle();
    }
}

void BattleSceneManager::OnOpponentDied() {
    if (!mode && unitCtr_Monster->battle_unit->playerType == BOSS) return OnStageCleared();
    if (!mode || !mode->EndAfterLastOpponent()) BattleStart();
}

void BattleSceneManager::OnStageCleared() {
    StopFight();
    const EVENT_TYPE next = Data().NextStage(r_stage);
    goSpeakBox->Hide();
    // Called when the next monsters' hit points are known. The event makes the hero run out of the stage.
    // Once it has, BOSS_KILL_CHANGE restarts the fight.
    const auto known = [this, next] {
        curfieldCount = 0;
        MonsterHpSetting();
        Post(next, this, {Data().p_stage->continent_id});
    };
    DataUpdateManager::Ins().GetStageHp({this, known});
}

void BattleSceneManager::StopFight() {
    cWatingBattle.Stop();
    isWating = true;
}

void BattleSceneManager::ResumeFight(float waitTime) {
    StopFight();
    cWatingBattle = Start(WatingBattle(waitTime));
}

/// Begins the stage anew from its first monster.
void BattleSceneManager::Restart(float waitTime) {
    FieldCountSetting();
    curfieldCount = 0;
    ResumeFight(waitTime);
}

Routine BattleSceneManager::WatingBattle(float waitTime) {
    co_await Seconds(waitTime);
    BattleStart();
}

/// The player has gone to another chapter, and its hit points are known.
void BattleSceneManager::StageRefresh() {
    curfieldCount = 0;
    StrengthUpdate();
    if (mode) return; // the mode's end leads to the new chapter
    FieldCountSetting();
    BattleStart();
}
