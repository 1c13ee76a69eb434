#include "core/state/DataManager.h"

#include "core/state/RequestTurn.h"
#include "engine/Preferences.h"
#include "engine/RandomText.h"
#include "engine/World.h"

#include <limits>

COMPONENT(DataManager);

DataManager& DataManager::Ins() { return Single<DataManager>(); }

void DataManager::OnCreate() {
    World::MakePersistent(object());
    ReadOptions();
}

void DataManager::ReadOptions() {
    const auto isOn = [](std::string_view key) { return Preferences::GetInt(key, 1) > 0; };
    optionChat = isOn("OptionChat");
    optionGuildChat = isOn("OptionGuildChat");
    optionWeeklyPush = isOn("OptionWeeklyPush");
    optionNightPush = isOn("OptionNightPush");
    optionTimeReward = isOn("OptionTimeReward");
    optionOfflineReward = isOn("OptionOfflineReward");
}

void DataManager::EndLogin() {
    loginId = RandomText(32);
    earns_ = true;
    RequestTurn::StartOver();
}

BigInteger DataManager::GetMarkItemAmount(int item_id) const {
    const auto item = item_list.Find(item_id);
    return item ? item->Balance() : 0;
}

int DataManager::GetItemAmount(int item_id) const {
    const auto item = item_list.Find(item_id);
    return item ? item->amount : 0;
}
