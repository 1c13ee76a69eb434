#pragma once

#include "guild/GuildPopup.h"
#include "guild/GuildRows.h"
#include "guild/join/ListedGuild.h"

/// The player's requests that wait for a guild's answer.
class WaitToJoinGuildListPanelCtr : public PopupCtr {
public:
    void OnCreate() override;
    /// Asks the server for the player's requests and shows them.
    void Open() override;
    /// Shows the requests that a reply has just brought.
    void Open(const GuildList& asked);
    void ClickClose(Object* button) override;
    void Withdraw(int request_id);

private:
    void UpdateWaitToJoinGuildList(std::optional<GuildList> asked);

    WeakRef<GuildRows> rows;
    WeakRef<Object> goEmpty;
};

class WaitToJoinItemCtr : public ListedGuildRow {
public:
    void OnCreate() override;
    void Init(const ListedGuild& shown, int request_id);

private:
    void ClickGuildInfoButton();
    void ClickCancelButton();

    int requestId = 0;
};

/// Asks before a request is withdrawn.
class GuildJoinCancelPopupCtr : public GuildDialog {
public:
    using GuildDialog::Open;
    void Open(const Model::p_guild& guild, int request_id);

private:
    void OnConfirm() override;

    int requestId = 0;
};
