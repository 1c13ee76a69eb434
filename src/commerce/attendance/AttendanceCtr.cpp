/*
 * Shows the attendance board and looks after its "new" mark. Init sets the mark from the player's
 * record; opening the board, or a new day while it is open, clears the mark, tells the server and
 * fills one cell for each day. The cells keep no state of their own, but compare their day with
 * attendance_day.
 */
#include "commerce/attendance/AttendanceCtr.h"

#include "commerce/RewardBox.h"
#include "core/state/DataManager.h"
#include "engine/ui/TouchArea.h"
#include "net/DataUpdateManager.h"
#include "shell/UIManager.h"
#include "shell/widgets/TableRows.h"

/// One day of the board.
class AttendanceItem : public Component {
public:
    void Fill(const Model::r_attendance& day) {
        const int today = Data().p_attendance->attendance_day;
        Find<Label>("Day")->SetText(std::to_string(day.attendance_day));
        Find<RewardBox>("Background")->Show(day.reward_id, CountText(std::to_string(day.reward_amount)));
        // With attendance_day at 3, days 1 and 2 are checked, day 3 is selected, and day 4 shows
        // neither.
        Find("ObjCheck")->SetActive(day.attendance_day < today);
        Find("ObjSelect")->SetActive(day.attendance_day == today);
    }
};

COMPONENT(AttendanceItem);
COMPONENT(AttendanceCtr);

void AttendanceCtr::OnCreate() {
    Bind(table, "Popup/Table");
    BindClick(this, "Popup/CloseButton", &AttendanceCtr::ClickClose);
    BindClick(this, "BlackBG", &AttendanceCtr::ClickClose);
}

void AttendanceCtr::Init() {
    Ui().SetAttedanceNew(Data().p_attendance->isNew == 1);
    EventManager::Ins().AddListener(NEW_DAY, {this, &AttendanceCtr::OnNewDay});
}

void AttendanceCtr::OnNewDay() {
    // A closed board leaves isNew alone, so a day counts as seen only when the player has the
    // board open.
    if (Showing()) ShowToday();
}

void AttendanceCtr::Open() {
    ShowToday();
    PopupCtr::Open();
}

void AttendanceCtr::ShowToday() {
    // A reference, so that clearing it changes the shared record. Opening the board again on the
    // same day then sends no second confirmation.
    if (int& isNew = Data().p_attendance->isNew; isNew == 1) {
        isNew = 0;
        Ui().SetAttedanceNew(false);
        DataUpdateManager::Ins().ConfirmAttendance({});
    }
    SetCell();
}

void AttendanceCtr::SetCell() {
    const auto& days = Data().r_attendance_list;
    const auto cells = ShowRows<AttendanceItem>(*table, days.size());
    for (size_t i = 0; i < days.size(); ++i) cells[i]->Fill(*days[i]);
}
