// The time away. The server forgets an absence in the moment in which it tells of it; from then on only this
// device knows what is owed for it.

#include "core/state/DataManager.h"
#include "core/state/LocalCopy.h"
#include "engine/Preferences.h"

#include <nlohmann/json.hpp>

void DataManager::AddAbsence(int seconds) {
    if (seconds <= LongestGlance) return;
    offline_time += seconds;
    SaveAbsence();
}

void DataManager::BeginAbsencePayment() { absencePayment_ = {offline_time, ""}; }

void DataManager::NoteAbsencePayment(const std::string& question) {
    absencePayment_.question = question;
    SaveAbsence();
}

void DataManager::EndAbsencePayment(bool isPaid) {
    if (isPaid) offline_time -= absencePayment_.seconds;
    absencePayment_ = {};
    SaveAbsence();
}

static constexpr auto copyName = "p_absence";

void DataManager::LoadAbsence() {
    offline_time = 0;
    absencePayment_ = {};
    ReadCopy(copyName, p_account->player_uid, [this](const Row& row) {
        offline_time = row.Get<int>("seconds");
        absencePayment_ = {row.Get<int>("paid"), row.Get<std::string>("question")};
    });
}

void DataManager::SaveAbsence() const {
    SaveCopy(copyName, {{"player_uid", p_account->player_uid},
                        {"seconds", offline_time},
                        {"paid", absencePayment_.seconds},
                        {"question", absencePayment_.question}});
    Preferences::Save(); // the program may be killed at any moment
}
