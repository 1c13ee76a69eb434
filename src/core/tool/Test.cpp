#include "core/tool/Test.h"

#include "core/state/DataManager.h"
#include "core/state/ServerCalls.h"
#include "engine/ui/TouchArea.h"

#include <nlohmann/json.hpp>
COMPONENT(Test);

void Test::OnStart() {
    BindClick(this, "Button1", &Test::InsertOrvanCostData);
    BindClick(this, "Button2", &Test::InsertOrvanStatData);
    BindClick(this, "Button3", &Test::InsertQuestCostData);
    BindClick(this, "Button4", &Test::InsertTreasureCostData);
    BindClick(this, "Button5", &Test::TestClick);
}

template <class Row>
static void Upload(const std::string& endpoint, const char* key, const std::vector<Row>& rows) {
    nlohmann::ordered_json form;
    auto& list = form[key] = nlohmann::ordered_json::array();
    for (const Row& row : rows) list.push_back(ToJson(row));
    ServerCalls::Ins().PostToBalanceServer("api/Value/" + endpoint, std::move(form));
}

void Test::InsertOrvanCostData() {
    const auto rows = BalanceTables::OrvanCosts(500, 1.048f, 6001);
    levelcost_list.insert(levelcost_list.end(), rows.begin(), rows.end());
    Upload("InsertOrvanCostData", "levelcost", levelcost_list);
}

void Test::InsertOrvanStatData() {
    Upload("InsertOrvanStatData", "orvanstat_list", BalanceTables::OrvanStats());
}

void Test::InsertQuestCostData() {
    for (const auto& quest : Data().r_quest_list)
        Upload("InsertQuestCostData", "orvanstat_list", BalanceTables::QuestCosts(*quest));
}

void Test::InsertTreasureCostData() {
    for (const auto& treasure : Data().r_treasure_list)
        Upload("InsertTreasureCostData", "orvanstat_list", BalanceTables::TreasureCosts(*treasure));
}

void Test::TestClick() { ServerCalls::Ins().PostToBalanceServer("api/Test/TestEX", {{"player_uid", 1}}); }
