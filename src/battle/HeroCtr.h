#pragma once

#include "battle/UnitCtr.h"

/// The hero, who also leads its two partners. Its numbers follow whatever the player has.
class HeroCtr : public UnitCtr {
public:
    void OnCreate() override;
    void SetUnit();
    /// Takes the partners that the controller has chosen.
    void SetFriend();

    // ---- UnitMovement.cpp
    /// It and its partners run on the spot while the ground scrolls.
    void PlayerMove(float _moveSpeed, float _moveSpeed2);

    // ---- UnitCombat.cpp
    /// From now on the hits of the partners' own animations strike, each with its share of a full blow.
    void LetPartnersStrike(float friend1AttackRate, float friend2AttackRate);

    // ---- UnitStats.cpp
    /// Its numbers, after whatever they depend on has changed. Options that raise its level ask the server.
    void StatCal(bool isLevelUp, bool isHpUpdate);
    void StatCal(State::OPTION option, bool dataSave);
    void UnitStatCal(const std::vector<State::OPTION>& optionlist);

    // ---- raid/UnitRaid.cpp
    /// It and its partners run onto the field.
    void GuildRaidAppearEffect();
    /// It runs up to the boss in so many seconds and attacks; its partners strike from their places.
    void GuildRaidStart(float _moveSpeed, float _moveSpeed2);
    void LastAttackAnimation();

private:
    void React(EVENT_TYPE type, Component* sender, const Parameters& parameters) override;
    std::vector<Skeleton*> Partners() const override;

    void TakePlace() override;
    void DungeonEnd() override { VectorInit(); }
    void Run();
    void NextStageEffect();

    void TellHp(const BigInteger& damage) override;
    void Fall() override;
    void OrvanDps();

    void BasicStatCal() override;
    void SaveStats();

    void GuildRaidVectorInit() override;
    void AttackEventFriend(const std::string& name, float attackRate);
    Routine LastAttack() override;

    float moveSpeed = 1;  // seconds of the last walk
    float moveSpeed2 = 1; // speed of the legs on it
    Tween orvanDpsRest;   // until the next hit strikes twice again
};
