#pragma once

#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"

/// The board of the days on which the player has come. It only shows: the rewards arrive by mail.
class AttendanceCtr : public PopupCtr {
public:
    void Init() override;
    void Open() override;

    void OnCreate() override;

private:
    void NewDay();
    void ShowToday();
    void SetCell();

    Ref<Table> table;
};
