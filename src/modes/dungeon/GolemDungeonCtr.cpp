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
    // That may have been the last advert.
    EventManager::Ins().AddListener({GOLEMDUNGEON_JOIN_AFTER_AD, GOLEMDUNGEON_SWEEP_AFTER_AD},
                                    {this, &GolemDungeonCtr::Refresh});
}

void GolemDungeonCtr::Open() {
    Refresh();
    ModeWindow::Open();
}

void GolemDungeonCtr::Refresh() {
    const auto& levels = Data().r_dungeon_list;
    const auto rows = ShownRows<GolemDungeonInfoCtr>(*table, levels.size());
    for (size_t i = 0; i < rows.size(); ++i) rows[i]->init(levels[i]);
}

void GolemDungeonCtr::ComeBack() {
    Ui().ContentsOpen();
    Open();
}
