/*
 * Works out the levels, values, prices and limits of equipment and remodelings from the reference
 * tables and the player's records. An EquipEffect only pairs a piece with a slot, and Level looks
 * up the player's record at each call. The two OptionCal functions rebuild a whole list of stat
 * contributions, so each list is only as fresh as the last call.
 */
#include "gear/equip/EquipRules.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/OptionSums.h"
#include "core/state/OptionText.h"
#include "growth/Prices.h"

#include <algorithm>
#include <optional>

std::shared_ptr<Model::p_equip> OwnedEquip(int equip_id) {
    return FindOneOrNone(Data().p_equip_list, &Model::p_equip::equip_id, equip_id);
}

std::shared_ptr<Model::r_equip> FirstEquip() {
    const auto& all = Data().r_equip_list;
    // std::ranges::min needs at least one element, so an empty list is dealt with first.
    return all.empty() ? nullptr : std::ranges::min(all, {}, &Model::r_equip::equip_id);
}

std::string EquipRarityName(int rare) {
    constexpr const char* names[] = {"SR", "SSR", "UR", "UUR", "S", "SS", "SSS"};
    return rare >= equipFirstRarity && rare <= equipLastRarity ? names[rare - equipFirstRarity] : "";
}

// ---- limit breaks

/// The limit break from a rarity to the next one; none if there isn't any.
static std::shared_ptr<Model::r_equip_limitbreak> LimitBreakFrom(int equip_id, int rare) {
    return FindOneOrNone(Data().r_equip_limitbreak_list, [=](const Model::r_equip_limitbreak& each) {
        // upgrade_level counts from 1 at the first rarity: the step from rarity 3 has level 1, the
        // one from rarity 8 has level 6.
        return each.equip_id == equip_id && each.upgrade_level == rare - equipFirstRarity + 1;
    });
}

std::shared_ptr<Model::r_equip_limitbreak> NextLimitBreakOf(const Model::p_equip& own) {
    return LimitBreakFrom(own.equip_id, own.rare);
}

// ---- effects

/// The value of an effect that rises in steps, which have a table of their own. None for other effects.
static std::optional<BigInteger> SteppedValue(State::OPTION option, int level) {
    // A step above the level adds 0 but still fills the optional, so none means that the effect
    // has no steps at all. With 5 at level 1 and 10 at level 3, level 2 gives 5 and level 3 gives
    // 15.
    std::optional<BigInteger> sum;
    for (const auto& step : Data().r_equip_skill_list)
        if (step->effect_id == option)
            sum = sum.value_or(0) + (step->equip_level <= level ? step->add_value : 0);
    return sum;
}

static float LinearValue(const EquipEffect& effect, int level) {
    // Growth counts from level 0: a base of 2 with a growth of 0.5 gives 2.5 at level 1.
    return effect.equip->equip_effect_value[effect.slot] +
           effect.equip->equip_effect_glowth[effect.slot] * float(level);
}

static std::string NumberText(State::OPTION option, float value) {
    return Common::isOptionFloatMark(option) ? Num::Fixed(value, 2) : BigInteger::Truncate(value).Text();
}

int EquipEffect::Level() const {
    const auto own = OwnedEquip(equip->equip_id);
    // The slot must hold the same effect in the player's record as in the reference record;
    // otherwise the level is 0, as without the equipment.
    return own && own->equip_effect[slot] == Option() ? own->equip_effect_level[slot] : 0;
}

BigInteger EquipEffect::Value(int level) const {
    if (const auto stepped = SteppedValue(Option(), level))
        return Num::OptionValueConversionBigInt_Multiply(*stepped);
    return Num::OptionValueConversionBigInt_Multiply(LinearValue(*this, level));
}

std::string EquipEffect::ValueText(int level) const {
    if (const auto stepped = SteppedValue(Option(), level)) return Num::MarkNum(*stepped);
    const float value = LinearValue(*this, level);
    if (value >= abbreviatedFrom && Common::isOptionFloatMark(Option()))
        return Num::MarkNum(BigInteger::Truncate(value));
    return NumberText(Option(), value);
}

std::string EquipEffect::PreviewText() const { return NumberText(Option(), LinearValue(*this, 1)); }

float EquipEffect::CoolTime(int level) const {
    // The growth shortens the time: 30 with a growth of 0.5 is 25 at level 10.
    return float(equip->cool_time[slot]) - equip->cool_time_glowth[slot] * float(level);
}

BigInteger EquipEffect::Price(int level) const {
    return Grown(equip->cost[slot], equip->cost_glowth[slot], level - 1);
}

EquipEffect::Limit EquipEffect::LimitOf(const Model::p_equip& own) const {
    const int level = Level();
    auto limitBreak = NextLimitBreakOf(own);
    // The slot's own maximum counts only once no limit break is left. While there is one, its
    // required level is the limit.
    if (!limitBreak && level >= equip->equip_effect_max_level[slot]) return AtMaximum;
    if (!limitBreak) limitBreak = LimitBreakFrom(own.equip_id, equipLastRarity - 1);
    // Reaching the required level is enough to block: with a step that asks for level 20, level 19
    // can still be raised and level 20 can't. At the last rarity nothing blocks here.
    const bool isBlocked =
        limitBreak && level >= limitBreak->limitbreak_effect_level && own.rare < equipLastRarity;
    return isBlocked ? UntilLimitBreak : NoLimit;
}

void EquipSkillOptionCal() {
    Model::List<Model::p_option> all;
    for (const auto& equip : Data().r_equip_list) {
        const auto own = OwnedEquip(equip->equip_id);
        for (int slot = 0; own && slot < equipEffectCount; ++slot) {
            const EquipEffect effect{equip, slot};
            // Level makes the same comparison and would give 0 for a differing effect, but a
            // linear effect is worth its base at level 0. Without this test that base would be
            // added.
            if (own->equip_effect[slot] == effect.Option())
                all.push_back(Common::Contribution(effect.Option(), effect.Value(effect.Level())));
        }
    }
    Data().p_equip_skill_option_list = std::move(all);
}

// ---- remodelings

int RemodelingLevelOf(const Model::r_equip_remodeling& remodeling) {
    const auto own =
        FindOneOrNone(Data().p_equip_remodeling_list, &Model::p_equip_remodeling::equip_remodeling_id,
                      remodeling.equip_remodeling_id);
    return own ? own->equip_remodeling_level : 0;
}

int RemodelingValue(const Model::r_equip_remodeling& remodeling, int level) {
    // Level 1 gives the bare value, unlike in LinearValue: 10 with a growth of 5 is 20 at level 3.
    return remodeling.equip_remodeling_effect_value + remodeling.equip_remodeling_effect_glowth * (level - 1);
}

BigInteger RemodelingPrice(const Model::r_equip_remodeling& remodeling, int level) {
    BigInteger price = remodeling.cost;
    // Rounds down at each step, not once at the end: 5 growing by 1.5 is 7 at level 2 and 10 at
    // level 3, where a single rounding would give 11.
    for (int i = 1; i < level; ++i) price = Num::MultiplyFloor(price, remodeling.cost_glowth);
    return price;
}

void RemodelingOptionCal() {
    Model::List<Model::p_option> all;
    for (const auto& remodeling : Data().r_equip_remodeling_list) {
        const int level = RemodelingLevelOf(*remodeling);
        // A remodeling that isn't bought must be left out, as RemodelingValue would give level 0
        // the value less one growth.
        if (level == 0) continue;
        all.push_back(Common::Contribution(
            remodeling->equip_remodeling_effect,
            Num::OptionValueConversionBigInt_Multiply(RemodelingValue(*remodeling, level))));
    }
    Data().p_equip_remodeling_option_list = std::move(all);
}
