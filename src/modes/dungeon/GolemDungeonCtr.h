#pragma once

#include "engine/ui/Table.h"
#include "modes/shared/ModeWindow.h"

/// The levels of the golem dungeon, a row each. The window closes for a run and opens again after it.
class GolemDungeonCtr : public ModeWindow {
public:
    void OnCreate() override;
    void Open() override;
    void Refresh() override;

private:
    void Reopen();

    WeakRef<Table> table;
};
