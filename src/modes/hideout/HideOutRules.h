#pragma once

#include "core/model/Model.h"

// The builders' jobs, their prices and durations, and how they are put into words.

using BuildJob = std::shared_ptr<Model::p_build_effect>;

// Each of these three returns none if there is no such record.
BuildJob FindJob(int builder_id, Model::JobState state);
std::shared_ptr<Model::p_builder> OwnedBuilder(int builder_id);
std::shared_ptr<Model::r_builder_effect> BuilderLevelRow(int level);
std::shared_ptr<Model::r_build> BuildRow(const Model::p_build_effect& job);

/// A price in one item.
struct Price {
    int item = 0;
    int count = 0;

    bool CanPay() const { return BalanceAfter() >= 0; }
    /// The balance after the payment, which the server is told.
    BigInteger BalanceAfter() const;
};

/// The material and the seconds that a job takes, after the reductions by the builder's level and the
/// player's stats.
Price BuildMaterial(const Model::r_build& build, const Model::r_builder_effect& level);
int BuildSeconds(const Model::r_build& build, const Model::r_builder_effect& level);
/// The price of raising a builder to this level.
Price BuilderLevelPrice(const Model::r_builder_effect& level);

struct HideOutStep {
    int index = 0;
    int built = 0;
    int needed = 0; // for the next step; 0: this is the last

    std::string Picture() const { return "myroom" + std::to_string(index); }
};
HideOutStep CurrentHideOutStep();

// ---- texts
std::string BuilderTitle(int builder_id, int level);
std::string BuildingText(int build_id, int step);
std::string EffectName(int effect_id);
/// An effect's value with its unit.
std::string EffectValue(int effect_id, int value);
/// The sum of a builder's own reduction and the player's stat of the same kind, without a unit.
std::string ReductionValue(int effect_id, float own);

/// The id of the unit that the builder looks like; 0 for an unknown builder.
int BuilderUnit(int builder_id);
