#pragma once

#include "guild/GuildRows.h"
#include "guild/join/ListedGuild.h"
#include "shell/popups/PopupCtr.h"

/// The player's requests that wait for a guild's answer.
class WaitToJoinGuildListPanelCtr : public PopupCtr {
public:
    void OnCreate() override;
    /// Asks the server for them,
    void Open() override;
    /// or shows those that a reply has just brought.
    void Open(const GuildList& asked);
    void ClickClose(Object* button) override;
    void Withdraw(int request_id);

private:
    void UpdateWaitToJoinGuildList(std::optional<GuildList> asked);

    Ref<GuildRows> rows;
    Ref<Object> goEmpty;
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

/// Asks before a request is withdrawn. It has no entry on the back key, and goes with the list.
class GuildJoinCancelPopupCtr : public ScreenCtr {
public:
    void OnCreate() override;
    using ScreenCtr::Open;
    void Open(const Model::p_guild& guild, int request_id);

private:
    void ClickConfirmButton();
    void ClickCancelButton();

    Ref<Label> infoText;
    int requestId = 0;
};
