#pragma once

#include "guild/GuildPopup.h"
#include "guild/join/ListedGuild.h"

/// A guild as outsiders see it.
class GuildInfoPopupCtr : public GuildPopup {
public:
    void OnCreate() override;
    void OpenFromGuildListPanel(const ListedGuild& listed) { Show(listed, true); }
    void OpenFromWaitToJoinGuildListPanel(const ListedGuild& listed) { Show(listed, false); }

private:
    void Show(const ListedGuild& listed, bool mayJoin);
    void ClickConfirmButton();

    std::shared_ptr<Model::p_guild> guildInfo;
    Ref<Object> goConfirmButton;
    Ref<Object> goAsked; // stands in the button's place
    Ref<Portrait> portrait;
    Ref<Label> masterNameLabel;
    Ref<Label> guildLevelLabel;
    Ref<Label> guildNameLabel;
    Ref<Label> currentMemberCount;
    Ref<Label> maxMemberCount;
    Ref<Label> guildAboutLabel;
    Ref<Label> JoinConditionLabel;
};

/// Asks once more, then joins the guild or applies to it.
class GuildJoinConfirmPopupCtr : public GuildQuestion {
public:
    using GuildQuestion::Open;
    void Open(std::shared_ptr<Model::p_guild> guild);

private:
    void Confirmed() override;
    void Answered(const Model::p_guild& guild, int code, const std::optional<GuildList>& asked);
    void TellLevel(const Model::p_guild& refused);

    std::shared_ptr<Model::p_guild> guildInfo;
};
