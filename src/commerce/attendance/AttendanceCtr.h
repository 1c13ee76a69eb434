#pragma once

#include "engine/ui/Table.h"
#include "shell/popups/PopupCtr.h"

/// The attendance board: a reward for each day on which the player comes. The rewards arrive by mail.
class AttendanceCtr : public PopupCtr {
public:
    void Init() override;
    void Open() override;

    void OnCreate() override;

private:
    void OnNewDay();
    void ShowToday();
    void SetCell();

    WeakRef<Table> table;
};
