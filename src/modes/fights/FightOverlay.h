#pragma once

#include "core/state/EventManager.h"
#include "shell/popups/PopupCtr.h"

/// What stands in the place of the tabs while a mode is fought. It takes all taps, so that nothing else can
/// be opened until the mode is left.
class FightOverlay : public ScreenCtr {
protected:
    /// At the mode's join.
    void CoverTabs();
    /// At its end event.
    void UncoverTabs();
    /// The server hasn't taken the result, so there is none to show.
    void LeaveWithoutResult(EVENT_TYPE endEvent);
};

/// What a fight has brought. Its button "ButtonConfirm" and the back key leave the mode.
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
