#include "core/Lookup.h"
#include "engine/Random.h"
#include "net/DataUpdateManager.h"
#include "net/OwnLevel.h"

#include <nlohmann/json.hpp>

/// The player's new balance after a reward. Guild flags go to the guild, and don't change the balance.
static ItemTotal AfterShare(const Model::reward_item& reward) {
    return TotalWith({reward.item_id, reward.item_id == Item::GuildFlag ? 0 : reward.item_count});
}

// ---- attendance, missions and treasures

void DataUpdateManager::GuildAttendance(int guild, int member, int type, Callback<int> end) {
    const Model::b_guild_system& rules = *Data().GuildSystem;
    const auto rewards = rules.AttendanceRewards(type);
    const ItemTotal reward1 = AfterShare(rewards[0]), reward2 = AfterShare(rewards[1]);
    ItemTotal cost{};
    if (type == 2) cost = TotalWithout(rules.attendance_special_cost_item_id, rules.attendance_special_cost);
    Request("api/Guild/GuildAttendanceEX")
        .Player()
        .Add("guild_uid", guild)
        .Add("member_uid", member)
        .Add("type", type)
        .Add("attendance_cost", cost)
        .Add("attendance_reward_1", reward1)
        .Add("attendance_reward_2", reward2)
        .AddLogText("log_cost", cost)
        .AddLogText("log_reward_1", reward1)
        .AddLogText("log_reward_2", reward2)
        .ServerState()
        .CodeIn("RT")
        .OnReply(&Reply::GuildDataSet)
        .OnSuccess([](Reply& reply) {
            reply.ItemSetting();
            reply.Replace(Data().p_event_list);
        })
        .Send(end, Guilds::lost);
}

static int GuildTreasureLevel(int treasure) {
    return OwnLevel(Data().p_guild_treasure_list, &Model::p_guild_treasure::treasure_uid, treasure,
                    &Model::p_guild_treasure::treasure_level);
}

void DataUpdateManager::GuildTreasureLevelUp(int guild, int treasure, int level, Callback<int> end) {
    const auto own = FindOne(Data().p_guild_treasure_list, &Model::p_guild_treasure::treasure_uid, treasure);
    const int item =
        FindOne(Data().r_guild_treasure_list, &Model::r_guild_treasure::treasure_id, own->treasure_id)
            ->cost_item_id;
    const int price = item == Item::GuildFlag ? 0 : own->next_level_cost;
    Request("api/Guild/GuildTreasureLevelUpEX")
        .Add("guild_uid", guild)
        .Player()
        .Add("treasure_uid", treasure)
        .Balance("levelup_cost", TotalWithout(item, price), "log_cost")
        .ServerState()
        .Add("cur_level", level)
        .RaisesFrom(level, [=] { return GuildTreasureLevel(treasure); })
        .CodeIn("RT")
        .OnReply(&Reply::GuildDataSet)
        .OnSuccess(&Reply::ItemSetting)
        .Send(end, Guilds::lost);
}

void DataUpdateManager::GuildMissionRewardGet(int mission, Callback<int> end) {
    const auto own = FindOne(Data().p_guild_mission_list, &Model::p_guild_mission::mission_uid, mission);
    Request("api/Guild/GuildMissionRewardGetEX")
        .Player()
        .Add("mission_uid", mission)
        .Add("mission_reward", own->item_count) // the gain: the server counts it itself
        .AddLogText("log_cost", TotalWith({own->item_id, own->item_count}))
        .ServerState()
        .CodeIn("RT")
        .OnReply(&Reply::GuildDataSet)
        .OnSuccess([](Reply& reply) {
            reply.ItemSetting();
            const size_t rewards = reply.document.Table("p_item").size();
            reply.OnCommit([rewards] {
                for (size_t i = 0; i < rewards; ++i) ::Post(MAIL_REFRESH, &Ins(), {});
            });
        })
        .Send(end, Guilds::lost);
}

// ---- food gathering

/// Four random units of the player's, to be shown on the jobs.
static Form DrawUnits() {
    Form drawn = Form::array();
    const auto& units = Data().p_unit_list;
    for (int i = 0; i < 4 && !units.empty(); ++i) {
        const auto& unit = units.begin()[Random(0, int(units.size()) - 1)].second;
        drawn.push_back({{"unit_id", unit->unit_id}, {"link", unit->link}});
    }
    return drawn;
}

void DataUpdateManager::GuildExpeditionList(int guild, int member, int reset, Callback<int> end) {
    const Model::b_guild_system& rules = *Data().GuildSystem;
    const bool paid = reset == 1;
    const ItemTotal cost =
        paid ? TotalWithout(rules.expedition_reflash_item_id, rules.expedition_reflash_item_cost)
             : ItemTotal{};
    Request("api/Guild/GuildExpeditionListEX")
        .Player()
        .Add("guild_uid", guild)
        .Add("member_uid", member)
        .Add("reset_flag", reset)
        .Balance("reset_cost", cost, "log_cost")
        .ServerState()
        .Add("expedition_unit_list", DrawUnits())
        .CodeIn("RT")
        .OnReply([](Reply& reply) {
            reply.GuildDataSet();
            if (reply.Code() != 0) reply.Replace(Data().p_guild_product_list);
        })
        .OnSuccess([paid](Reply& reply) {
            if (paid) reply.ItemSetting();
        })
        .Send(end, Guilds::lost);
}

/// Applies the reply after starting or supporting a job. Code -2: the player is no longer in the guild.
static void ApplyJobs(Reply& reply) {
    reply.GuildDataSet();
    if (reply.Code() != -2) reply.Replace(Data().p_guild_product_list);
}

void DataUpdateManager::GuildExpeditionSet(int member, int product, Callback<int> end) {
    Request("api/Guild/GuildExpeditionSetEX")
        .Player()
        .Add("member_uid", member)
        .Add("product_uid", product)
        .ServerState()
        .CodeIn("RT")
        .OnReply(ApplyJobs)
        .Send(end, Guilds::lost);
}

void DataUpdateManager::GuildExpeditionSupportSet(int member, int product, Callback<int> end) {
    Request("api/Guild/GuildExpeditionSupportSetEX")
        .Player()
        .Add("member_uid", member)
        .Add("product_uid", product)
        .ServerState()
        .CodeIn("RT")
        .OnReply(ApplyJobs)
        .Send(end, Guilds::lost);
}

void DataUpdateManager::GuildExpeditionRewardGet(int member, int product, bool isSupport, Callback<int> end) {
    const auto job = FindFirst(Data().p_guild_product_list, &Model::p_guild_product::product_uid, product);
    if (!job) return;
    const ItemTotal item1 = TotalWith({job->reward1_item_id, job->reward1_count});
    const ItemTotal item2 = TotalWith({job->reward2_item_id, job->reward2_count});
    Request("api/Guild/GuildExpeditionRewardGetEX")
        .Player()
        .Add("member_uid", member)
        .Add("product_uid", product)
        .Add("is_supprot", isSupport)
        .Add("item1_amount", item1)
        .Add("item2_amount", item2)
        .AddLogText("log_cost1", item1)
        .AddLogText("log_cost2", item2)
        .ServerState()
        .CodeIn("RT")
        .OnReply([](Reply& reply) {
            reply.GuildDataSet();
            if (reply.Code() == -1) return; // the player is no longer in the guild
            reply.Replace(Data().p_guild_product_list);
            reply.ItemSetting();
        })
        .Send(end, Guilds::lost);
}
