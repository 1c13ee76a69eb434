/*
 * Hides the resource bar while a mode's window is open, and refreshes the open window on new items
 * or a new continent.
 */
#include "modes/shared/ModeWindow.h"

#include "engine/ui/TouchArea.h"
#include "shell/MainSceneState.h"
#include "shell/UIManager.h"
#include "shell/bars/ResourceInfoCtr.h"

void ModeWindow::OnCreate() {
    BindClick(this, "CloseButton", &ModeWindow::ClickClose);
    EventManager::Ins().AddListener({GET_ITEM, NEXT_CONTINENT}, {this, &ModeWindow::Update});
}

void ModeWindow::OnOpened() {
    resInfo = Ui().resInfo;
    resInfo->SetObject(false);
}

void ModeWindow::OnClosed() {
    const bool fightsWithoutBar =
        mainScene.IsFighting(Mode::Dungeon) || mainScene.IsFighting(Mode::Expedition);
    // The bar stays hidden if a dungeon or expedition fight is on. resInfo is unset until the
    // first opening.
    if (resInfo && !fightsWithoutBar) resInfo->SetObject(true);
}

void ModeWindow::Update() {
    if (Showing()) Refresh();
}
