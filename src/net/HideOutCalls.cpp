#include "core/state/GameDay.h"
#include "net/DataUpdateManager.h"
#include "net/OwnLevel.h"

/// Replaces each builder's job in this state with the one in the reply.
static void ReplaceJob(Reply& reply, Model::JobState state) {
    reply.ReplaceRows(Data().p_build_effect_list, [state](const auto& old, const auto& job) {
        return old.builder_id == job.builder_id && old.complete == state;
    });
}

// ---- builders

void DataUpdateManager::BuyBuilder(int builder, const BigInteger& cost, Callback<int> end) {
    const int item = FindOne(Data().r_builder_list, &Model::r_builder::builder_id, builder)->buy_cost;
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
        .Send(end, 0);
}

static int BuilderLevel(int builder) {
    return OwnLevel(Data().p_builder_list, &Model::p_builder::builder_id, builder,
                    &Model::p_builder::enhance_lv);
}

void DataUpdateManager::EnhanceBuilder(int builder, const BigInteger& cost, int level, Callback<int> end) {
    const int item =
        FindOne(Data().r_builder_effect_list, &Model::r_builder_effect::builder_lv, level + 1)->enhance_cost;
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
        .Send(end, 0);
}

// ---- the next job

static void ApplyChangedJob(Reply& reply) {
    ReplaceJob(reply, Model::JobPrepared);
    reply.ItemSetting();
    reply.ReplaceRows(Data().p_build_change_free, &Model::p_build_change_free::builder_id);
}

void DataUpdateManager::ChangeBuildMaterial(int builder, int item, const BigInteger& cost,
                                            Callback<int> end) {
    Request("api/HideOut/ChangeBuildMaterialEX")
        .Player()
        .Add("builder_id", builder)
        .Add("cost_id", item)
        .Balance("cost_amount", {item, cost})
        .OnlyToday() // the first change of a day is free
        .OnSuccess(ApplyChangedJob)
        .Send(end, 0);
}

void DataUpdateManager::ChangeBuildGetEffect(int builder, int item, const BigInteger& cost,
                                             Callback<int> end) {
    Request("api/HideOut/ChangeBuildGetEffectEX")
        .Player()
        .Add("builder_id", builder)
        .Add("cost_id", item)
        .Balance("cost_amount", {item, cost})
        .OnlyToday() // the first change of a day is free
        .OnSuccess(ApplyChangedJob)
        .Send(end, 0);
}

// ---- building

void DataUpdateManager::StartBuild(int builder, int item, const BigInteger& cost, int seconds,
                                   Callback<int> end) {
    Request("api/HideOut/StartBuildEX")
        .Player()
        .Add("builder_id", builder)
        .Add("cost_id", item)
        .Add("cost_amount", ItemTotal{item, cost})
        .Add("time", std::to_string(seconds))
        .AddLogText("log_cost_amount", {item, cost})
        .OnSuccess([](Reply& reply) {
            ReplaceJob(reply, Model::JobPrepared);
            reply.ItemSetting();
            reply.ServerTime();
        })
        .Send(end, 0);
}

/// Sets the clock, although the reply has no server time: the builder's next job has the time of the reply as
/// its `complete_time`.
static void SetClockByJob(Reply& reply) {
    const auto job = reply.document.Single<Model::p_build_effect>();
    if (!job) return;
    reply.OnCommit([time = job->complete_time, sent = reply.sentAt] { Data().SetServerTime(time, sent); });
}

static void ApplyEffects(Reply& reply) {
    for (const auto& effect : reply.document.Rows<Model::p_build_effect_value>()) {
        if (!FindOneOrNone(Data().r_option_list, &Model::r_option::option_id, effect->effect_id))
            throw JsonError("p_build_effect_value: unknown effect " + std::to_string(effect->effect_id));
    }
    reply.Replace(Data().p_build_effect_value_list);
    reply.OnCommit([] { Data().BuildOption(); });
}

void DataUpdateManager::NowCompleteBuild(int builder, int item, const BigInteger& cost, Callback<int> end) {
    Request("api/HideOut/NowCompleteBuildEX")
        .Player()
        .Add("builder_id", builder)
        .Add("cost_id", item)
        .Balance("cost_amount", {item, cost})
        .OnSuccess([](Reply& reply) {
            reply.Append(Data().p_build_effect_list); // the finished job stays until the player confirms it
            SetClockByJob(reply);
            reply.ItemSetting();
            ApplyEffects(reply);
        })
        .Send(end, 0);
}

void DataUpdateManager::CompleteBuild(int builder, Callback<int> end) {
    Request("api/HideOut/CompleteBuildEX")
        .Player()
        .Add("builder_id", builder)
        .OnSuccess([](Reply& reply) {
            ReplaceJob(reply, Model::JobPrepared); // the caller removes the finished job
            ApplyEffects(reply);
        })
        .Send(end, 0);
}

void DataUpdateManager::AdViewBuild(int builder, Callback<int> end) {
    Request("api/HideOut/ViewBuildAdsEX")
        .Player()
        .Add("builder_id", builder)
        .OnReply(&Reply::ServerTime)
        .OnSuccess([](Reply& reply) { ReplaceJob(reply, Model::JobRunning); })
        .Send(end, 0);
}

void DataUpdateManager::GetBuildStep(Callback<std::optional<Model::List<Model::p_build_step>>> end) {
    Request("api/HideOut/GetBuildStepEX")
        .Player()
        .Concurrent()
        .WithoutCode()
        .SendAndRead(end, [](Reply& reply) { return reply.document.Rows<Model::p_build_step>(); });
}
