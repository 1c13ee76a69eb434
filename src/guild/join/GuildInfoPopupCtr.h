#pragma once

#include "guild/GuildPopup.h"
#include "guild/join/ListedGuild.h"

/// Shows a guild to a player who isn't a member.
class GuildInfoPopupCtr : public GuildPopup {
public:
    void OnCreate() override;
    void OpenFromGuildListPanel(const ListedGuild& listed) { Show(listed, true); }
    void OpenFromWaitToJoinGuildListPanel(const ListedGuild& listed) { Show(listed, false); }

private:
    void Show(const ListedGuild& listed, bool mayJoin);
    void ClickConfirmButton();

    std::shared_ptr<Model::p_guild> guildInfo;
    WeakRef<Object> goConfirmButton;
    WeakRef<Label> confirmLabel;
    WeakRef<Object> goAsked; // shown in the button's place after the player has asked to join
    WeakRef<Portrait> portrait;
    WeakRef<Label> masterNameLabel;
    WeakRef<Label> guildLevelLabel;
    WeakRef<Label> guildNameLabel;
    WeakRef<Label> currentMemberCount;
    WeakRef<Label> maxMemberCount;
    WeakRef<Label> guildAboutLabel;
    WeakRef<Label> JoinConditionLabel;
};

/// Asks the player to confirm, then joins the guild or applies to it.
class GuildJoinConfirmPopupCtr : public GuildDialog {
public:
    using GuildDialog::Open;
    void Open(std::shared_ptr<Model::p_guild> guild);

private:
    void OnConfirm() override;
    void OnAnswered(const Model::p_guild& guild, int code, const std::optional<GuildList>& asked);
    void ShowRequiredLevel(const Model::p_guild& refused);

    std::shared_ptr<Model::p_guild> guildInfo;
};
