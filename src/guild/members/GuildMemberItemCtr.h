#pragma once

#include "core/model/Model.h"
#include "guild/members/GuildMemberPopupCtr.h"
#include "shell/widgets/Portrait.h"

/// One member in the list.
class GuildMemberItemCtr : public Component {
public:
    void OnCreate() override;
    /// Shows a member. `chosenFor`: what the button chooses the member for; NORMAL hides the button.
    void Init(std::shared_ptr<Model::p_guild_member> member, GuildMemberPopupCtr::STATE chosenFor);

private:
    void ClickSelectButton();

    std::shared_ptr<Model::p_guild_member> memberInfo;
    GuildMemberPopupCtr::STATE mode = GuildMemberPopupCtr::NORMAL;
    WeakRef<Portrait> portrait;
    WeakRef<Label> levelLabel;
    WeakRef<Label> memberNameLabel;
    WeakRef<Label> memberRankLabel;
    WeakRef<Label> guildFlagLabel;
    WeakRef<Label> connectTimeLabel;
    WeakRef<Object> goSelectButton;
};

/// When a member was last connected: "Online", or such as "3 days ago".
std::string LastConnectionText(TimeSpan away);
