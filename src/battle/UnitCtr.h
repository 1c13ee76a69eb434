#pragma once

#include "battle/AnimaRiseEffect.h"
#include "battle/BattleUnit.h"
#include "battle/DamageNumbers.h"
#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"

#include <array>
#include <map>
#include <vector>

class HeroCtr;
class SkillInfoCtr;

/// One fighter on the battlefield. As it is, it stands before the hero: the monsters of the stages and modes,
/// and the guild raid's boss. HeroCtr and ArenaUnitCtr, the duelist, derive from it.
///
/// Fighters and the battle's controller talk by events only: the hero's animation strikes (UNIT_ATTACK), the
/// opponent takes the damage and tells what became of it (UNIT_DAMAGE or UNIT_DEAD), the controller decides
/// how it goes on.
class UnitCtr : public Component {
public:
    std::shared_ptr<Model::battle_unit> battle_unit; // none: nobody stands here yet, and events pass by
    std::vector<std::shared_ptr<Model::p_unit>> p_unit_list; // its partners
    std::shared_ptr<Model::p_buff> p_arenaBuff;              // of a duelist's account
    std::vector<Model::battle_buff> battle_buff_list;
    Ref<Skeleton> skelAni;

    // ---- UnitCtr.cpp
    void OnCreate() override;
    /// Puts up an opponent. Ordinary monsters come in one of four looks.
    void SetUnit(const BigInteger& hp, State::PlAYER_TYPE playerType, int skeleton_id, bool _isDungeon);
    /// Takes effect with the figure's next Restart.
    static void DressAsPartner(Skeleton& figure, const Model::p_unit& unit);
    /// For a skeleton that has just been put on.
    void AddAnimationEvent();
    /// Where a blow against it and its partners shows.
    std::vector<Object*> HitEffectPos();
    /// How often an animation hits.
    static int AnimationEventCount(const Skeleton& skeletonAni, std::string_view aniName);

    // ---- UnitMovement.cpp
    void MonsterMove(float _moveSpeed);

    // ---- UnitCombat.cpp
    void Attack();
    /// A hit of the attacker's swing; `dpsDamage` is the extra one that equipment gives.
    void Damage(UnitCtr& attacker, bool dpsDamage);
    /// A hit of a skill or a partner, whose damage is known.
    void SkillDamage(UnitCtr& attacker, const BigInteger& BigDamage, int isCritical);

    // ---- UnitBuffs.cpp
    void AddBuff(Model::battle_buff buff);
    const Model::battle_buff* BuffExistCheck(State::BUFF buff_id) const;
    /// From now on poison hurts every second.
    void BuffCheck();

    // ---- raid/UnitRaid.cpp
    /// Puts up the guild's boss as it is now, with the skills of this row. It can't be seen yet.
    void SetGuildRaidBoss(const Model::r_guild_raid_boss& row);
    /// From now on the boss uses its skills.
    void GuildRaidBossCoolTimeCheck();
    bool IsLastAttack() const { return isLastAttack; }

protected:
    void BindBody();
    bool IsOpponent(Component* sender) const;
    bool IsDuelist() const;
    bool IsMonster() const { return battle_unit->playerType != State::PlAYER_TYPE::PLAYER && !IsDuelist(); }
    virtual std::vector<Skeleton*> Partners() const; // those that move with it
    std::vector<Skeleton*> Side() const;             // they and itself
    void AttackEffectSet();
    void AttackEffectSpeed(float attackSpeed);
    Ref<Object> StatusEffect(const Object* prefab);

    void EventRegister();
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    /// Called for each event once it stands here.
    virtual void React(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    static void Stand(Skeleton& who, Vec2 place);
    void VectorInit();
    Routine VectorInit(float waitTime);
    /// Before a new walk, which a return to the places that is still due would end.
    void EndVectorInit();
    virtual void TakePlace();
    virtual void DungeonEnd();
    void KillMoves();

    void AttackEvent(const std::string& name);
    void EndEvent(const std::string& name);
    int SteelSkin() const;
    void CalmPartners();
    BigInteger DamageBuffCheck(const UnitCtr& attacker, BigInteger BigDamage, int isCritical) const;
    void DamageResult(BigInteger BigDamage, int isCritical);
    virtual void TellHp(const BigInteger& damage);
    virtual void Fall();
    Routine DeadEffect();

    /// Some buffs change the hero's numbers.
    virtual void BasicStatCal() {}
    void FillHp() { battle_unit->hp = battle_unit->maxhp; }
    void EndBuffs();
    Routine Expire(State::BUFF buff_id, float seconds);
    Routine EffectBuff();
    Routine StunCheck();
    void ReleaseAnimaRise();
    void BreakOffAnimaRise();

    void JoinRaid();
    virtual void GuildRaidVectorInit();
    void SetGuildBossSkill(int skill_id);
    Routine GuildRaidBossCoolTimeCheck2();
    virtual Routine LastAttack();
    Routine LastAttackEffect(Ref<HeroCtr> attacker, BigInteger BigDamage, int isCritical);
    void EndRaidBattle();
    void LeaveRaid();

    Tween tweenerMove;
    Tween tweenerMove1; // of its partners
    Tween tweenerMove2;
    Ref<Skeleton> friendAnimation1;
    Ref<Skeleton> friendAnimation2;

    Ref<Object> goAttackEffect;
    std::array<Ref<Particles>, 3> attackEffects; // one for each kind of hit
    Ref<AnimaRiseEffect> animariseEffect;
    Ref<DamageNumbers> trnDmage;
    Ref<Particles> deadEffect;
    std::map<State::BUFF, Ref<Object>> statusEffects;
    Ref<Object> goLastAttackEffect;
    Ref<Particles> bossHitEffect;
    std::vector<Ref<SkillInfoCtr>> skillInfoCtrList; // a raid boss's, the longest cool time first

    bool isAnimaRiseReady = false; // the next attack releases it
    bool isAnimaRise = false;
    bool isORVAN_DPS = false;  // the next hit strikes twice
    bool isLastAttack = false; // the raid's fight is over, but for the finishing blow

    std::vector<RoutineHandle> cBuffCheckList;
    RoutineHandle cBuffCheck;
    RoutineHandle cStunCheck;
    RoutineHandle cDeadEffect;
    RoutineHandle cVectorInit;
    RoutineHandle cSkillCoolTimeCheck;
    RoutineHandle cLastAttack;
};
