// How fighters strike, are hurt and fall.

#include "battle/HeroCtr.h"
#include "battle/HitRules.h"
#include "battle/StageRules.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/Random.h"
#include "shell/MainSceneState.h"
#include "shell/services/SoundManager.h"

using enum State::PlAYER_TYPE;
using enum State::BUFF;

using namespace Model;

static bool IsStrike(std::string_view name) { return name.starts_with("Attack"); }

// ---- striking

/// The percentage points by which a steel skin lowers the chances of this unit's special hits.
int UnitCtr::SteelSkin() const {
    const battle_buff* skin = BuffExistCheck(STEEL_SKIN);
    return skin ? skin->value1 : 0;
}

// The checks go in order: a stunned fighter waits, and StunCheck calls Attack again once the stun
// is over; a ready anima rise takes the place of this strike, and EndEvent calls Attack after its
// animation. Damage isn't dealt here but follows from the animation's events through AttackEvent.
void UnitCtr::Attack() {
    if (mainScene.mode == Mode::Expedition && battle_unit->hp <= 0) return;
    if (BuffExistCheck(STUN)) {
        // The earlier wait is replaced, as two of them would both strike when the stun ends.
        cStunCheck.Stop();
        cStunCheck = Start(StunCheck());
        return;
    }
    if (isLastAttack) return;
    if (isAnimaRiseReady) return StartAnimaRise();

    const int blowRoll = Random(1, 10000), criticalRoll = Random(1, 10000);
    // The kind of hit is settled before the swing, since it picks the animation and the effect. It
    // stays in battle_unit, where Damage reads it when the hit lands.
    battle_unit->isCritical = RollHit(*battle_unit, SteelSkin(), blowRoll, criticalRoll);
    skelAni->SetSpeed(battle_unit->battle_attackSpeed);
    if (IsMonster()) {
        // A monster's swing loops until another animation is played. Others swing once and fall
        // back to Idle, so their next strike needs a new Attack.
        skelAni->Play("Attack", true);
    } else {
        skelAni->Play(battle_unit->isCritical == NORMAL_HIT ? "Attack" : "Attack_Critical", false);
        skelAni->Queue("Idle", true).mix = 0.2f;
    }
    // Indexed by the kind of hit. The effects are empty until AttackEffectSet has run.
    if (const auto& effect = attackEffects[battle_unit->isCritical]) effect->Play();
    SetPartnersIdle();
}

void UnitCtr::SetPartnersIdle() {
    for (Skeleton* partner : Partners()) {
        // A partner in the middle of its own attack is left to finish it.
        if (partner->Playing() != "Idle" && partner->Playing() != "Attack") partner->Play("Idle", true);
        partner->SetSpeed(1);
    }
}

void UnitCtr::AttackEvent(const std::string& name) {
    if (isLastAttack || !IsStrike(name)) return;
    Post(UNIT_ATTACK, this);
    if (!isORVAN_DPS) return;
    // The extra strike gets a kind of its own, which replaces the one from Attack. Here a single
    // roll serves for both chances.
    const int roll = Random(1, 10000);
    battle_unit->isCritical = RollHit(*battle_unit, SteelSkin(), roll, roll);
    Post(ORVAN_DPS_ATTACK, this);
}

void HeroCtr::LetPartnersStrike(float friend1AttackRate, float friend2AttackRate) {
    // Each partner's rate is captured by copy, since the listener outlives this call.
    const auto listen = [this](Skeleton& partner, float rate) {
        partner.OnEvent({this, [this, rate](const std::string& name) { AttackEventFriend(name, rate); }});
    };
    listen(*friendAnimation1, friend1AttackRate);
    listen(*friendAnimation2, friend2AttackRate);
}

void HeroCtr::AttackEventFriend(const std::string& name, float attackRate) {
    if (!IsStrike(name)) return;
    // Partners don't roll for a kind: they take the hero's full blow times their rate, so 1000 at
    // a rate of 0.5 gives 500.
    Post(UNIT_ATTACK_SKILL, this,
         {Num::MultiplyRound(battle_unit->fullBlowDamage, attackRate), PARTNER_STRIKE});
}

void UnitCtr::EndEvent(const std::string& name) {
    if (IsStrike(name)) Post(UNIT_ATTACK_END, this);
    if (name.starts_with("Level_Up")) Attack();
}

// ---- being hit

void UnitCtr::Damage(UnitCtr& attacker, bool dpsDamage) {
    const DataManager& data = Data();
    const Model::battle_unit& from = *attacker.battle_unit;
    SoundManager::Instance().PlaySFX(from.isCritical == NORMAL_HIT ? SoundManager::SFX_SWORD_EFFECT
                                                                   : SoundManager::SFX_SWORD_EFFECT_2);
    // The factors build on each other: a swing of 100 becomes 200 with the attack buff, and as an
    // extra hit at animation speed 1.5 it is multiplied by 3, to 600.
    BigInteger damage = SwingDamage(from, Random(1, 100));
    // A monster is hit by the player, whose buffs are in the shared data. Otherwise the attacker
    // brings its own, which may be missing.
    const auto& buff = IsMonster() ? data.p_buff : attacker.p_arenaBuff;
    if (buff && IsBuffActive(buff->attack_up, buff->attack_up_unlimit)) damage *= 2;
    if (dpsDamage) damage = Num::MultiplyRound(damage, 2 * attacker.skelAni->Speed());

    // Without the server nobody gets ahead in the stages.
    if (!data.isConnectNetwork && !mainScene.IsBattleMode()) damage = 0;
    DamageResult(DamageBuffCheck(attacker, damage, from.isCritical), from.isCritical);
}

// The damage comes ready-made, so neither the attack buff nor the rule for playing offline is
// applied here.
void UnitCtr::SkillDamage(UnitCtr& attacker, const BigInteger& BigDamage, int isCritical) {
    if (mainScene.mode == Mode::GuildRaid && bossHitEffect) bossHitEffect->Play();
    DamageResult(DamageBuffCheck(attacker, BigDamage, isCritical), isCritical);
}

/// What the buffs of both sides make of a damage. Only the guild raid has such buffs.
BigInteger UnitCtr::DamageBuffCheck(const UnitCtr& attacker, BigInteger BigDamage, int isCritical) const {
    if (mainScene.mode != Mode::GuildRaid) return BigDamage;
    const auto lower = [&](int percent) {
        BigDamage = Num::MultiplyRound(BigDamage, float(100 - percent) / 100);
    };
    const auto raise = [&](int percent) {
        BigDamage = Num::MultiplyRound(BigDamage, float(percent) * 0.01f + 1);
    };
    // Several of these multiply one another: two with a value of 2 make 4 times the damage. Of
    // each skin below, only the first in the list counts.
    for (const battle_buff& buff : attacker.battle_buff_list)
        if (buff.buff_id == BERSERK) BigDamage *= buff.value1;
    if (const battle_buff* dragon = BuffExistCheck(DRAGON_SKIN)) {
        // Both can apply to one hit: 1000 lowered by 50 percent is 500, then raised by 100 percent
        // is 1000 again.
        if (isCritical == CRITICAL_HIT) lower(dragon->value1);
        if (attacker.isAnimaRise) raise(dragon->value2);
    }
    if (const battle_buff* rough = BuffExistCheck(ROUGH_SKIN)) {
        if (isCritical == CRITICAL_HIT) lower(rough->value1);
        if (isCritical == FULL_BLOW) raise(rough->value2);
    }
    if (const battle_buff* slick = BuffExistCheck(SLICK_SKIN)) lower(slick->value1);
    return BigDamage;
}

void UnitCtr::DamageResult(BigInteger BigDamage, int isCritical) {
    // Even a damage of 0, as Damage sets it offline, takes 1 hit point.
    BigDamage = std::max<BigInteger>(BigDamage, 1);
    trnDmage->Show(BigDamage, isCritical);
    BigInteger& hp = battle_unit->hp;
    // A fallen fighter still shows the number, but can't die a second time.
    if (hp <= 0) return;
    hp -= BigDamage;
    SoundManager::Instance().PlaySFX(SoundManager::SFX_TAKE_DAMAGE);
    // Posted before Die, so the bar also gets the last hit. The hit points may be below 0 by then.
    PostHp(BigDamage);
    if (hp <= 0) return Die();

    const std::string& playing = skelAni->Playing();
    // Flinching must not cut off a strike or Level_Up: the strike's remaining events would be
    // lost, and without the end of Level_Up EndEvent wouldn't start the next Attack. Skeletons
    // without a Damage animation just don't flinch.
    if (!IsStrike(playing) && playing != "Level_Up" && skelAni->data.Find("Damage")) {
        skelAni->Play("Damage", false);
        skelAni->Queue("Idle", true);
    }
    Post(UNIT_DAMAGE, this);
}

void UnitCtr::PostHp(const BigInteger& damage) {
    const Model::battle_unit& unit = *battle_unit;
    if (mainScene.mode == Mode::GuildRaid)
        Post(GUILDRAIDBOSS_HP_UPDATE, this, {unit.hp, unit.maxhp, damage});
    else
        Post(MONSTER_HP_UPDATE, this, {unit.hp, unit.maxhp});
}

// The hero's hit points are reported only in expeditions and raids. In other modes nothing is
// posted.
void HeroCtr::PostHp(const BigInteger&) {
    const Model::battle_unit& unit = *battle_unit;
    if (mainScene.mode == Mode::Expedition) Post(ORVAN_HP_UPDATE, this, {unit.hp, unit.maxhp});
    if (mainScene.mode == Mode::GuildRaid) Post(GUILDRAID_ORVAN_HP_UPDATE, this, {unit.hp, unit.maxhp});
}

void UnitCtr::Die() {
    Post(UNIT_DEAD_EFFECT, this, {battle_unit});
    cDeadEffect = Start(DeadEffect());
}

/// In a raid, the fallen hero still strikes the finishing blow.
void HeroCtr::Die() {
    if (mainScene.mode == Mode::GuildRaid) return Post(GUILDRAID_BOSS_LASTATTACK, this);
    UnitCtr::Die();
}

Routine UnitCtr::DeadEffect() {
    // A fighter already playing Die isn't reported dead again.
    if (skelAni->Playing() == "Die") co_return;
    cSkillCoolTimeCheck.Stop();
    if (skelAni->data.Find("Die")) skelAni->Play("Die", false);
    deadEffect->Play();
    co_await Seconds(0.2);
    Post(UNIT_DEAD, this, {battle_unit});
    // Checked again after the wait and the event: a fighter whose hit points were filled meanwhile
    // must stay visible. The raid's boss isn't hidden either.
    if (battle_unit->hp <= 0 && battle_unit->playerType != GUILDRAID_BOSS) skelAni->SetAlpha(0);
    animariseEffect->StopSparks();
    if (mainScene.mode == Mode::GuildRaid && battle_unit->playerType == GUILDRAID_BOSS)
        Post(GUILDRAID_BATTLE_END, this);
}
