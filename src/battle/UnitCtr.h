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

/// One fighter on the battlefield. The class itself is the hero's opponent: a monster of a stage or a mode,
/// or the guild raid's boss. HeroCtr and ArenaUnitCtr, for duelists, derive from it.
///
/// Fighters report by events what happens to them: the hero's animation strikes (UNIT_ATTACK), the opponent
/// suffers the damage and reports the outcome (UNIT_DAMAGE or UNIT_DEAD). The battle's controller decides how
/// it goes on, and calls the fighters' functions.
class UnitCtr : public Component {
public:
    std::shared_ptr<Model::battle_unit> battle_unit; // none: not set up yet, and all events are ignored
    std::vector<std::shared_ptr<Model::p_unit>> p_unit_list; // its partners
    std::shared_ptr<Model::p_buff> p_arenaBuff;              // the bought buffs of a duelist's player
    std::vector<Model::battle_buff> battle_buff_list;
    WeakRef<Skeleton> skelAni;

    // ---- UnitCtr.cpp
    void OnCreate() override;
    /// Sets up an opponent. `_isDungeon` is true in the golem dungeon, and for the ordinary monsters of the
    /// stages too: it gives each MONSTER one of four looks by chance.
    void SetUnit(const BigInteger& hp, State::PlAYER_TYPE playerType, int skeleton_id, bool _isDungeon);
    /// Gives a figure the looks of a partner, which show after the figure's next Rebuild.
    static void SetPartnerFigure(Skeleton& figure, const Model::p_unit& unit);
    /// Listens to the figure's animations. To be called after each change of the skeleton.
    void AddAnimationEvent();
    /// The objects at which hits on this fighter and its partners show.
    std::vector<Object*> HitEffectPos();
    /// How many hits an animation has.
    static int AnimationEventCount(const Skeleton& skeletonAni, std::string_view aniName);

    // ---- UnitMovement.cpp
    void MonsterMove(float _moveSpeed);

    // ---- UnitCombat.cpp
    void Attack();
    /// Deals this fighter a hit of the attacker's swing; `dpsDamage` marks the extra hit that equipment
    /// gives.
    void Damage(UnitCtr& attacker, bool dpsDamage);
    /// Deals this fighter a hit of a skill or a partner, whose damage is known; `isCritical` is its HitKind.
    void SkillDamage(UnitCtr& attacker, const BigInteger& BigDamage, int isCritical);

    // ---- UnitBuffs.cpp
    void AddBuff(Model::battle_buff buff);
    const Model::battle_buff* BuffExistCheck(State::BUFF buff_id) const;
    /// From now on poison hurts every second.
    void BuffCheck();

    // ---- raid/UnitRaid.cpp
    /// Sets up the guild's boss with its present hit points and the skills of this row. It stays invisible
    /// until its entrance.
    void SetGuildRaidBoss(const Model::r_guild_raid_boss& row);
    /// From now on the boss uses its skills.
    void GuildRaidBossCoolTimeCheck();
    bool IsLastAttack() const { return isLastAttack; }

protected:
    void BindBody();
    bool IsOpponent(Component* sender) const;
    bool IsDuelist() const;
    bool IsMonster() const { return battle_unit->playerType != State::PlAYER_TYPE::PLAYER && !IsDuelist(); }
    virtual std::vector<Skeleton*> Partners() const; // the partners that move with it
    std::vector<Skeleton*> Side() const;             // the fighter itself and these partners
    void AttackEffectSet();
    void AttackEffectSpeed(float attackSpeed);
    WeakRef<Object> CreateStatusEffect(const Object* prefab);

    void EventRegister();
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    /// Called for each event, once the fighter is set up.
    virtual void React(EVENT_TYPE type, Component* sender, const Parameters& parameters);

    static void ShowIdleAt(Skeleton& who, Vec2 position);
    void VectorInit();
    Routine VectorInit(float waitTime);
    /// To be called before a new walk. A return to the starting positions that is still due happens at once,
    /// as it would cut the walk short.
    void EndVectorInit();
    virtual void ResetPositions();
    virtual void DungeonEnd();
    void KillMoves();

    void AttackEvent(const std::string& name);
    void EndEvent(const std::string& name);
    int SteelSkin() const;
    void SetPartnersIdle();
    BigInteger DamageBuffCheck(const UnitCtr& attacker, BigInteger BigDamage, int isCritical) const;
    void DamageResult(BigInteger BigDamage, int isCritical);
    virtual void PostHp(const BigInteger& damage);
    virtual void Die();
    Routine DeadEffect();

    /// Works out the hero's numbers anew, as some buffs change them.
    virtual void BasicStatCal() {}
    void FillHp() { battle_unit->hp = battle_unit->maxhp; }
    void EndBuffs();
    Routine Expire(State::BUFF buff_id, float seconds);
    Routine EffectBuff();
    Routine StunCheck();
    void StartAnimaRise();
    void CancelAnimaRise();

    void JoinRaid();
    virtual void GuildRaidVectorInit();
    void SetGuildBossSkill(int skill_id);
    Routine GuildRaidBossCoolTimeCheck2();
    virtual Routine LastAttack();
    Routine LastAttackEffect(WeakRef<HeroCtr> attacker, BigInteger BigDamage, int isCritical);
    void EndRaidBattle();
    void LeaveRaid();

    Tween tweenerMove;
    Tween tweenerMove1; // of its partners
    Tween tweenerMove2;
    WeakRef<Skeleton> friendAnimation1;
    WeakRef<Skeleton> friendAnimation2;

    WeakRef<Object> goAttackEffect;
    std::array<WeakRef<Particles>, 3> attackEffects; // one for each kind of hit
    WeakRef<AnimaRiseEffect> animariseEffect;
    WeakRef<DamageNumbers> trnDmage;
    WeakRef<Particles> deadEffect;
    std::map<State::BUFF, WeakRef<Object>> statusEffects;
    WeakRef<Object> goLastAttackEffect;
    WeakRef<Particles> bossHitEffect;
    std::vector<WeakRef<SkillInfoCtr>> skillInfoCtrList; // skills of a raid boss, the longest cool time first

    bool isAnimaRiseReady = false; // the next attack starts it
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
