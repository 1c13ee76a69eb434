/*
 * Turns the reference rows and the player's records into the values, prices, conditions and texts
 * that the artifact screens show. Most functions start from an owned record and find its step by
 * artifact_id and artifact_upgrade. Values and prices walk through the artifact's steps in rising
 * order, since one artifact's levels can fall under different steps. Nothing is cached except the
 * option list, which ArtifactOptionCal has to refill after a change.
 */
#include "gear/artifact/ArtifactRules.h"

#include "core/Lookup.h"
#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "core/state/ItemRules.h"
#include "core/state/Num.h"
#include "core/state/OptionSums.h"
#include "core/state/OptionText.h"

#include <algorithm>

using ArtifactSteps = Model::List<Model::r_artifact>;

/// The steps of an artifact, the lowest first.
static ArtifactSteps StepsOf(int artifact_id) {
    ArtifactSteps steps;
    for (const auto& step : Data().r_artifact_list)
        if (step->artifact_id == artifact_id) steps.push_back(step);
    // Both users need this order: StepReaching takes the first match as the lowest step, and
    // ArtifactValue stops at the first step not yet reached.
    std::ranges::stable_sort(steps, {}, [](const auto& step) { return step->upgrade; });
    return steps;
}

/// The lowest step in which a level can be reached, or none.
static std::shared_ptr<Model::r_artifact> StepReaching(const ArtifactSteps& steps, int level) {
    // With highest levels of 50 and 100, level 50 belongs to the first step, 51 to the second, and
    // 101 to none.
    return FindFirst(steps, [=](const Model::r_artifact& step) { return step.glowth_max_level >= level; });
}

std::vector<int> ArtifactIds() {
    std::vector<int> ids;
    for (const auto& step : Data().r_artifact_list)
        if (std::ranges::find(ids, step->artifact_id) == ids.end()) ids.push_back(step->artifact_id);
    return ids;
}

std::shared_ptr<Model::r_artifact> ArtifactStep(int artifact_id, int upgrade) {
    return FindFirst(Data().r_artifact_list, [=](const Model::r_artifact& step) {
        return step.artifact_id == artifact_id && step.upgrade == upgrade;
    });
}

const Model::r_artifact& OwnedStep(const Model::p_artifact& own) {
    const auto step = ArtifactStep(own.artifact_id, own.artifact_upgrade);
    // An owned artifact without a row is an error in the data, so callers get a reference and
    // needn't check for null.
    if (!step) throw std::runtime_error("artifact " + std::to_string(own.artifact_id) + " has no such step");
    // The row outlives the local pointer, as the reference list holds it too.
    return *step;
}

std::shared_ptr<Model::r_artifact> NextStep(const Model::p_artifact& own) {
    // Relies on the steps being numbered without gaps: a missing number reads as the last step.
    return ArtifactStep(own.artifact_id, own.artifact_upgrade + 1);
}

int ArtifactCopies(int artifact_id) {
    const auto own = Data().p_artifact_list.Find(artifact_id);
    return own ? own->amount : 0;
}

const Model::r_option& ArtifactOption(const Model::p_artifact& own) {
    return OptionRow(State::OPTION(OwnedStep(own).hold_effect));
}

// ---- the player's stats

BigInteger ArtifactValue(const Model::p_artifact& own) {
    BigInteger value;
    int counted = 0; // levels
    for (const auto& step : StepsOf(own.artifact_id)) {
        if (step->upgrade > own.artifact_upgrade) break;
        const int levels = std::max(std::min(own.artifact_level, step->glowth_max_level) - counted, 0);
        value += Num::OptionValueConversionBigInt_Multiply(step->upgrade_effect_value) +
                 Num::OptionValueConversionBigInt_Multiply(step->hold_effect_glowth) * levels;
        counted += levels;
    }
    return value;
}

void ArtifactOptionCal() {
    // Built aside and moved in at the end, so that the old list stays whole if OwnedStep throws.
    Model::List<Model::p_option> all;
    for (const auto& [id, own] : Data().p_artifact_list)
        all.push_back(Common::Contribution(State::OPTION(OwnedStep(*own).hold_effect), ArtifactValue(*own)));
    Data().p_artifact_option_list = std::move(all);
}

// ---- level-up

int ArtifactLevelsLeft(const Model::p_artifact& own) {
    // Counts to the highest level of the owned step, so it can be 0 while a next step still
    // exists.
    return OwnedStep(own).glowth_max_level - own.artifact_level;
}

/// What each of the next `count` levels costs.
static std::vector<BigInteger> NextPrices(const Model::p_artifact& own, LevelUpType type, int count) {
    const ArtifactSteps steps = StepsOf(own.artifact_id);
    std::vector<BigInteger> prices;
    BigInteger elixir = OwnedStep(own).cost_1;
    // Starts from level 1 because the elixir price isn't stored: it grows level by level, by a
    // factor that can change with the step. With cost_1 at 100 and a factor of 2, an artifact at
    // level 1 pays 400 for level 2 and 800 for level 3; the 200 of level 1 is worked out but not
    // returned.
    for (int level = 1; level <= own.artifact_level + count; ++level) {
        // Never none as long as `count` stays within the levels left, which ArtifactOffer sees to.
        const auto step = StepReaching(steps, level);
        elixir = Num::MultiplyRound(elixir, step->cost_1_glowth);
        if (level > own.artifact_level) prices.push_back(type == WithElixir ? elixir : step->cost_2);
    }
    return prices;
}

LevelOffer ArtifactOffer(const Model::p_artifact& own, LevelUpType type, int batch,
                         const BigInteger& balance) {
    const std::vector<BigInteger> prices = NextPrices(own, type, std::min(batch, ArtifactLevelsLeft(own)));
    LevelOffer offer{0, 0};
    for (const BigInteger& price : prices) {
        if (offer.price + price > balance) continue;
        offer.price += price;
        ++offer.levels;
    }
    // Prices of 10, 20 and 40 with a balance of 35 give 2 levels for 30. A balance of 5 still
    // gives 1 level for 10, so that the button can name a price; whether it can be paid is checked
    // elsewhere. at(0) throws if no level is left.
    return offer.levels > 0 ? offer : LevelOffer{1, prices.at(0)};
}

float ArtifactGain(const Model::p_artifact& own, int levels) {
    const ArtifactSteps steps = StepsOf(own.artifact_id);
    const auto from = StepReaching(steps, own.artifact_level);
    const auto to = StepReaching(steps, own.artifact_level + levels);
    // Levels past the first step's highest count at the later step's rate. From level 48 with a
    // highest of 50, 5 levels are 2 at the old rate and 3 at the new. Right after an advance at
    // level 50 all of them are at the new one.
    const int over = std::max(own.artifact_level + levels - from->glowth_max_level, 0);
    return from->hold_effect_glowth * float(levels - over) + (to ? to->hold_effect_glowth * float(over) : 0);
}

// ---- advance

AdvanceConditions AdvanceConditionsOf(const Model::p_artifact& own) {
    const auto next = NextStep(own);
    if (!next) return {};
    // Each condition is judged apart, so that a caller can tell which one fails.
    return {.copies = own.amount >= next->cost_artifact,
            .highElixir = CanPay(Item::HighElixir, next->upgrade_cost),
            .level = Data().p_account->player_level >= next->user_level};
}

// ---- texts

std::string ArtifactValueText(const Model::r_option& option, const BigInteger& value) {
    const float number = Num::OptionValueConversionFloat(value);
    return WithUnit(option, Num::OptionValueConversionBigInt(value),
                    Common::isOptionFloatMark(option.option_id) ? Num::Fixed(number, 3) : Num::Text(number));
}

std::string ArtifactGainText(const Model::r_option& option, float gain) {
    const BigInteger whole = BigInteger::Truncate(gain);
    // A gain of 0.25 has a whole part of 0, so it gets decimals whatever the stat.
    const bool hasDecimals = whole == 0 || Common::isOptionFloatMark(option.option_id);
    return WithUnit(option, whole, hasDecimals ? Num::Fixed(gain, 3) : Num::Text(gain));
}

std::string AdvanceBonusText(const Model::r_option& option, float bonus) {
    const BigInteger whole = BigInteger::Truncate(bonus);
    return WithUnit(option, whole,
                    Common::isOptionFloatMark(option.option_id) ? Num::Fixed(bonus, 2) : whole.Text());
}

std::string ArtifactCopiesText(const Model::p_artifact& own) {
    const auto next = NextStep(own);
    return next ? std::to_string(own.amount) + "/" + std::to_string(next->cost_artifact) : "Max";
}
