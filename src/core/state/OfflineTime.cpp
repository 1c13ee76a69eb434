// The offline time. The server forgets it once it has reported it to the device. From then on only the device
// knows what the player is owed for it.

#include "core/model/FixedNumbers.h"
#include "core/state/DataManager.h"
#include "core/state/LocalCopy.h"
#include "engine/Preferences.h"

#include <nlohmann/json.hpp>

void DataManager::AddOfflineTime(int seconds) {
    if (seconds <= longestUnpaidOfflineTime) return;
    offline_time += seconds;
    SaveOfflineTime();
}

void DataManager::BeginOfflinePayment() { offlinePayment_ = {offline_time, ""}; }

void DataManager::SetOfflinePaymentKey(const std::string& requestKey) {
    offlinePayment_.requestKey = requestKey;
    SaveOfflineTime();
}

void DataManager::EndOfflinePayment(bool isPaid) {
    if (isPaid) offline_time -= offlinePayment_.seconds;
    offlinePayment_ = {};
    SaveOfflineTime();
}

/// The name of the preference with what a player is owed. Each player has one, as another may sign in before
/// the first is paid.
static std::string CopyName(int player_uid) { return "p_absence_" + std::to_string(player_uid); }

void DataManager::LoadOfflineTime() {
    offline_time = 0;
    offlinePayment_ = {};
    const int player = p_account->player_uid;
    const std::string formerName = "p_absence"; // from when all players shared one
    for (const std::string& name : {formerName, CopyName(player)})
        ReadCopy(name, player, [this](const Row& row) {
            offline_time = row.Get<int>("seconds");
            offlinePayment_ = {row.Get<int>("paid"), row.Get<std::string>("question")};
        });
}

void DataManager::SaveOfflineTime() const {
    SaveCopy(CopyName(p_account->player_uid), {{"player_uid", p_account->player_uid},
                                               {"seconds", offline_time},
                                               {"paid", offlinePayment_.seconds},
                                               {"question", offlinePayment_.requestKey}});
    Preferences::Save(); // the program may be killed at any moment
}
