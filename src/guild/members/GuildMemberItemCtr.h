#pragma once

#include "core/model/Model.h"
#include "guild/members/GuildMemberPopupCtr.h"
#include "shell/widgets/Portrait.h"

/// One member in the list.
class GuildMemberItemCtr : public Component {
public:
    void OnCreate() override;
    /// Shows a member, with a button to choose it in any mode but the normal one.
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

/// When a member was last connected: "Online", or such as "3 days ago".
std::string LastConnectionText(TimeSpan away);
