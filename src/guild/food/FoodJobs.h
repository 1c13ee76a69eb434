#pragma once

#include "core/model/Model.h"
#include "shell/widgets/Countdown.h"

/// The jobs of food gathering, as the player's two tabs list them.
namespace FoodJobs {

struct Listed {
    int position; // which chooses the colour of its card
    std::shared_ptr<Model::p_guild_product> job;
};

/// Offered to the player or started, until their reward is taken.
std::vector<Listed> Own();
/// Of other members: those that are running without a supporter, and those that the player supports.
std::vector<Listed> ToSupport();

inline bool IsStarted(const Model::p_guild_product& job) { return job.product_state != 0; }
inline DateTime End(const Model::p_guild_product& job) {
    return job.product_start_time.AddMinutes(job.product_time);
}

/// Counts as a clock's face does, without whole days. `over` runs at once when no time is left.
void CountDown(Countdown& countdown, DateTime end, Call<> over);

} // namespace FoodJobs
