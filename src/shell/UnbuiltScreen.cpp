/*
 * Opens its object, or with a caption leaves it closed and sends a line to `getRewardLineCtr`.
 */
#include "shell/UnbuiltScreen.h"

#include "core/state/Message.h"
#include "engine/Fields.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/widgets/GetRewardLineCtr.h"

COMPONENT(UnbuiltScreen);

void UnbuiltScreen::Fields(FieldList& field) { field("caption", caption); }

void UnbuiltScreen::Open() {
    if (caption.empty()) return ScreenCtr::Open();
    // The inner lookup turns the key into a name, which the outer one inserts.
    SceneManager::Ins().uiManager->getRewardLineCtr->ShowLine(
        Message::GetMessage("CAPTION_UNBUILT", {Message::GetMessage(caption)}));
}
