#include "growth/unit/UnitRules.h"

#include "core/Lookup.h"
#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "growth/Prices.h"

#include <algorithm>

UnitPrice EnhancePrice(const Model::r_unit& unit, const Model::p_unit* owned) {
    const int level = owned ? owned->enhance_lv : 1;
    const bool isLinked = owned && owned->link != 0;
    return {Grown(unit.cost, unit.cost_glowth, level - 1),
            isLinked ? Grown(unit.exceed_cost, unit.exceed_cost_glowth, level - unitLinkLevel) : 0};
}

bool CanPay(const Model::r_unit& unit, const UnitPrice& price) {
    return CanPay(unit.cost_num, price.cost) && CanPay(unit.exceed_num, price.exceed);
}

bool AwaitsLink(const Model::p_unit& owned) { return owned.link == 0 && owned.enhance_lv >= unitLinkLevel; }

bool HasNextLevel(const Model::p_unit& owned) {
    return owned.enhance_lv < highestUnitLevel && !AwaitsLink(owned);
}

std::shared_ptr<Model::r_unit> ChangeTarget(const Model::r_unit& unit) {
    const auto find = [&](int rarity, int grade) {
        return FindOneOrNone(Data().r_unit_list, [&](const Model::r_unit& each) {
            return each.unit_class == unit.unit_class && each.rare_type == rarity && each.grade == grade;
        });
    };
    const auto oneGradeUp = find(unit.rare_type, unit.grade + 1);
    return oneGradeUp ? oneGradeUp : find(unit.rare_type + 1, 1);
}

std::vector<State::OPTION> AffectedOptions(const Model::r_unit& unit) {
    std::vector<State::OPTION> options;
    const auto add = [&](State::OPTION option) {
        if (std::ranges::find(options, option) == options.end()) options.push_back(option);
    };
    std::ranges::for_each(unit.get_effect, add);
    std::ranges::for_each(unit.join_effect, add);
    return options;
}
