#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "guild/lobby/GuildHistoryFeed.h"
#include "guild/lobby/GuildRoom.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/LitButton.h"

/// The player's guild at a glance, and the way to all that can be done in it.
class GuildMainLobbyCtr : public ScreenCtr {
public:
    void OnCreate() override;
    /// If the master has long been away, the server first looks for another one.
    void Open() override;
    void UpdateGuildInfo();
    void UpdateButtons();

private:
    void MasterChecked(int code);
    void Show();

    void ClickGuildMemberButton();
    void ClikcGuildManagementButton();
    void ClickNoticeButton();
    void ClickEffectButton();
    void ClickAttendanceButton();
    void ClickTreasureButton();

    Ref<Label> guildNameLabel;
    Ref<Label> guildLevelLabel;
    Ref<ProgressBar> expProgressBar;
    Ref<Label> masterNameLabel;
    Ref<Label> noticeLabel;
    Ref<Object> goNoNotice;
    Ref<Label> memberCountLabel;
    Ref<Object> goMasterButtons;
    Ref<LitButton> attendanceButton;
    Ref<GuildRoom> room;
    Ref<GuildHistoryFeed> feed;
};
