#include "core/model/PlayerGrowth.h"
#include "server/Calls.h"
#include "server/Formulas.h"

// The hideout: builders put up one step of a building after the other, and each adds to a stat.
namespace Server {

using enum Model::JobState;

// ---- jobs: of each builder one prepared, or one under way

static Json* FindJob(Account& account, const Json& form, Model::JobState state) {
    for (Json& job : account["p_build_effect"]) {
        if (Int(job, "builder_id") == Int(form, "builder_id") && Int(job, "complete") == state) return &job;
    }
    return nullptr;
}

/// The row with the step that a building has reached.
static Json& StepRow(Account& account, int building) {
    return account.FindOrAddRow("p_build_step", {{"build_id", building}, {"step_id", 1}});
}

/// Gives a job any of the values in a table's column, except the one that it has.
static void DrawAnother(Json& job, Json table, const char* key) {
    EraseRows(table, key, job.value(key, 0));
    job[key] = PickRandomRow(table).at(key);
}

static int LastStep(Account& account, int building) {
    return int(RowsWith(account.content["r_build"], "build_id", building).size());
}

/// How much an effect can still grow, after the jobs under way. There is always another job: without a limit,
/// the effect that shortens explorations would end them before they begin.
static int Room(Account& account, const Json& effect) {
    const int id = Int(effect, "effect_id");
    int room = Int(GetRow(account.content["r_build_effect"], "effect_id", id), "max_value");
    for (const Json& total : RowsWith(account["p_build_effect_value"], "effect_id", id))
        room -= Int(total, "effect_value");
    for (const Json& job : RowsWith(account["p_build_effect"], "complete", JobRunning))
        if (Int(job, "effect_id") == id) room -= Int(job, "effect_value");
    return room;
}

/// Sets the step that a job is for. Builders at one building work on different steps.
static void SetStep(Account& account, Json& job) {
    const int building = Int(job, "build_id");
    int step = Int(StepRow(account, building), "step_id");
    for (const Json& other : account["p_build_effect"])
        step += Int(other, "build_id") == building && Int(other, "complete") == JobRunning;
    job["step_id"] = std::min(step, LastStep(account, building));
    job["effect_value"] = std::min(Int(job, "step_id"), Room(account, job));
}

/// Draws another building for a job, which decides the material, too.
static void DrawBuilding(Account& account, Json& job) {
    DrawAnother(job, RowsWith(account.content["r_build"], "build_lv", 1), "build_id");
    SetStep(account, job);
}

static void DrawEffect(Account& account, Json& job) {
    Json effects = account.content["r_build_effect"];
    std::erase_if(effects.get_ref<Json::array_t&>(),
                  [&](const Json& effect) { return Room(account, effect) <= 0; });
    DrawAnother(job, std::move(effects), "effect_id");
}

/// Changes a job whose step another builder has begun meanwhile, or whose effect can't grow any more.
static void FitJob(Account& account, Json& job) {
    if (Room(account, job) < 1) DrawEffect(account, job);
    SetStep(account, job);
}

static Json& PrepareJob(Account& account, const Json& form) {
    Json& job = account["p_build_effect"].emplace_back(Json{{"builder_id", Int(form, "builder_id")},
                                                            {"complete_time", account.now.Text()},
                                                            {"complete", JobPrepared},
                                                            {"help_ad", 0}});
    DrawEffect(account, job);
    DrawBuilding(account, job);
    return job;
}

/// Raises the effect that the job was for, and adds the builder's next job to the reply.
static void FinishJob(Account& account, const Json& form, Reply& reply) {
    const Json job = *FindJob(account, form, JobRunning);
    EraseRows(account["p_build_effect"], "builder_id", Int(form, "builder_id"));
    Json& total =
        account.FindOrAddRow("p_build_effect_value",
                             {{"effect_id", job.at("effect_id")}, {"effect_value", 0}, {"build_count", 0}});
    // A job that began under a higher limit may exceed today's.
    const Json& effect = GetRow(account.content["r_build_effect"], "effect_id", Int(job, "effect_id"));
    total["effect_value"] =
        std::min(Int(total, "effect_value") + Int(job, "effect_value"), Int(effect, "max_value"));
    Raise(total, "build_count", 1);

    const int building = Int(job, "build_id");
    Json& reached = StepRow(account, building);
    reached["step_id"] = std::min(Int(reached, "step_id") + 1, LastStep(account, building));

    reply.Add("rt_type", 1);
    reply.Add("p_build_effect", PrepareJob(account, form));
    reply.Add("p_build_effect_value", account["p_build_effect_value"]);
}

// ---- builders

static void BuyBuilder(Account& account, const Json& form, Reply& reply) {
    const int id = Int(form, "builder_id");
    const Json& rule = GetRow(account.content["r_builder"], "builder_id", id);
    const bool canBuy = !FindRow(account["p_builder"], "builder_id", id) &&
                        Int(account.SingleRow("p_account"), "player_level") >= Int(rule, "open_lv");
    reply.Add("rt_type", canBuy ? 1 : 0);
    if (!canBuy) return;
    reply.Add("p_item", account.SetItem(Int(rule, "buy_cost"), Big(form, "cost_amount")));
    reply.Add("p_builder", account.FindOrAddRow("p_builder", {{"builder_id", id}, {"enhance_lv", 1}}));
    reply.Add("p_build_effect", PrepareJob(account, form));
    reply.Add(
        "p_build_change_free",
        account.FindOrAddRow("p_build_change_free", {{"builder_id", id}, {"material", 0}, {"effect", 0}}));
}

static void EnhanceBuilder(Account& account, const Json& form, Reply& reply) {
    const Json& levels = account.content["r_builder_effect"];
    Json& builder = GetRow(account["p_builder"], "builder_id", Int(form, "builder_id"));
    const bool isRaised =
        RaiseLevel(builder, "enhance_lv", Int(form, "cur_level"), 1, Int(levels.back(), "builder_lv"));
    reply.Add("rt_type", isRaised ? 1 : 0);
    if (!isRaised) return;
    const Json& level = GetRow(levels, "builder_lv", Int(builder, "enhance_lv"));
    reply.Add("p_builder", builder);
    reply.Add("p_item", account.SetItem(Int(level, "enhance_cost"), Big(form, "cost_amount")));
}

// ---- changes of the next job: the first of each day is free

using Change = void (*)(Account&, Json& job);

static void ChangeJob(Account& account, const Json& form, const char* kind, Change change, Reply& reply) {
    Json* job = FindJob(account, form, JobPrepared);
    Json& used = GetRow(account["p_build_change_free"], "builder_id", Int(form, "builder_id"));
    const int item = Int(form, "cost_id");
    const bool canChange = job && (item ? !IsDayOver(account) : !Int(used, kind));
    reply.Add("rt_type", canChange ? 1 : 0);
    if (!canChange) return;
    if (item)
        account.SetItem(item, Big(form, "cost_amount"));
    else
        used[kind] = 1;
    change(account, *job);
    reply.Add("p_build_effect", *job);
    reply.Add("p_item", account.ChangedItems());
    reply.Add("p_build_change_free", used);
}

static void ChangeBuildMaterial(Account& account, const Json& form, Reply& reply) {
    ChangeJob(account, form, "material", DrawBuilding, reply);
}

static void ChangeBuildGetEffect(Account& account, const Json& form, Reply& reply) {
    const Change change = [](Account& player, Json& job) {
        DrawEffect(player, job);
        SetStep(player, job);
    };
    ChangeJob(account, form, "effect", change, reply);
}

// ---- building

static void StartBuild(Account& account, const Json& form, Reply& reply) {
    Json* job = FindJob(account, form, JobPrepared);
    reply.Add("rt_type", job ? 1 : 0);
    reply.Add("serverTime", account.now.Text());
    if (!job) return;
    FitJob(account, *job);
    job->update({{"complete", JobRunning},
                 {"complete_time", account.now.AddSeconds(std::max(Int(form, "time"), 0)).Text()},
                 {"help_ad", 3}});
    reply.Add("p_build_effect", *job);
    for (Json& other : account["p_build_effect"]) {
        if (Int(other, "complete") != JobPrepared) continue;
        FitJob(account, other);
        reply.Add("p_build_effect", other);
    }
    reply.Add("p_item", account.SetItem(Int(form, "cost_id"), Big(form, "cost_amount")));
}

static void CompleteBuild(Account& account, const Json& form, Reply& reply) {
    constexpr int slack = 2; // seconds that a client's clock may be ahead
    const Json* job = FindJob(account, form, JobRunning);
    if (!job || Time(*job, "complete_time") > account.now.AddSeconds(slack)) return reply.Add("rt_type", 0);
    FinishJob(account, form, reply);
}

/// A job that is over costs nothing more.
static void NowCompleteBuild(Account& account, const Json& form, Reply& reply) {
    const Json* job = FindJob(account, form, JobRunning);
    if (!job || Time(*job, "complete_time") <= account.now) return reply.Add("rt_type", 0);
    FinishJob(account, form, reply);
    reply.Add("p_item", account.SetItem(Int(form, "cost_id"), Big(form, "cost_amount")));
}

/// An advert takes half an hour off the work.
static void ViewBuildAds(Account& account, const Json& form, Reply& reply) {
    Json* job = FindJob(account, form, JobRunning);
    const bool canHelp = job && Int(*job, "help_ad") > 0;
    reply.Add("rt_type", canHelp ? 1 : 0);
    reply.Add("serverTime", account.now.Text());
    if (!canHelp) return;
    Raise(*job, "help_ad", -1);
    (*job)["complete_time"] = Time(*job, "complete_time").AddMinutes(-30).Text();
    reply.Add("p_build_effect", *job);
}

static void GetBuildStep(Account& account, const Json&, Reply& reply) {
    reply.Add("p_build_step", account["p_build_step"]);
}

static const Endpoints hideOutCalls = {
    {"api/HideOut/BuyBuilderEX", BuyBuilder},
    {"api/HideOut/EnhanceBuilderEX", EnhanceBuilder},
    {"api/HideOut/ChangeBuildMaterialEX", ChangeBuildMaterial},
    {"api/HideOut/ChangeBuildGetEffectEX", ChangeBuildGetEffect},
    {"api/HideOut/StartBuildEX", StartBuild},
    {"api/HideOut/CompleteBuildEX", CompleteBuild},
    {"api/HideOut/NowCompleteBuildEX", NowCompleteBuild},
    {"api/HideOut/ViewBuildAdsEX", ViewBuildAds},
    {"api/HideOut/GetBuildStepEX", GetBuildStep},
};

} // namespace Server
