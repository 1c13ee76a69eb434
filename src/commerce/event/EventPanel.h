#pragma once

#include "shell/popups/PopupCtr.h"

/// The panel of one event, which takes the place of the list of events while it shows.
class EventPanel : public PopupCtr {
public:
    using PopupCtr::Init;
    /// Opens it, as soon as it has its data. `closeAction` brings the list back.
    void Init(Call<> closeAction);
    /// Without a sound, and without going back to the list.
    void Close() override;
    void ClickClose(Object* button) override;

    void OnCreate() override;

protected:
    /// Asks the server for what the panel shows, and ends in `Loaded`.
    virtual void Load();
    void Loaded(int result);
    virtual void Fill() = 0;
    /// Lets the back key lead to the list already while the panel waits, and also if it waits in vain.
    void TakeBackKey();
    void BackToList();

private:
    Call<> closeAction; // none: nobody wants the panel, or not any more
};

/// A reward has gone to the mailbox.
void AnnounceMail(std::string_view messageKey);
/// Tells the player what has come of the claim of a quest of this event.
void AnnounceClaim(int event_id, int result);
