#include "growth/unit/UnitOptions.h"

#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/Num.h"
#include "engine/Log.h"
#include "growth/Prices.h"

using State::OPTION;

namespace {

/// One effect of a unit: its value at level 1 and how it grows.
struct Effect {
    OPTION option;
    float value;
    float growth;
    bool isFactor; // the growth multiplies the value instead of adding to it
};

void Add(Model::List<Model::p_option>& list, const Effect& effect, int steps) {
    const auto option = FindOneOrNone(Data().r_option_list, &Model::r_option::option_id, effect.option);
    if (!option) return LogError("a unit raises a stat that there isn't: " + std::to_string(effect.option));

    steps = std::max(steps, 0);
    BigInteger value = Num::OptionValueConversionBigInt_Multiply(effect.value);
    if (effect.isFactor)
        value = Grown(value, effect.growth, steps);
    else
        value += Num::OptionValueConversionBigInt_Multiply(effect.growth) * steps;
    list.push_back(
        std::make_shared<Model::p_option>(effect.option, value, option->option_value, option->option_battle));
}

/// How many times an effect of an owned unit has grown by this level.
int GetSteps(OPTION option, bool isExceed, int level) {
    if (isExceed) return level - unitLinkLevel;
    const bool isCapped = option != OPTION::ATTACK_UP && option != OPTION::HP_UP;
    return (isCapped ? std::min(level, unitLinkLevel) : level) - 1;
}

} // namespace

Model::List<Model::p_option> GetOption(const Model::r_unit& r_unit, const Model::p_unit& p_unit) {
    Model::List<Model::p_option> list;
    for (size_t i = 0; i < r_unit.get_effect.size(); ++i) {
        const OPTION option = r_unit.get_effect[i];
        const bool isExceed = r_unit.get_effect_exceed[i] == 1;
        if (option == OPTION::NONE || (isExceed && p_unit.link == 0)) continue;
        Add(list,
            {option, r_unit.get_effect_value[i], r_unit.get_effect_glowth[i],
             r_unit.get_effect_glowth_type[i] == 1},
            GetSteps(option, isExceed, p_unit.enhance_lv));
    }
    return list;
}

Model::List<Model::p_option> JoinOption(const Model::r_unit& r_unit, const Model::p_unit& p_unit) {
    Model::List<Model::p_option> list;
    for (size_t i = 0; i < r_unit.join_effect.size(); ++i) {
        if (r_unit.join_effect[i] == OPTION::NONE) continue;
        Add(list,
            {r_unit.join_effect[i], r_unit.join_effect_value[i], r_unit.join_effect_glowth[i],
             r_unit.join_effect_glowth_type[i] == 1},
            p_unit.enhance_lv - 1);
    }
    return list;
}

void UnitOptionCal() {
    DataManager& data = Data();
    Model::List<Model::p_option> all;
    const auto append = [&all](const Model::List<Model::p_option>& list) {
        all.insert(all.end(), list.begin(), list.end());
    };
    for (const auto& r_unit : data.r_unit_list) {
        const auto p_unit = data.p_unit_list.Find(r_unit->unit_id);
        if (!p_unit) continue;
        append(GetOption(*r_unit, *p_unit));
        if (p_unit->is_join == Model::UnitJoined) append(JoinOption(*r_unit, *p_unit));
    }
    data.p_unit_option_list = std::move(all);
}
