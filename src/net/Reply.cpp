#include "net/Reply.h"

#include "core/Lookup.h"
#include "core/state/EventManager.h"
#include "core/state/ItemRules.h"
#include "net/DataUpdateManager.h"

template <class T> static bool Has(const Model::List<T>& table, int T::* key, int id) {
    return FindFirst(table, [=](const T& row) { return row.*key == id; }) != nullptr;
}

bool IsKnown(const Model::p_treasure& jewel) {
    return Has(Data().r_treasure_list, &Model::r_treasure::treasure_id, jewel.treasure_id);
}

bool IsKnown(const Model::p_ancient_equip& equip) { return equip.ancient_equip_set_id != 0; }

bool IsKnown(const Model::p_artifact& artifact) {
    return FindFirst(Data().r_artifact_list, [&](const Model::r_artifact& step) {
               return step.artifact_id == artifact.artifact_id && step.upgrade == artifact.artifact_upgrade;
           }) != nullptr;
}

bool IsKnown(const Model::p_artifact_store& offer) {
    return Has(Data().r_artifact_list, &Model::r_artifact::artifact_id, offer.artifact_id);
}

bool IsKnown(const Model::p_tutorial_mission& mission) {
    return Has(Data().r_tutorial_mission_list, &Model::r_tutorial_mission::tutorial_mission_id,
               mission.tutorial_mission_id);
}

bool IsKnown(const Model::p_guild_treasure& treasure) {
    return Has(Data().r_guild_treasure_list, &Model::r_guild_treasure::treasure_id, treasure.treasure_id);
}

bool IsKnown(const Model::p_guild_mission& mission) {
    return Has(Data().r_guild_mission_list, &Model::r_guild_mission::mission_id, mission.mission_id);
}

bool IsKnown(const Model::p_guild_product& job) {
    return Has(Data().r_guild_product_list, &Model::r_guild_product::product_id, job.product_id);
}

Earnings Earnings::Now() { return {Data().Gained(Item::Gold), Data().Gained(Item::Elixir)}; }

void Reply::ItemSetting() {
    OnCommit([rows = document.Rows<Model::p_item>(), then = earnedWhenSent] {
        DataManager& data = Data();
        const Earnings now = Earnings::Now();
        for (const auto& row : rows) {
            if (row->item_id == Item::Gold) row->SetBalance(row->Balance() + now.gold - then.gold);
            if (row->item_id == Item::Elixir) row->SetBalance(row->Balance() + now.elixir - then.elixir);
            Put(data.item_list, row, row->item_id);
            const auto post = [](EVENT_TYPE type) { Post(type, &DataUpdateManager::Ins(), {}); };
            if (row->item_id == Item::Gold) post(GET_GOLD);
            if (row->item_id == Item::Elixir) post(GET_ELIXIR);
            if (row->item_id == Item::Dia) post(GET_DIA);
        }
    });
}

void Reply::StageSetting() {
    const auto position = document.Single<Model::p_stage>();
    if (!position) return;
    if (!Data().IsKnownPosition(*position)) throw JsonError("p_stage is no stage of the game");
    OnCommit([position] { Data().p_stage = position; });
}

void Reply::QuestSetting() { Merge(Data().p_quest_list, &Model::p_quest::quest_id); }
void Reply::UnitSetting() { Merge(Data().p_unit_list, &Model::p_unit::unit_id); }
void Reply::CostumeSetting() { Merge(Data().p_costume_list, &Model::p_costume::costume_id); }

void Reply::OrvanSkillSettingSetting() { Merge(Data().p_orvan_skill_list, &Model::p_orvan_skill::skill_id); }

void Reply::TreasureSetting() {
    OnCommit([rows = Rows<Model::p_treasure>()] {
        auto& treasures = Data().p_treasure_list;
        for (const auto& row : rows) {
            if (!treasures.Has(row->treasure_id)) DataUpdateManager::Ins().tmp_p_treasure = row;
            Put(treasures, row, row->treasure_id);
        }
    });
}

void Reply::ArtifactSetting() {
    OnCommit([rows = Rows<Model::p_artifact>()] {
        auto& artifacts = Data().p_artifact_list;
        DataUpdateManager::Ins().tmp_p_artifact = nullptr;
        for (const auto& row : rows) {
            Put(artifacts, row, row->artifact_id);
            DataUpdateManager::Ins().tmp_p_artifact = artifacts.Find(row->artifact_id);
        }
    });
}

void Reply::InfoSetting(std::shared_ptr<Model::p_info> row) {
    if (!row) return;
    OnCommit([row] {
        const auto before = std::exchange(Data().p_info, row);
        Data().RaiseInfo(*before);
    });
}

Model::List<Model::p_account> Reply::OtherAccounts(std::string_view table) const {
    const auto accounts = document.Rows<Model::p_account>(table);
    for (const auto& account : accounts) {
        account->account_id.clear();
        account->pw.clear();
    }
    return accounts;
}

Model::List<Model::p_guild_member> Reply::GuildMembers(std::string_view accounts) const {
    const auto members = document.Rows<Model::p_guild_member>();
    const auto all = OtherAccounts(accounts);
    for (const auto& member : members) member->FindAccount(all);
    return members;
}

void Reply::GuildDataSet() {
    for (const char* table : {"b_guild_system", "p_guild", "p_member_account", "p_guild_member",
                              "p_guild_request", "p_guild_treasure", "p_guild_mission", "p_member_costume"}) {
        document.Need(table);
    }
    DataManager& data = Data();
    Replace(data.GuildSystem);
    OnCommit([&data, guild = document.Single<Model::p_guild>(), members = GuildMembers("p_member_account")] {
        data.Guild = guild; // none: the player has left it
        data.p_guild_member_list = members;
        data.p_account->guild_name = guild ? guild->guild_name : ""; // the player's own line in rankings
    });
    Replace(data.p_guild_request_list);
    Replace(data.p_guild_treasure_list);
    Replace(data.p_guild_mission_list);
    Replace(data.p_guild_costume_list, "p_member_costume");
    OnCommit([&data] { data.p_account->SetLevelBounds(); }); // which a guild treasure lowers
}

void Reply::ServerTime() {
    if (!document.Has("serverTime")) return;
    OnCommit(
        [time = document.First<DateTime>("serverTime"), sent = sentAt] { Data().SetServerTime(time, sent); });
}

void Reply::NeedExplorers() const {
    const auto units = document.Rows<Model::p_unit>();
    for (const auto& slot : document.Rows<Model::p_explore>()) {
        if (slot->explore != Model::ExploreIdle && !Data().p_unit_list.Has(slot->unit_id) &&
            !FindFirst(units, &Model::p_unit::unit_id, slot->unit_id))
            throw JsonError("p_explore: the player has no unit " + std::to_string(slot->unit_id));
    }
}

void Reply::NeedJobs() const {
    const auto jobs = document.Rows<Model::p_build_effect>();
    for (const auto& builder : document.Rows<Model::p_builder>()) {
        if (!FindFirst(jobs, &Model::p_build_effect::builder_id, builder->builder_id))
            throw JsonError("p_builder: no job for the builder " + std::to_string(builder->builder_id));
    }
}
