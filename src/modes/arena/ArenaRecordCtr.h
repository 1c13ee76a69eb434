#pragma once

#include "engine/ui/Table.h"
#include "modes/arena/ArenaPlayer.h"
#include "shell/ScreenCtr.h"

/// A row for one duel, from the player's side.
class PF_ArenaRecordCtr : public ArenaPlayer {
public:
    void init(const std::shared_ptr<Model::p_arena_record>& record);
};

/// The player's last duels, those begun by others too; the newest first.
class ArenaRecordCtr : public ScreenCtr {
public:
    void OnCreate() override { Bind(table, "ScrollView/Table"); }
    void Open() override;

private:
    WeakRef<Table> table;
};
