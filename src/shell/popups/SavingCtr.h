#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Table.h"
#include "shell/ScreenCtr.h"

/// The dark screen behind which the game runs on without being drawn. It shows the time, how far the battle
/// has come, and which free rewards are waiting.
class SavingCtr : public ScreenCtr {
public:
    void Init() override;
    void Open() override;
    void Close() override;
    void Refresh() override;
    /// Shows how far the battle is on its way to the stage's boss: `cur` of `max` fields.
    void SetField(int cur, int max);

    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void Switch(bool on);
    Routine ShowTime();
    Routine ShowRewards();

    WeakRef<Label> time;
    WeakRef<Label> stage;
    WeakRef<Table> table;
    int curField = 1;
    int maxField = 10;
};
