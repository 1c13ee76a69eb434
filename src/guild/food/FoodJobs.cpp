#include "guild/food/FoodJobs.h"

#include "guild/GuildRules.h"
#include "shell/SceneManager.h"

namespace FoodJobs {

std::vector<ListedJob> Own() {
    std::vector<ListedJob> jobs;
    for (const auto& job : Data().p_guild_product_list) {
        const bool isOpen = (job->product_state == 0 || job->product_state == 1) && !job->get_reward;
        if (isOpen && job->player_uid == Data().p_account->player_uid)
            jobs.push_back({int(jobs.size()), job});
    }
    return jobs;
}

std::vector<ListedJob> ToSupport() {
    const int me = Data().p_account->player_uid;
    std::vector<ListedJob> jobs;
    int candidates = 0;
    for (const auto& job : Data().p_guild_product_list) {
        const int supporter = job->support_player_uid;
        if (job->player_uid == me || job->product_state != 1) continue;
        if ((supporter != 0 && supporter != me) || job->supprot_get_reward) continue;
        const int position = candidates++;
        if (!Guilds::FindMember(job->player_uid)) continue;
        if (supporter == me || End(*job) > ServerNow()) jobs.push_back({position, job});
    }
    return jobs;
}

void CountDown(Countdown& countdown, DateTime end, Callback<> over) {
    countdown.Stop();
    if (end <= ServerNow()) return over();
    countdown.Run(end, over, [](TimeSpan left) {
        return SceneManager::GetTimeString(left.Hours(), left.Minutes(), left.Seconds());
    });
}

} // namespace FoodJobs
