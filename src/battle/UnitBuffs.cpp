// What fighters carry for a while: buffs and debuffs of the guild raid, and the hero's extra strike and anima
// rise.

#include "battle/HeroCtr.h"
#include "battle/OptionRules.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"

#include <algorithm>

using enum State::BUFF;

using Model::battle_buff;

// ---- buffs

static bool ChangesStats(State::BUFF buff) { return buff == PARALYSIS || buff == FEVER; }

const battle_buff* UnitCtr::BuffExistCheck(State::BUFF buff_id) const {
    const auto found = std::ranges::find(battle_buff_list, buff_id, &battle_buff::buff_id);
    return found == battle_buff_list.end() ? nullptr : &*found;
}

void UnitCtr::AddBuff(battle_buff buff) {
    if (buff.overlap == 0 && BuffExistCheck(buff.buff_id)) return;
    const float shorter = PercentOf(State::OPTION::GUILDRAID_DEBUFF_TIME_REDUCE);
    buff.duration *= 1 - shorter * 0.01f;
    buff.goEffect = statusEffects[buff.buff_id];
    if (buff.goEffect) buff.goEffect->SetActive(true);
    battle_buff_list.push_back(buff);
    if (ChangesStats(buff.buff_id)) BasicStatCal();
    if (buff.unlimit == 0) cBuffCheckList.push_back(Start(Expire(buff.buff_id, buff.duration)));
}

/// Buffs of one kind last equally long, so the oldest of them ends first.
Routine UnitCtr::Expire(State::BUFF buff_id, float seconds) {
    co_await Seconds(seconds);
    const auto ended = std::ranges::find(battle_buff_list, buff_id, &battle_buff::buff_id);
    if (ended == battle_buff_list.end()) co_return;
    const WeakRef<Object> effect = ended->goEffect;
    battle_buff_list.erase(ended);
    if (effect && !BuffExistCheck(buff_id)) effect->SetActive(false);
    if (ChangesStats(buff_id)) BasicStatCal();
}

void UnitCtr::EndBuffs() {
    for (const battle_buff& buff : battle_buff_list)
        if (buff.goEffect) buff.goEffect->SetActive(false);
    battle_buff_list.clear();
    for (RoutineHandle& expiry : cBuffCheckList) expiry.Stop();
    cBuffCheckList.clear();
    cBuffCheck.Stop();
    cStunCheck.Stop();
}

void UnitCtr::BuffCheck() {
    cBuffCheck.Stop();
    cBuffCheck = Start(EffectBuff());
}

/// Poison hurts once a second for each buff that its carrier has, whichever buffs these are. Only the very
/// first buff that is counted does no harm.
Routine UnitCtr::EffectBuff() {
    for (bool isArmed = false;;) {
        co_await Seconds(1);
        const size_t count = battle_buff_list.size(); // the damage may change the list
        for (size_t i = 0; i < count; ++i) {
            const battle_buff* poison = BuffExistCheck(POISION);
            if (isArmed && poison)
                DamageResult(Num::MultiplyRound(battle_unit->maxhp, float(poison->value1) * 0.01f),
                             Model::POISON_TICK);
            isArmed = true;
        }
    }
}

Routine UnitCtr::StunCheck() {
    while (BuffExistCheck(STUN)) co_await Seconds(0.01);
    Attack();
}

// ---- the extra strike

/// Starts the pause before the next extra strike, if the player has the equipment that gives it. The pause
/// also runs while a mode hides the hero.
void HeroCtr::OrvanDps() {
    constexpr int dpsEquipment = 752101;
    const auto isDpsEquipment = [](const auto& each) { return each.equip_id == dpsEquipment; };
    if (isORVAN_DPS || orvanDpsRest.Running() || !FindOneOrNone(Data().p_equip_list, isDpsEquipment)) return;
    const float seconds = float(FindOne(Data().r_equip_list, isDpsEquipment)->cool_time[0]);
    orvanDpsRest = CallAfter(*this, seconds, {this, [this] { Post(ORVAN_DPS_ABLE, this); }});
}

// ---- anima rise

void UnitCtr::StartAnimaRise() {
    isAnimaRiseReady = false;
    skelAni->Play("Level_Up", false).mix = 0.2f; // when it ends, EndEvent begins the strike
    skelAni->Queue("Idle", true).mix = 0.2f;
    SetPartnersIdle();
    isAnimaRise = true;
    Post(ANIMARISE_USE, this);
    animariseEffect->Begin(Partners());
}

void UnitCtr::CancelAnimaRise() {
    isAnimaRise = false;
    animariseEffect->HideAtOnce();
}
