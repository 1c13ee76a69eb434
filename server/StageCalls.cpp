#include "core/model/ItemIds.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// The hero's strength, and the stories along the way.
namespace Server {

static void GetSaveStatInfo(Account& account, const Json& form, Reply& reply) {
    reply.Add("r_orvan_stat", OrvanStat(account.content, Int(form, "level")));
}

/// Opens a story, if there is one after the chapter that the player has cleared.
static void CheckStoryOpen(Account& account, const Json& form, Reply& reply) {
    const Json* story = FindRow(account.content["r_story"], "need_stage_id", Int(form, "chapter_id"));
    if (!story) return reply.Add("rt_type", 0);
    Json& own = GetRow(account["p_story"], "story_id", Int(*story, "story_id"));
    if (Int(own, "reward_type") != 0) return reply.Add("rt_type", 0);

    own["reward_type"] = 1;
    reply.Add("rt_type", 1);
    reply.Add("story_id", own.at("story_id"));
}

static void StoryReward(Account& account, const Json& form, Reply& reply) {
    Json& story = GetRow(account["p_story"], "story_id", Int(form, "story_id"));
    if (Int(story, "reward_type") != 1) return reply.Add("rt_type", 0);

    story["reward_type"] = 2;
    reply.Add("rt_type", 1);
    reply.Add("p_item", account.SetItem(Int(form, "item_id"), Big(form, "item_amount")));
}

static const Json& Chapter(const Account& account, const Json& form, const char* key) {
    for (const Json& row : account.content["r_stage"]) {
        if (row.at("continent_id") == form.at("continent_id") && row.at("chapter") == form.at(key))
            return row;
    }
    throw std::runtime_error("no such chapter");
}

static void SaveMoveStage(Account& account, const Json& form, Reply& reply) {
    const Json& chapter = Chapter(account, form, "chapter");
    if (Int(chapter, "chapter_id") > Int(account.SingleRow("p_info"), "last_chapter_id"))
        return reply.Add("RT", 0);
    account.SingleRow("p_stage").update(
        {{"continent_id", chapter.at("continent_id")}, {"chapter", chapter.at("chapter")}, {"cur_stage", 1}});
    reply.Add("RT", 1);
    reply.Add("p_stage", account["p_stage"]);
}

/// Gives diamonds, once for each chapter that the player has cleared.
static void GetStageReward(Account& account, const Json& form, Reply& reply) {
    const Json& chapter = Chapter(account, form, "chapter_id");
    for (const Json& taken : account["p_stage_reward"]) {
        if (taken.at("continent_id") == chapter.at("continent_id") &&
            taken.at("chapter_id") == chapter.at("chapter"))
            return reply.Add("RT", 0);
    }
    if (Int(chapter, "chapter_id") >= Int(account.SingleRow("p_info"), "last_chapter_id"))
        return reply.Add("RT", 0);

    reply.Add("RT", 1);
    reply.Add("p_item", account.SetItem(Item::Dia, account.Item(Item::Dia) + 100));
    reply.Add("p_stage_reward",
              account["p_stage_reward"].emplace_back(Json{{"player_uid", account.uid},
                                                          {"continent_id", chapter.at("continent_id")},
                                                          {"chapter_id", chapter.at("chapter")},
                                                          {"get_reward", 1}}));
}

/// What the ranking shows of a player.
static Json RankingRow(Account& player) {
    const Json& info = player.SingleRow("p_info");
    const Json& chapter = GetRow(player.content["r_stage"], "chapter_id", Int(info, "last_chapter_id"));
    Json row = {{"continent_id", chapter.at("continent_id")},
                {"chapter", chapter.at("chapter_id")},
                {"stage", info.at("stage")}};
    for (const char* key : {"nickname", "player_level", "char_icon", "gender", "guild_name"})
        row[key] = player.SingleRow("p_account").at(key);
    return row;
}

static void LoadStageRanking(Account& account, const Json&, Reply& reply) {
    const Json infos = account.accounts.All("p_info");
    std::vector<Json> all(infos.begin(), infos.end());
    std::ranges::sort(all, std::greater(), [](const Json& info) {
        return std::pair(Int(info, "last_chapter_id"), Int(info, "stage"));
    });
    reply.Add("p_stage_ranking", Json::array());
    for (size_t i = 0; i < all.size() && i < 100; ++i) {
        Json row = RankingRow(account.accounts.Get(Int(all[i], "player_uid")));
        row["rank"] = i + 1;
        reply.Add("p_stage_ranking", row);
    }
    const Json own = RankingRow(account);
    reply.Add("p_stage_my_rank", {{"my_ranking_count", StageRank(account)},
                                  {"total_ranking_count", all.size()},
                                  {"my_continent", own.at("continent_id")},
                                  {"my_chapter", own.at("chapter")},
                                  {"my_stage", own.at("stage")}});
}

static const Endpoints stageCalls = {
    {"api/Value/GetSaveStatInfoEX", GetSaveStatInfo}, {"api/Profile/SaveMoveStageEX", SaveMoveStage},
    {"api/Profile/GetStageRewardEX", GetStageReward}, {"api/Ranking/LoadStageRankingEX", LoadStageRanking},
    {"api/Story/CheckStoryOpenEX", CheckStoryOpen},   {"api/Story/StoryRewardEX", StoryReward},
};

} // namespace Server
