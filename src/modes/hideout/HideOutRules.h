#pragma once

#include "core/model/Model.h"

// The builders' jobs, their prices and durations, and how they are put into words.

inline constexpr int hideOutLevel = 150; // of the player

using BuildJob = std::shared_ptr<Model::p_build_effect>;

// These three give none where there is none.
BuildJob FindJob(int builder_id, Model::JobState state);
std::shared_ptr<Model::p_builder> OwnedBuilder(int builder_id);
std::shared_ptr<Model::r_builder_effect> BuilderLevelRow(int level);
std::shared_ptr<Model::r_build> BuildRow(const Model::p_build_effect& job);

/// A price in one item.
struct Payment {
    int item = 0;
    int count = 0;

    bool CanPay() const { return BalanceAfter() >= 0; }
    /// What the server is told.
    BigInteger BalanceAfter() const;
};

/// What a job takes after the reductions of the builder and of the player's stats.
Payment BuildMaterial(const Model::r_build& build, const Model::r_builder_effect& level);
int BuildSeconds(const Model::r_build& build, const Model::r_builder_effect& level);
/// Of the raise to this level.
Payment BuilderLevelPrice(const Model::r_builder_effect& level);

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
/// With its unit.
std::string EffectValue(int effect_id, int value);
/// A builder's own reduction together with the player's total of the same stat, without a unit.
std::string ReductionValue(int effect_id, float own);

/// The unit that lends the builder its looks; 0 for an unknown builder.
int BuilderUnit(int builder_id);
