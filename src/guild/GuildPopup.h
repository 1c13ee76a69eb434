#pragma once

#include "engine/ui/Label.h"
#include "shell/popups/PopupCtr.h"
#include "shell/widgets/Waiting.h"

/// A popup of the guild's screen: the style <GuildPopup>. While its request is pending its buttons do
/// nothing; the back key still closes it.
class GuildPopup : public PopupCtr {
public:
    void OnCreate() override;
    void ClickClose(Object* button) override;

protected:
    Pending request;
};

/// A popup with a confirm button, which calls OnConfirm() unless a request is pending.
class GuildConfirmPopup : public GuildPopup {
public:
    void OnCreate() override;

protected:
    virtual void OnConfirm() = 0;
    /// Closes the popup when its request is answered, unless it was closed meanwhile.
    void CloseAnswered() {
        if (requestOpening) Close();
    }

    WeakRef<Opening> requestOpening; // in which the last request was sent

private:
    void ClickConfirmButton();
};

/// A popup that asks a question: the style <GuildDialog>.
class GuildDialog : public GuildConfirmPopup {
public:
    void OnCreate() override;

protected:
    void Ask(const std::string& question);

private:
    WeakRef<Label> infoText;
};
