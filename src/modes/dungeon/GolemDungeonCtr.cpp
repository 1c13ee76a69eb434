#include "modes/dungeon/GolemDungeonCtr.h"

#include "core/state/DataManager.h"
#include "modes/dungeon/GolemDungeonInfoCtr.h"
#include "shell/UIManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(GolemDungeonCtr);

void GolemDungeonCtr::OnCreate() {
    ModeWindow::OnCreate();
    Bind(table, "ScrollView/Table");
    // The overlay of a run closes it with the tabs. After a sweep it is there before the sweep's result.
    EventManager::Ins().AddListener({GOLEMDUNGEON_END, GOLEMDUNGEON_SWEEP_RESULT_POPUP_OPEN},
                                    {this, &GolemDungeonCtr::ComeBack});
}

void GolemDungeonCtr::Open() {
    const auto& levels = Data().r_dungeon_list;
    const auto rows = TableRows<GolemDungeonInfoCtr>(table->object(), levels.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->init(levels[i]);
    table->Reposition();
    ModeWindow::Open();
}

void GolemDungeonCtr::ComeBack() {
    Ui().ContentsOpen();
    Open();
}
