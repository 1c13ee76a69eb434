/*
 * Finds the builders' jobs and levels in the player's records and the reference tables, and
 * derives from them what a job costs, how long it takes, what a builder level costs and how far
 * the hideout has grown. Nothing is cached: prices and durations follow the stats of the moment,
 * so a value shown earlier can differ from one computed again.
 */
#include "modes/hideout/HideOutRules.h"

#include "battle/OptionRules.h"
#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "core/state/OptionText.h"

#include <algorithm>

using State::OPTION;

BuildJob FindJob(int builder_id, Model::JobState state) {
    return FindOneOrNone(Data().p_build_effect_list, [=](const auto& job) {
        return job.builder_id == builder_id && job.complete == state;
    });
}

std::shared_ptr<Model::p_builder> OwnedBuilder(int builder_id) {
    return FindOneOrNone(Data().p_builder_list, &Model::p_builder::builder_id, builder_id);
}

std::shared_ptr<Model::r_builder_effect> BuilderLevelRow(int level) {
    return FindOneOrNone(Data().r_builder_effect_list, &Model::r_builder_effect::builder_lv, level);
}

std::shared_ptr<Model::r_build> BuildRow(const Model::p_build_effect& job) {
    return FindOne(Data().r_build_list, [&](const auto& row) {
        return row.build_id == job.build_id && row.build_lv == job.step_id;
    });
}

// Goes below zero when the player has too little, which is how CanPay tells.
BigInteger Price::BalanceAfter() const { return Data().GetMarkItemAmount(item) - count; }

/// The order of the operations matters, since the result is truncated.
static int ReducedByPercent(int amount, float percent) {
    // For 1000 and 15 percent this is 1 * 850 = 850. More than 100 percent gives a negative
    // product, which max turns into 0.
    const float thousandth = float(amount) * 0.001f;
    return std::max(int(thousandth * ((100 - percent) * 10)), 0);
}

Price BuildMaterial(const Model::r_build& build, const Model::r_builder_effect& level) {
    // The two reductions are added, not applied in turn: 10 and 5 percent off 1000 leave 850, not
    // 855.
    const float percent = level.effect_1_value + PercentOf(OPTION::SHELTER_BUILDING_MATERIAL_COST_DOWN);
    return {build.cost, ReducedByPercent(build.cost_count, percent)};
}

int BuildSeconds(const Model::r_build& build, const Model::r_builder_effect& level) {
    // build_time is in minutes. It is turned into seconds before the reduction, so that truncation
    // costs less than a second.
    return ReducedByPercent(build.build_time * 60,
                            level.effect_2_value + PercentOf(OPTION::SHELTER_BUILDING_TIME_DOWN));
}

Price BuilderLevelPrice(const Model::r_builder_effect& level) {
    const Num::Percent discount(Common::OptionValueSum(OPTION::BUILDER_COST_REDUCE));
    return {level.enhance_cost, int(Num::ReduceValue(level.enhance_cost_count, discount))};
}

HideOutStep CurrentHideOutStep() {
    constexpr int lastStep = 8;
    int built = 0;
    for (const auto& total : Data().p_build_effect_value_list) built += total->build_count;
    const auto& steps = Data().r_hideout_step_list;
    // Takes the first row that needs more than is built, so the rows must ascend by build_count.
    // If they need 5 and 12 and 5 are built, the result is index 1 with 12 needed.
    for (int i = 0; i < int(steps.size()); ++i)
        if (steps[i]->build_count > built) return {i, built, steps[i]->build_count};
    return {lastStep, built, 0};
}

// ---- texts

std::string BuilderTitle(int builder_id, int level) {
    const auto builder = FindOne(Data().r_builder_list, &Model::r_builder::builder_id, builder_id);
    return "Lv." + std::to_string(level) + " " + Message::GetMessage(builder->builder_name_tk);
}

std::string BuildingText(int build_id, int step) {
    return Message::GetMessage("build_id_" + std::to_string(build_id), {std::to_string(step)});
}

std::string EffectName(int effect_id) {
    return Message::GetMessage(OptionRow(OPTION(effect_id)).option_text_tk);
}

std::string EffectValue(int effect_id, int value) {
    return std::to_string(value) + OptionSuffix(OPTION(effect_id));
}

std::string ReductionValue(int effect_id, float own) { return Num::Text(own + PercentOf(OPTION(effect_id))); }

int BuilderUnit(int builder_id) {
    constexpr std::pair<int, int> units[] = {{541001, 111001}, {541002, 121001}, {541003, 121002}};
    for (const auto& [builder, unit] : units)
        if (builder == builder_id) return unit;
    return 0;
}
