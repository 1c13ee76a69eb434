#pragma once

#include "core/model/Model.h"
#include "shell/widgets/Countdown.h"

/// The jobs of food gathering, as the player's two tabs list them.
namespace FoodJobs {

struct ListedJob {
    int position; // decides the colour of its card
    std::shared_ptr<Model::p_guild_product> job;
};

/// The player's own jobs, offered or started, until their reward is taken.
std::vector<ListedJob> Own();
/// Other members' jobs: those that run without a supporter, and those that the player supports.
std::vector<ListedJob> ToSupport();

inline bool IsStarted(const Model::p_guild_product& job) { return job.product_state != 0; }
inline DateTime End(const Model::p_guild_product& job) {
    return job.product_start_time.AddMinutes(job.product_time);
}

/// Counts down in hours, minutes and seconds, leaving out whole days. `over` runs at once when
/// no time is left.
void CountDown(Countdown& countdown, DateTime end, Callback<> over);

} // namespace FoodJobs
