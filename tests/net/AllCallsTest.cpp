#include "AllCalls.h"

#include <nlohmann/json.hpp>

using testing::Contains;
using testing::IsEmpty;
using testing::Not;

// Every call through everything that can become of it. The rows are in the files named ...CallRows.cpp.

using Tables = std::map<std::string, std::string, std::less<>>;

/// All that calls change, as text by table.
static Tables Registry() {
    Tables all;
    const auto add = [&](const auto& record) {
        if (record) all[std::string(record->TableName)] += ToJson(*record).dump();
    };
    const auto addAll = [&](const auto&... lists) {
        const auto each = [&](const auto& list) {
            if constexpr (requires { list.Find(0); })
                for (const auto& [id, record] : list) add(record);
            else if constexpr (requires { list.size(); })
                for (const auto& record : list) add(record);
            else
                add(list);
        };
        (each(lists), ...);
    };
    const DataManager& data = DataManager::Ins();
    data.p_info->play_time = 0; // counts on meanwhile
    addAll(data.p_account, data.p_orvan, data.item_list, data.p_stage, data.p_info, data.p_reset,
           data.p_stage_reward_list, data.p_chat_blacklist_list, data.p_unit_list, data.p_quest_list,
           data.p_treasure_list, data.p_gacha_list, data.p_mileage_list, data.gacha_unit_result_list,
           data.p_mileage_reward_list, data.p_ancient_equip_list, data.p_orvan_skill_list,
           data.p_costume_list, data.p_dungeon_list, data.p_equip_list, data.p_equip_remodeling_list,
           data.p_equip_memorystone, data.p_mission_list, data.p_mail_list, data.p_account_frogshop_list,
           data.p_mission_my_rank, data.p_attendance, data.p_stage_ranking_list, data.p_stage_my_rank,
           data.p_gift, data.p_special_gift, data.p_shop_list, data.p_build_change_free,
           data.p_build_effect_list, data.p_build_effect_value_list, data.p_builder_list,
           data.p_mission_frog_list, data.p_expedition, data.p_buff, data.p_story_list,
           data.p_tutorial_mission_list, data.p_explore_list, data.p_artifact_list,
           data.p_artifact_store_list, data.p_event_list, data.p_event_shop_list, data.p_event_card_list,
           data.p_event_card_data_list, data.b_arena_season, data.p_arena_ranking_list,
           data.p_arena_account_list, data.p_arena_costume_list, data.p_arena_orvan, data.p_arena_option_list,
           data.p_arena_unit_list, data.p_arena_orvan_skill_list, data.p_arena_buff_list,
           data.p_arenaranking_raking_list, data.p_arenaranking_account_list, data.p_arena_record_list,
           data.p_arenarecord_account_list, data.GuildSystem, data.Guild, data.p_guild_member_list,
           data.p_guild_request_list, data.p_guild_treasure_list, data.p_guild_mission_list,
           data.p_guild_product_list, data.p_guild_costume_list, data.p_guild_raid_boss,
           data.p_guild_raid_attack_list, data.p_guild_raid_attack_all_list, data.b_guild_raid_data,
           data.guild_ranking_list, data.before_guild_ranking_list, data.user_guild_ranking_info,
           data.guild_raid_ranking_user_list, data.guild_raid_ranking_user, data.r_orvan_level_cost,
           data.r_quest_cost_list, data.r_treasure_cost_list, data.r_stage_hp, data.r_orvan_stat);
    return all;
}

struct AllCallsTest : CallTest {
    std::vector<std::string> heard;
    Ear end{&screen, &heard};

    Tables known; // the registry as it was at the last look

    /// The tables that have changed since the last look.
    std::vector<std::string> Changed() {
        const Tables before = std::exchange(known, Registry());
        std::vector<std::string> tables;
        for (const auto& [table, rows] : known) {
            const auto old = before.find(table);
            if (old == before.end() || old->second != rows) tables.push_back(table);
        }
        for (const auto& [table, rows] : before) {
            if (!known.contains(table)) tables.push_back(table);
        }
        return tables;
    }

    static std::string Heard(const std::vector<std::string>& all) {
        if (all.empty()) return "silence";
        std::string text = all.front();
        for (size_t i = 1; i < all.size(); ++i) text += ", then " + all[i];
        return text;
    }

    /// Starts the call and gives what it calls back, once all is over. Nothing may be left behind.
    std::string Run(const CallRow& row, const Server::Fault& fault) {
        server->host->Fail(row.endpoint, fault);
        const int before = server->host->ReceivedBy(row.endpoint).count;
        data.ServerTimeUpdate(); // replies restart this routine, so that it always runs
        data.updateTime = 0;     // no sync in between
        Frames(1);
        const int idle = Routines::Count();
        heard.clear();
        clicksBlocked = false;
        row.start(calls, end);
        if (row.repeats && IsLost(row, fault)) {
            Until([&] { return server->host->ReceivedBy(row.endpoint).count >= before + 2; });
            EXPECT_EQ(Heard(heard), "silence");
            server->host->Fail(row.endpoint, {.isRehearsal = true});
        }
        Until([&] { return Routines::Count() <= idle; });

        const bool isDone = Code(Heard(heard)) == Code(row.success);
        EXPECT_EQ(clicksBlocked, isDone ? row.leavesBlockWhenDone : row.leavesBlock);
        for (const bool flag : {calls.is_commu, calls.isQuestLevelupWeb, calls.isUnitWeb,
                                calls.isTreasureLevelupWeb, calls.isGacha, calls.isSkillLevelupWeb,
                                calls.isBuyCostumeWeb, calls.isCostumeEnhanceWeb, calls.isEquipLevelupWeb})
            EXPECT_FALSE(flag);
        return Heard(heard);
    }

    /// Whether the reply of this call can't do without a table.
    static bool Needs(const CallRow& row, const std::string& table) {
        return (table == "rt_type" || table == "RT") && row.refused != row.success;
    }
    static bool IsLost(const CallRow& row, const Server::Fault& fault) {
        return fault.broken || fault.garbage || Needs(row, fault.missingTable);
    }

    /// Without what comes with the code.
    static std::string Code(const std::string& heard) { return heard.substr(0, heard.find(' ')); }

    void Check(const CallRow& row) {
        Changed();
        const std::string lost = row.repeats ? row.success : row.lost;
        EXPECT_EQ(Run(row, {.broken = true}), lost) << "a broken connection";
        if (!row.repeats) EXPECT_THAT(Changed(), IsEmpty()) << "a broken connection";
        EXPECT_EQ(Run(row, {.garbage = true}), lost) << "garbage";
        if (!row.repeats) EXPECT_THAT(Changed(), IsEmpty()) << "garbage";

        EXPECT_EQ(Run(row, {.refusal = -7}), row.refused) << "a refusal";
        EXPECT_EQ(!Changed().empty(), row.appliesRefused) << "a refusal";

        EXPECT_EQ(Run(row, {.isRehearsal = true}), row.success) << "a success";
        Changed();
        const Server::Json reply = server->host->ReceivedBy(row.endpoint).reply;
        for (const auto& [table, rows] : reply.items()) CheckWithout(table, row);
    }

    /// A missing table leaves its records as they are; or else the reply is unreadable, and changes nothing.
    void CheckWithout(const std::string& table, const CallRow& row) {
        const std::string result = Run(row, {.missingTable = table, .isRehearsal = true});
        const std::vector<std::string> changed = Changed();
        EXPECT_THAT(changed, Not(Contains(table))) << "without " << table;
        if (Code(result) == Code(row.success) && (row.repeats || !Needs(row, table))) return;
        EXPECT_EQ(result, row.lost) << "without " << table;
        EXPECT_THAT(changed, IsEmpty()) << "without " << table;
    }
};

TEST_F(AllCallsTest, EndAsTheyShould) {
    for (const CallRows* family : CallRows::All())
        server->host->Change(data.p_account->player_uid, family->prepare);
    for (const CallRows* family : CallRows::All()) {
        for (const CallRow& row : family->rows) {
            SCOPED_TRACE(row.endpoint);
            SignIn(data.p_account->account_id); // as it was
            Check(row);
        }
    }
}
