#pragma once

#include "core/state/EventManager.h"
#include "shell/popups/PopupCtr.h"

/// Covers the tabs while a mode is fought, and catches all taps, so that nothing else can be opened until the
/// mode is left.
class FightOverlay : public ScreenCtr {
protected:
    /// Closes all screens, then covers the tabs. Called when the player joins the mode.
    void CoverTabs();
    /// Called at the mode's end event.
    void UncoverTabs();
    /// Ends the mode with a message in place of the result, which the server hasn't accepted.
    void LeaveWithoutResult(EVENT_TYPE endEvent);
};

/// Shows what a fight has brought. Its button "ButtonConfirm" and the back key leave the mode.
class ResultPopup : public PopupCtr {
public:
    void OnCreate() override;
    void ClickClose(Object* button) override;

protected:
    explicit ResultPopup(EVENT_TYPE endEvent)
        : endEvent(endEvent) {}

private:
    EVENT_TYPE endEvent;
};
