#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "guild/lobby/GuildHistoryFeed.h"
#include "guild/lobby/GuildRoom.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/TwoStateButton.h"

/// Sums up the player's guild, and leads to all that can be done in it.
class GuildMainLobbyCtr : public ScreenCtr {
public:
    void OnCreate() override;
    /// If the master has long been away, the server first looks for another one.
    void Open() override;
    void UpdateGuildInfo();
    void UpdateButtons();

private:
    void OnMasterChecked(int code);
    void Show();

    void ClickGuildMemberButton();
    void ClikcGuildManagementButton();
    void ClickNoticeButton();
    void ClickEffectButton();
    void ClickAttendanceButton();
    void ClickTreasureButton();

    WeakRef<Label> guildNameLabel;
    WeakRef<Label> guildLevelLabel;
    WeakRef<ProgressBar> expProgressBar;
    WeakRef<Label> masterNameLabel;
    WeakRef<Label> noticeLabel;
    WeakRef<Object> goNoNotice;
    WeakRef<Label> memberCountLabel;
    WeakRef<Object> goMasterButtons;
    WeakRef<TwoStateButton> attendanceButton;
    WeakRef<GuildRoom> room;
    WeakRef<GuildHistoryFeed> feed;
};
