#pragma once

#include "battle/AnimaRiseEffect.h"
#include "battle/BattleUnit.h"
#include "battle/DamageNumbers.h"
#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"

#include <vector>

class SkillInfoCtr;

/// One fighter on the battlefield: the hero, who also leads its two partners, or whoever stands before it.
///
/// Fighters and the battle's controller talk by events only: the hero's animation strikes (UNIT_ATTACK), the
/// opponent takes the damage and tells what became of it (UNIT_DAMAGE or UNIT_DEAD), the controller decides
/// how it goes on.
class UnitCtr : public Component {
public:
    std::shared_ptr<Model::battle_unit> battle_unit; // none: nobody stands here yet, and events pass by
    std::vector<std::shared_ptr<Model::p_unit>> p_unit_list; // the hero's partners
    std::shared_ptr<Model::p_buff> p_arenaBuff;              // of a duelist's account
    std::vector<Model::battle_buff> battle_buff_list;
    Ref<Skeleton> skelAni;

    bool IsHero() const;
    bool IsDuelist() const;
    bool IsMonster() const; // all others

    // ---- UnitCtr.cpp
    void OnCreate() override;
    /// Puts up an opponent. Ordinary monsters come in one of four looks.
    void SetUnit(const BigInteger& hp, State::PlAYER_TYPE playerType, int skeleton_id, bool _isDungeon);
    /// Puts up the hero.
    void SetUnit();
    /// Takes the partners that the controller has chosen.
    void SetFriend();
    /// Takes effect with the figure's next Restart.
    static void DressAsPartner(Skeleton& figure, const Model::p_unit& unit);
    /// For a skeleton that has just been put on.
    void AddAnimationEvent();
    /// Where a blow against the hero's whole side shows.
    std::vector<Object*> HitEffectPos();
    /// How often an animation hits.
    static int AnimationEventCount(const Skeleton& skeletonAni, std::string_view aniName);

    // ---- UnitMovement.cpp
    void MonsterMove(float _moveSpeed);
    /// The hero and its partners run on the spot while the ground scrolls.
    void PlayerMove(float _moveSpeed, float _moveSpeed2);
    void VectorInit();

    // ---- UnitCombat.cpp
    void Attack();
    /// From now on the hits of the partners' own animations strike, each with its share of a full blow.
    void LetPartnersStrike(float friend1AttackRate, float friend2AttackRate);
    /// A hit of the attacker's swing; `dpsDamage` is the extra one that equipment gives.
    void Damage(UnitCtr& attacker, bool dpsDamage);
    /// A hit of a skill or a partner, whose damage is known.
    void SkillDamage(UnitCtr& attacker, const BigInteger& BigDamage, int isCritical);

    // ---- UnitBuffs.cpp
    void AddBuff(Model::battle_buff buff);
    const Model::battle_buff* BuffExistCheck(State::BUFF buff_id) const;
    /// From now on poison hurts every second.
    void BuffCheck();

    // ---- UnitStats.cpp
    /// The hero's numbers, after whatever they depend on has changed. Options that raise its level ask the
    /// server.
    void StatCal(bool isLevelUp, bool isHpUpdate);
    void StatCal(State::OPTION option, bool dataSave);
    void UnitStatCal(const std::vector<State::OPTION>& optionlist);

    // ---- raid/UnitRaid.cpp
    /// Puts up the guild's boss as it is now, with the skills of this row. It can't be seen yet.
    void SetGuildRaidBoss(const Model::r_guild_raid_boss& row);
    /// The hero and its partners run onto the field.
    void GuildRaidAppearEffect();
    /// The hero runs up to the boss in so many seconds and attacks; its partners strike from their places.
    void GuildRaidStart(float _moveSpeed, float _moveSpeed2);
    /// From now on the boss uses its skills.
    void GuildRaidBossCoolTimeCheck();
    bool IsLastAttack() const { return isLastAttack; }

protected:
    void BindBody();
    void Post(EVENT_TYPE type, const Parameters& parameters = {});
    bool IsOpponent(Component* sender) const;
    std::vector<Skeleton*> Partners() const; // those that move with the hero
    void AttackEffectSet();
    void AttackEffectSpeed(float attackSpeed);
    Ref<Object> StatusEffect(const Object* prefab);

    void EventRegister();
    void OnFightEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnStageEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnGrowthEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnModeEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    void Stand(Skeleton& who, Vec2 place);
    void Run(Skeleton& who);
    void NextStageEffect();
    Routine VectorInit(float waitTime);
    void DungeonEnd();
    void KillMoves();

    void AttackEvent(const std::string& name);
    void AttackEventFriend(const std::string& name, float attackRate);
    void EndEvent(const std::string& name);
    int SteelSkin() const;
    void CalmPartners();
    BigInteger DamageBuffCheck(const UnitCtr& attacker, BigInteger BigDamage, int isCritical) const;
    void DamageResult(BigInteger BigDamage, int isCritical);
    Routine DeadEffect();

    void EndBuffs();
    Routine Expire(State::BUFF buff_id, float seconds);
    Routine EffectBuff();
    Routine StunCheck();
    void OrvanDps();
    void ReleaseAnimaRise();
    void EndAnimaRise();
    void BreakOffAnimaRise();

    void BasicStatCal();
    void FillHp();
    void SaveStats();
    /// Asks for the hero's strength at its level, options included, and calls back with it in place.
    void GetStats(Call<> end);

    void OnRaidEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void JoinRaid();
    void GuildRaidVectorInit();
    void SetGuildBossSkill(int skill_id);
    Routine GuildRaidBossCoolTimeCheck2();
    Routine LastAttack();
    void LastAttackAnimation();
    Routine LastAttackEffect(Ref<UnitCtr> attacker, BigInteger BigDamage, int isCritical);
    void EndRaidBattle();
    void LeaveRaid();

    Tween tweenerMove;
    Tween tweenerMove1;
    Tween tweenerMove2;
    Ref<Skeleton> friendAnimation1;
    Ref<Skeleton> friendAnimation2;

    Ref<Object> goAttackEffect;
    Ref<Particles> normalAttack;
    Ref<Particles> criticalAttack;
    Ref<Particles> criticalBlowAttack;
    Ref<AnimaRiseEffect> animariseEffect;
    Ref<DamageNumbers> trnDmage;
    Ref<Particles> deadEffect;
    Ref<Object> goStunEffect;
    Ref<Object> goFeverEffect;
    Ref<Object> goPoisonEffect;
    Ref<Object> goParalysisEffect;
    Ref<Object> goLastAttackEffect;
    Ref<Particles> bossHitEffect;
    std::vector<Ref<SkillInfoCtr>> skillInfoCtrList; // a raid boss's, the longest cool time first

    bool isAnimaRiseReady = false; // the next attack releases it
    bool isAnimaRise = false;
    bool isORVAN_DPS = false;  // the next hit strikes twice
    Tween orvanDpsRest;        // until it does again
    bool isLastAttack = false; // the raid's fight is over, but for the finishing blow
    float moveSpeed = 1;       // seconds of the last walk
    float moveSpeed2 = 1;      // speed of the legs on it

    std::vector<RoutineHandle> cBuffCheckList;
    RoutineHandle cBuffCheck;
    RoutineHandle cStunCheck;
    RoutineHandle cDeadEffect;
    RoutineHandle cSkillCoolTimeCheck;
    RoutineHandle cLastAttack;
};
