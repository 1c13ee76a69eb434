#include "net/CallRecords.h"
#include "net/DataUpdateManager.h"

/// Replaces each builder's job in this state with the one in the reply.
static void ReplaceJob(Reply& reply, Model::JobState state) {
    reply.ReplaceRows(Data().p_build_effect_list, [state](const auto& old, const auto& job) {
        return old.builder_id == job.builder_id && old.complete == state;
    });
}

// ---- builders

void DataUpdateManager::BuyBuilder(int builder, const BigInteger& cost, Call<int> end) {
    const int item = Only(Data().r_builder_list, &Model::r_builder::builder_id, builder)->buy_cost;
    Request("api/HideOut/BuyBuilderEX")
        .Player()
        .Add("builder_id", builder)
        .Balance("cost_amount", {item, cost})
        .OnSuccess([](Reply& reply) {
            reply.NeedJobs();
            reply.ReplaceRows(Data().p_builder_list, &Model::p_builder::builder_id);
            reply.ReplaceRows(Data().p_build_effect_list, &Model::p_build_effect::builder_id,
                              &Model::p_build_effect::step_id);
            reply.ItemSetting();
            reply.ReplaceRows(Data().p_build_change_free, &Model::p_build_change_free::builder_id);
        })
        .Report(end, 0);
}

static int BuilderLevel(int builder) {
    return OwnLevel(Data().p_builder_list, &Model::p_builder::builder_id, builder,
                    &Model::p_builder::enhance_lv);
}

void DataUpdateManager::EnhanceBuilder(int builder, const BigInteger& cost, int level, Call<int> end) {
    const int item =
        Only(Data().r_builder_effect_list, &Model::r_builder_effect::builder_lv, level + 1)->enhance_cost;
    Request("api/HideOut/EnhanceBuilderEX")
        .Player()
        .Add("builder_id", builder)
        .Balance("cost_amount", {item, cost})
        .Add("cur_level", level)
        .RaisesFrom(level, [=] { return BuilderLevel(builder); })
        .OnSuccess([](Reply& reply) {
            reply.ReplaceRows(Data().p_builder_list, &Model::p_builder::builder_id);
            reply.ItemSetting();
        })
        .Report(end, 0);
}

// ---- the next job

static void TakeChangedJob(Reply& reply) {
    ReplaceJob(reply, Model::JobPrepared);
    reply.ItemSetting();
    reply.ReplaceRows(Data().p_build_change_free, &Model::p_build_change_free::builder_id);
}

void DataUpdateManager::ChangeBuildMaterial(int builder, int item, const BigInteger& cost, Call<int> end) {
    Request("api/HideOut/ChangeBuildMaterialEX")
        .Player()
        .Add("builder_id", builder)
        .Add("cost_id", item)
        .Balance("cost_amount", {item, cost})
        .OnSuccess(TakeChangedJob)
        .Report(end, 0);
}

void DataUpdateManager::ChangeBuildGetEffect(int builder, int item, const BigInteger& cost, Call<int> end) {
    Request("api/HideOut/ChangeBuildGetEffectEX")
        .Player()
        .Add("builder_id", builder)
        .Add("cost_id", item)
        .Balance("cost_amount", {item, cost})
        .OnSuccess(TakeChangedJob)
        .Report(end, 0);
}

// ---- building

void DataUpdateManager::StartBuild(int builder, int item, const BigInteger& cost, int seconds,
                                   Call<int> end) {
    Request("api/HideOut/StartBuildEX")
        .Player()
        .Add("builder_id", builder)
        .Add("cost_id", item)
        .Add("cost_amount", ItemTotal{item, cost})
        .Add("time", std::to_string(seconds))
        .Log("log_cost_amount", {item, cost})
        .OnSuccess([](Reply& reply) {
            ReplaceJob(reply, Model::JobPrepared);
            reply.ItemSetting();
            reply.ServerTime();
        })
        .Report(end, 0);
}

/// Sets the clock by the builder's next job, whose `complete_time` is the time of the reply. It has no other.
static void SetClockByJob(Reply& reply) {
    const auto job = reply.document.Single<Model::p_build_effect>();
    if (!job) return;
    reply.Note([time = job->complete_time, sent = reply.sentAt] { Data().TakeServerTime(time, sent); });
}

static void TakeEffects(Reply& reply) {
    for (const auto& effect : reply.document.Rows<Model::p_build_effect_value>()) {
        if (!OnlyOrNone(Data().r_option_list, &Model::r_option::option_id, effect->effect_id))
            throw JsonError("p_build_effect_value: unknown effect " + std::to_string(effect->effect_id));
    }
    reply.Replace(Data().p_build_effect_value_list);
    reply.Note([] { Data().BuildOption(); });
}

void DataUpdateManager::NowCompleteBuild(int builder, int item, const BigInteger& cost, Call<int> end) {
    Request("api/HideOut/NowCompleteBuildEX")
        .Player()
        .Add("builder_id", builder)
        .Add("cost_id", item)
        .Balance("cost_amount", {item, cost})
        .OnSuccess([](Reply& reply) {
            reply.Append(Data().p_build_effect_list); // the finished job stays until the player confirms it
            SetClockByJob(reply);
            reply.ItemSetting();
            TakeEffects(reply);
        })
        .Report(end, 0);
}

void DataUpdateManager::CompleteBuild(int builder, Call<int> end) {
    Request("api/HideOut/CompleteBuildEX")
        .Player()
        .Add("builder_id", builder)
        .OnSuccess([](Reply& reply) {
            ReplaceJob(reply, Model::JobPrepared); // the caller removes the finished job
            TakeEffects(reply);
        })
        .Report(end, 0);
}

void DataUpdateManager::AdViewBuild(int builder, Call<int> end) {
    Request("api/HideOut/ViewBuildAdsEX")
        .Player()
        .Add("builder_id", builder)
        .OnSuccess([](Reply& reply) { ReplaceJob(reply, Model::JobRunning); })
        .OnReply(&Reply::ServerTime)
        .Report(end, 0);
}

void DataUpdateManager::GetBuildStep(Call<std::optional<Model::List<Model::p_build_step>>> end) {
    Request("api/HideOut/GetBuildStepEX")
        .Player()
        .OutOfTurn()
        .WithoutCode()
        .ReportRead(end, [](Reply& reply) { return reply.document.Rows<Model::p_build_step>(); });
}
