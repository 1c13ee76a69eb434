#pragma once

#include "engine/ui/TextInput.h"
#include "guild/GuildPopup.h"
#include "shell/widgets/TwoStateButton.h"

/// Writes the notice, which the members read in the lobby.
class WriteNoticePopupCtr : public GuildConfirmPopup {
public:
    void OnCreate() override;
    void Open() override { Edit(NOTICE, ""); }

protected:
    enum TEXT_TYPE { NOTICE = 1, COMMENT };
    /// Opens the popup with `text` in the input. It can't be sent unchanged.
    void Edit(TEXT_TYPE edited, const std::string& text);

private:
    void CheckText();
    void OnConfirm() override;
    void OnAnswered(const std::string& sent);

    TEXT_TYPE type = NOTICE;
    std::string defaultString;
    WeakRef<TextInput> input;
    WeakRef<TwoStateButton> confirmButton;
};

/// Writes the comment, which outsiders read.
class WirteCommentPopupCtr : public WriteNoticePopupCtr {
public:
    void Open() override;
};
