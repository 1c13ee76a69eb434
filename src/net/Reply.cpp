#include "net/Reply.h"

#include "core/state/EventManager.h"
#include "core/state/ItemRules.h"
#include "net/DataUpdateManager.h"

void Reply::ItemSetting() {
    Note([rows = document.Rows<Model::p_item>(), gold = goldBefore, elixir = elixirBefore] {
        DataManager& data = DataManager::Ins();
        for (const auto& row : rows) {
            if (row->item_id == Item::Gold) row->SetBalance(row->Balance() + data.Gained(Item::Gold) - gold);
            if (row->item_id == Item::Elixir)
                row->SetBalance(row->Balance() + data.Gained(Item::Elixir) - elixir);
            Put(data.item_list, row, row->item_id);
            const auto tell = [](EVENT_TYPE type) {
                EventManager::Ins().PostNotification(type, &DataUpdateManager::Ins(), {});
            };
            if (row->item_id == Item::Gold) tell(GET_GOLD);
            if (row->item_id == Item::Elixir) tell(GET_ELIXIR);
            if (row->item_id == Item::Dia) tell(GET_DIA);
        }
    });
}

void Reply::QuestSetting() { Merge(DataManager::Ins().p_quest_list, &Model::p_quest::quest_id); }
void Reply::UnitSetting() { Merge(DataManager::Ins().p_unit_list, &Model::p_unit::unit_id); }
void Reply::CostumeSetting() { Merge(DataManager::Ins().p_costume_list, &Model::p_costume::costume_id); }

void Reply::OrvanSkillSettingSetting() {
    Merge(DataManager::Ins().p_orvan_skill_list, &Model::p_orvan_skill::skill_id);
}

void Reply::TreasureSetting() {
    Note([rows = document.Rows<Model::p_treasure>()] {
        auto& treasures = DataManager::Ins().p_treasure_list;
        for (const auto& row : rows) {
            if (!treasures.Has(row->treasure_id)) DataUpdateManager::Ins().tmp_p_treasure = row;
            Put(treasures, row, row->treasure_id);
        }
    });
}

void Reply::ArtifactSetting() {
    Note([rows = document.Rows<Model::p_artifact>()] {
        auto& artifacts = DataManager::Ins().p_artifact_list;
        for (const auto& row : rows) {
            Put(artifacts, row, row->artifact_id);
            DataUpdateManager::Ins().tmp_p_artifact = artifacts.Find(row->artifact_id);
        }
    });
}

void Reply::ServerTime() {
    if (!document.Has("serverTime")) return;
    Note([time = document.First<DateTime>("serverTime")] {
        DataManager& data = DataManager::Ins();
        data.serverTime->reset_time = time;
        data.ServerTimeUpdate();
    });
}
