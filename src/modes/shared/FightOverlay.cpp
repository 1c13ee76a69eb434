/*
 * Covers the tabs for the length of a fight and uncovers them again. A mode is left through its
 * end event, which is posted by a failed request as well as by a confirmed result.
 */
#include "modes/shared/FightOverlay.h"

#include "engine/ui/TouchArea.h"
#include "shell/UIManager.h"
#include "shell/popups/PopupManager.h"

void FightOverlay::CoverTabs() {
    Ui().OnOffChatBtn(false);
    // Comes before Open, so that it can't close this overlay too.
    Ui().AllClose();
    Ui().BGPanel->SetActive(false);
    Open();
}

void FightOverlay::UncoverTabs() {
    Ui().OnOffChatBtn(true);
    Ui().BGPanel->SetActive(true);
    Close();
}

void FightOverlay::LeaveWithoutResult(EVENT_TYPE endEvent) {
    Post(endEvent, this);
    ShowMessage("COMMON_REQUEST_FAILED");
}

void ResultPopup::OnCreate() { BindClick(this, "ButtonConfirm", &ResultPopup::ClickClose); }

void ResultPopup::ClickClose(Object*) {
    Close();
    Post(endEvent, this);
}
