#pragma once

#include "core/tool/BalanceTables.h"
#include "engine/Object.h"

/// A developer's tool in a scene of its own: its buttons make growth tables and post them to the balance
/// server on the developer's machine. To open it: ./play --scene tool/BalanceScene
class Test : public Component {
public:
    void OnStart() override;

private:
    void InsertOrvanCostData();
    void InsertOrvanStatData();
    void InsertQuestCostData();
    void InsertTreasureCostData();
    void TestClick();

    std::vector<BalanceTables::levelcost> levelcost_list; // every press adds to it
};
