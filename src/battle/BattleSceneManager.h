#pragma once

#include "battle/BattleBackGroundCtr.h"
#include "battle/FriendCtr.h"
#include "battle/GiftBox.h"
#include "battle/HeroCtr.h"
#include "battle/KillRewards.h"
#include "battle/SpeakPanel.h"
#include "battle/StageRules.h"
#include "battle/modes/BattleMode.h"

/// Runs the idle battle: sends one monster after the other against the hero, pays for the kills and moves the
/// player on through stages, chapters and continents. It does nothing each frame: fighters, timers and
/// screens report by events what has happened.
///
/// `p_stage.boss_kill` says how a stage is fought: with 1, the monsters are counted and the stage's boss
/// comes last; with 0, ordinary monsters come for ever. Side modes use the battlefield for a while: see
/// BattleMode.
class BattleSceneManager : public Component {
public:
    static BattleSceneManager& Ins();

    WeakRef<HeroCtr> unitCtr_Player;
    WeakRef<UnitCtr> unitCtr_Monster;
    std::vector<std::shared_ptr<Model::p_unit>> joinUnitList; // the partners in battle, two at most
    int damageEffectPos = 0;                                  // lane of the last damage number

    /// The parent of damage numbers while they show.
    WeakRef<Object> damagePanel() const { return battleBackGroundCtr->damagePanel; }
    /// What all gold quests give in a second.
    const BigInteger& QuestGold() const { return rewards.getGold; }

    void OnCreate() override;
    void OnStart() override;

    // ---- BattleFigures.cpp
    /// Chooses the partners anew; to be called when the player has sent others into battle.
    void SetJoinUnits();
    /// Shows a unit as the first (0) or second (1) partner, until SetJoinUnits.
    void SetPartner(size_t index, const Model::p_unit& unit);

    // ---- for the modes
    WeakRef<BattleMode> mode; // none: the stage is fought
    void StopFight();
    bool IsFighting() const { return !isWating; }
    /// Starts a fight with a new opponent after `waitTime` seconds.
    void ResumeFight(float waitTime);
    /// Starts the fight with the opponent that the mode has set up itself.
    void OpenFight() { isWating = false; }
    /// Seconds that the hero needs to reach its next opponent.
    float WalkTime() const;
    /// Shows or hides the coins that kills throw. Hiding them also closes the box of a partner who speaks.
    void ShowStageEffects(bool isShown);
    /// Shows or hides the hero, its partners and the monster.
    void ShowFighters(bool isShown);
    /// Pays for a kill as the stage does.
    void GetReward(const Model::battle_unit& unit);

private:
    Routine Begin();
    void EventRegister();
    void OnFighterEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnStageEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnPlayerEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    // ---- the fight
    void BattleStart();
    void Spawn();
    void Battle() { unitCtr_Player->Attack(); }
    void BattleEnd();
    void OnOpponentDied();
    void OnStageCleared();
    void Restart(float waitTime);
    Routine WatingBattle(float waitTime);
    void FieldCountSetting();
    void MonsterHpSetting();
    void StrengthUpdate();
    void OptionUpdate(State::OPTION option);
    void StageRefresh();

    // ---- BattleFigures.cpp
    void SetPlayer();
    void SetFriend(Object& friendObject, const Model::p_unit& unit);
    void Speak(size_t partner);

    // ---- BattleRewards.cpp
    void OnKilled(const Model::battle_unit& unit);
    void GetElixirInfoUpdate();
    void MakeCoinEffect();
    void PlayCoinEffect(int gold, int elixir);

    WeakRef<BattleBackGroundCtr> battleBackGroundCtr;
    WeakRef<Object> goUnit;
    WeakRef<Object> goFriend1;
    WeakRef<Object> goFriend2;
    WeakRef<FriendCtr> friendCtr1;
    WeakRef<FriendCtr> friendCtr2;
    WeakRef<SpeakPanel> goSpeakBox;
    WeakRef<GiftBox> goGift;
    WeakRef<Particles> goldEffect;
    WeakRef<Particles> elixirEffect;

    std::shared_ptr<Model::r_stage> r_stage; // the current chapter
    int curfieldCount = 1;                   // monsters so far in this stage
    MonsterHp monsterHp;
    float goldGiaAppear = 0; // percent
    KillRewards rewards;

    bool isPlayerEnd = false;     // the hero's swing is over
    bool isMonsterEnd = false;    // the monster fell by it
    bool isMonsterDamage = false; // the monster was hit and still stands
    bool isWating = true;         // there is no fight, and whatever fighters still do doesn't count
    RoutineHandle cWatingBattle;
};
