#pragma once

#include "core/model/Model.h"
#include "guild/members/GuildMemberPopupCtr.h"
#include "shell/widgets/Portrait.h"

/// One member in the list.
class GuildMemberItemCtr : public Component {
public:
    void OnCreate() override;
    /// In any mode but the normal one it can be chosen.
    void Init(std::shared_ptr<Model::p_guild_member> member, GuildMemberPopupCtr::STATE chosenFor);

private:
    void ClickSelectButton();

    std::shared_ptr<Model::p_guild_member> memberInfo;
    GuildMemberPopupCtr::STATE mode = GuildMemberPopupCtr::NORMAL;
    Ref<Portrait> portrait;
    Ref<Label> levelLabel;
    Ref<Label> memberNameLabel;
    Ref<Label> memberRankLabel;
    Ref<Label> guildFlagLabel;
    Ref<Label> connectTimeLabel;
    Ref<Object> goSelectButton;
};

/// "3 days ago", down to "Online".
std::string LastConnectionText(TimeSpan away);
