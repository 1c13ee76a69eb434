#include "server/Calls.h"
#include "server/Values.h"

// The hero's strength, and the stories along the way.
namespace Server {

static void GetSaveStatInfo(Account& account, const Json& form, Reply& reply) {
    reply.Send("r_orvan_stat", OrvanStat(account.content, Int(form, "level")));
}

/// A chapter that the player leaves behind may open a story.
static void CheckStoryOpen(Account& account, const Json& form, Reply& reply) {
    const Json* story = FindRow(account.content["r_story"], "need_stage_id", Int(form, "chapter_id"));
    if (!story) return reply.Send("rt_type", 0);
    Json& own = GetRow(account["p_story"], "story_id", Int(*story, "story_id"));
    if (Int(own, "reward_type") != 0) return reply.Send("rt_type", 0);

    own["reward_type"] = 1;
    reply.Send("rt_type", 1);
    reply.Send("story_id", own.at("story_id"));
}

static void StoryReward(Account& account, const Json& form, Reply& reply) {
    Json& story = GetRow(account["p_story"], "story_id", Int(form, "story_id"));
    if (Int(story, "reward_type") != 1) return reply.Send("rt_type", 0);

    story["reward_type"] = 2;
    reply.Send("rt_type", 1);
    reply.Send("p_item", account.SetItem(Int(form, "item_id"), Big(form, "item_amount")));
}

static const Endpoints endpoints = {
    {"api/Value/GetSaveStatInfoEX", GetSaveStatInfo},
    {"api/Story/CheckStoryOpenEX", CheckStoryOpen},
    {"api/Story/StoryRewardEX", StoryReward},
};

} // namespace Server
