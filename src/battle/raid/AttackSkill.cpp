/*
 * Carries a boss's attacking skill from its trigger to its hits. OnSkill prepares the effects
 * once, claims the boss through the isSkill flag that all its attacking skills share, and then
 * awaits the derived class's WindUp and Strike. Strike calls back into the helpers here for hits,
 * debuffs and effects, and frees the flag with Release. Damage leaves as an event with the boss as
 * sender.
 */
#include "battle/raid/AttackSkill.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/Random.h"
#include "shell/MainSceneState.h"
#include "shell/services/EffectManager.h"
#include "shell/services/SoundManager.h"

Routine AttackSkill::OnSkill() {
    // The exchange lets this block run on the first call only. The positions have to be fetched
    // first, because SetSkillEffect may call CreateCloneEffect, which takes its number of copies
    // from them.
    if (!std::exchange(isEffectSettingEnd, true)) {
        hitEffectPos = targetUnitCtr->HitEffectPos();
        SetSkillEffect();
    }
    // A skill that finds another one running gives up at once instead of waiting for its turn.
    if (unitCtr->battle_unit->isSkill || IsFightOver()) co_return;
    unitCtr->battle_unit->isSkill = true;
    co_await WindUp();
    // Asked again because the hero may have begun the last attack, or the boss may have fallen,
    // during the wind-up.
    if (!IsFightOver()) co_await Strike();
}

bool AttackSkill::IsFightOver() const {
    return unitCtr->IsLastAttack() || mainScene.mode != Mode::GuildRaid || unitCtr->battle_unit->hp <= 0;
}

// ---- what it does to the hero

void AttackSkill::Hit(float power) {
    Post(UNIT_ATTACK_SKILL, unitCtr.Get(),
         {Num::MultiplyRound(unitCtr->battle_unit->attack, power), Model::NORMAL_HIT});
}

Routine AttackSkill::DealHits(int count, float secondsBetween) {
    for (int i = 0; i < count; ++i) {
        // Pauses lie between hits only, so 5 hits at 0.2 seconds take 0.8 seconds, not 1.
        if (i > 0) co_await Seconds(secondsBetween);
        // Dividing as float matters: 1 / count in integers would be 0 for two or more hits. A
        // power of 2 in 5 hits gives 0.4 each.
        Hit(Power() * (1 / float(count)));
    }
}

void AttackSkill::RollDebuff(std::optional<int> strength) {
    const Model::r_guild_raid_skill& row = *r_guild_raid_skill;
    if (row.buff_1_rate <= float(Random(1, 100))) return;
    // The table is searched only when the caller gave no strength of its own.
    if (!strength) strength = FindOne(Data().r_buff_list, &Model::r_buff::buff_id, row.buff_1)->value1;
    targetUnitCtr->AddBuff(
        {.buff_id = State::BUFF(row.buff_1), .duration = float(row.buff_1_time), .value1 = *strength});
}

// ---- what is seen and heard

void AttackSkill::PlaySound(int id) { SoundManager::Instance().PlaySFX(id); }

void AttackSkill::Animate(std::string_view once, std::string_view then, float speed) {
    if (unitCtr->battle_unit->hp <= 0) return; // the boss's fall goes on
    unitCtr->skelAni->Play(once, false).speed = speed;
    if (!then.empty()) unitCtr->skelAni->Queue(then, true);
}

void AttackSkill::ShowAtBone(Object& effect, const std::string& bone, float seconds, Vec2 offset) {
    EffectManager::Ins().Tracking(effect, *unitCtr->skelAni, bone, seconds, false, offset, true);
    effect.SetActive(true);
}

void AttackSkill::CreateCloneEffect(Object& effect, int multiply) {
    effectList = MakeCopies(effect, multiply * int(hitEffectPos.size()));
}

void AttackSkill::ShowHitEffects(int set, Vec2 offset) {
    for (size_t i = 0; i < hitEffectPos.size(); ++i) {
        // Sets lie one after the other in effectList. With three positions, set 1 uses the indices
        // 3 to 5, so `set` has to stay below the `multiply` given to CreateCloneEffect.
        Object& effect = *effectList[set * hitEffectPos.size() + i];
        effect.SetWorldPosition(hitEffectPos[i]->WorldPosition() + offset);
        effect.SetActive(true);
    }
}

AttackSkill::Effects AttackSkill::MakeCopies(Object& effect, int count) {
    // The original counts as the first, so a count of 3 makes two copies, and a count of 1 or less
    // makes none.
    Effects all{&effect};
    while (std::ssize(all) < count) {
        all.push_back(effect.CopyTo(*effect.Parent()));
        all.back()->SetScale(effect.Scale());
    }
    Hide(all);
    return all;
}

void AttackSkill::Hide(const Effects& effects) {
    for (const WeakRef<Object>& effect : effects) effect->SetActive(false);
}

void AttackSkill::StopParticles(const Object& effect) {
    for (Particles* particles : effect.GetInChildren<Particles>()) particles->Stop();
}
