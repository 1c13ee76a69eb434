#include "modes/dungeon/GolemDungeonCtr.h"

#include "core/state/DataManager.h"
#include "modes/dungeon/GolemDungeonInfoCtr.h"
#include "shell/UIManager.h"
#include "shell/widgets/TableRows.h"

COMPONENT(GolemDungeonCtr);

void GolemDungeonCtr::OnCreate() {
    ModeWindow::OnCreate();
    Bind(table, "ScrollView/Table");
    // Opens the window again after a run, which has closed it with all tabs, and before the result of a
    // sweep.
    EventManager::Ins().AddListener({GOLEMDUNGEON_END, GOLEMDUNGEON_SWEEP_RESULT_POPUP_OPEN},
                                    {this, &GolemDungeonCtr::Reopen});
    // Refreshes the rows, since the advert may have been the last one.
    EventManager::Ins().AddListener({GOLEMDUNGEON_JOIN_AFTER_AD, GOLEMDUNGEON_SWEEP_AFTER_AD},
                                    {this, &GolemDungeonCtr::Refresh});
}

void GolemDungeonCtr::Open() {
    Refresh();
    ModeWindow::Open();
}

void GolemDungeonCtr::Refresh() {
    const auto& levels = Data().r_dungeon_list;
    const auto rows = ShowRows<GolemDungeonInfoCtr>(*table, levels.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->init(levels[i]);
}

void GolemDungeonCtr::Reopen() {
    Ui().ContentsOpen();
    Open();
}
