#pragma once

#include "battle/UnitCtr.h"

/// The hero, which also moves its two partners. Its numbers follow from all that the player has.
class HeroCtr : public UnitCtr {
public:
    void OnCreate() override;
    void SetUnit();
    /// Reads from BattleSceneManager which partners are in battle.
    void SetFriend();

    // ---- UnitMovement.cpp
    /// Lets the hero and its partners run on the spot while the ground scrolls. The first number is how many
    /// seconds the walk takes, the second one the playing speed of the run animation.
    void PlayerMove(float _moveSpeed, float _moveSpeed2);

    // ---- UnitCombat.cpp
    /// From now on each hit in a partner's attack animation strikes the opponent, with this share of a full
    /// blow of the hero.
    void LetPartnersStrike(float friend1AttackRate, float friend2AttackRate);

    // ---- UnitStats.cpp
    /// Works out the hero's numbers anew. With `isLevelUp`, for a level that may have changed, this happens
    /// once more when the server has sent that level's strength. `isHpUpdate` also fills up the hit points.
    void StatCal(bool isLevelUp, bool isHpUpdate);
    /// Works out the hero's numbers anew if this option, which has changed, concerns them. `dataSave` also
    /// reports the hero's strength to the server.
    void StatCal(State::OPTION option, bool dataSave);
    void UnitStatCal(const std::vector<State::OPTION>& optionlist);

    // ---- raid/UnitRaid.cpp
    /// Lets the hero and its partners run onto the field.
    void GuildRaidAppearEffect();
    /// Lets the hero run up to the boss and attack; its partners strike from where they stand. Both
    /// numbers are as for PlayerMove.
    void GuildRaidStart(float _moveSpeed, float _moveSpeed2);
    void LastAttackAnimation();

private:
    void React(EVENT_TYPE type, Component* sender, const Parameters& parameters) override;
    std::vector<Skeleton*> Partners() const override;

    void ResetPositions() override;
    void DungeonEnd() override { VectorInit(); }
    void Run();
    void NextStageEffect();

    void PostHp(const BigInteger& damage) override;
    void Die() override;
    void OrvanDps();

    void BasicStatCal() override;
    void SaveStats();

    void GuildRaidVectorInit() override;
    void AttackEventFriend(const std::string& name, float attackRate);
    Routine LastAttack() override;

    float moveSpeed = 1;  // seconds of the last walk
    float moveSpeed2 = 1; // playing speed of the run animation on that walk
    Tween orvanDpsRest;   // runs until the next extra strike is ready
};
