#include "core/Lookup.h"
#include "core/state/HeroGrowth.h"
#include "net/DataUpdateManager.h"

void DataUpdateManager::GetSaveStatInfo(Callback<> end) {
    const auto asked = std::make_shared<int>();
    Request("api/Value/GetSaveStatInfoEX")
        .WhenSent([asked](ServerCall& call) { call.Add("level", *asked = LevelWithOptions()); })
        .InBackground()
        .Concurrent()
        .WithoutCode()
        .OnReply([asked](Reply& reply) {
            if (*asked == LevelWithOptions()) reply.Merge(Data().r_orvan_stat);
        })
        .UntilAnswered()
        .SendForAnswer({this, [=, this] {
                            if (*asked != LevelWithOptions()) return GetSaveStatInfo(end); // new level
                            end();
                        }});
}

void DataUpdateManager::SaveMoveStage(std::shared_ptr<Model::r_stage> stage, Callback<int> end) {
    Request("api/Profile/SaveMoveStageEX")
        .Player()
        .Add("continent_id", stage->continent_id)
        .Add("chapter", stage->chapter)
        .DroppedIfBusy(is_commu)
        .CodeIn("RT")
        .OnSuccess([](Reply& reply) {
            reply.StageSetting();
            // The reply's choice between boss and retreat is that of the last sync, so this device's stays.
            reply.OnCommit([chosen = Data().p_stage->boss_kill] { Data().p_stage->boss_kill = chosen; });
        })
        .Send(end, 0);
}

void DataUpdateManager::LoadStageRanking(Callback<int> end) {
    Request("api/Ranking/LoadStageRankingEX")
        .Player()
        .Concurrent()
        .WithoutCode()
        .OnReply([](Reply& reply) {
            reply.Replace(Data().p_stage_ranking_list);
            reply.ReplaceByFirst(Data().p_stage_my_rank);
        })
        .Send(end, 0);
}

// ---- stories

static void SetStory(int id, int state) {
    if (const auto story = FindFirst(Data().p_story_list, &Model::p_story::story_id, id))
        story->reward_type = state;
}

void DataUpdateManager::CheckStoryOpen(int chapter, Callback<int> end) {
    Request("api/Story/CheckStoryOpenEX")
        .Player()
        .Add("chapter_id", chapter)
        .InBackground()
        .OnSuccess([](Reply& reply) {
            reply.OnCommit([id = reply.document.First<int>("story_id")] { SetStory(id, 1); });
        })
        .UntilAnswered() // nothing else would report this chapter again
        .Send(end, 0);
}

void DataUpdateManager::StoryReward(int story, int item, const BigInteger& amount, Callback<int> end) {
    Request("api/Story/StoryRewardEX")
        .Player()
        .Add("story_id", story)
        .Add("item_id", item)
        .Balance("item_amount", {item, amount})
        .OnSuccess([story](Reply& reply) {
            reply.ItemSetting();
            reply.OnCommit([story] { SetStory(story, 2); });
        })
        .Send(end, 0);
}
