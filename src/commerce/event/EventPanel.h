#pragma once

#include "shell/popups/PopupCtr.h"

/// The panel of one event, which takes the place of the list of events while it shows.
class EventPanel : public PopupCtr {
public:
    using PopupCtr::Init;
    /// Loads the panel's data, then opens it. `closeAction` brings the list back.
    void Init(Callback<> closeAction);
    /// Closes the panel without a sound, and without going back to the list.
    void Close() override;
    void ClickClose(Object* button) override;

    void OnCreate() override;

protected:
    /// Requests the panel's data, and passes the result to `OnLoaded`.
    virtual void Load();
    void OnLoaded(int result);
    virtual void Fill() = 0;
    /// Lets the back key return to the list while the panel still waits for its data, which may never come.
    void AddToBackStack();
    void BackToList();

private:
    Callback<> closeAction; // none once the player has left the panel, which a late reply mustn't open
};

/// Shows a message about a reward that has gone to the mailbox, and marks the mail as new.
void AnnounceMail(std::string_view messageKey);
/// Shows a message about the result of claiming a quest's reward.
void AnnounceClaim(int event_id, int result);
