#pragma once

#include "core/model/Model.h"
#include "guild/GuildPopup.h"

/// Asks before a member is appointed, dismissed, expelled or made master.
class GuildManagingConfirmPopupCtr : public GuildDialog {
public:
    enum POPUP_TYPE { VICE_MASTER, FIRE_MEMEBER, MASTER_ABANDONMENT };

    void OnCreate() override;
    using GuildDialog::Open;
    void Open(POPUP_TYPE aPopupType, std::shared_ptr<Model::p_guild_member> aTargetMember);

private:
    void Ask(std::string_view titleKey, std::string_view questionKey);
    void OnConfirm() override;
    void OnAnswered(POPUP_TYPE asked, int code);

    POPUP_TYPE type = VICE_MASTER;
    std::shared_ptr<Model::p_guild_member> memberInfo;
    WeakRef<Label> title;
    WeakRef<Label> nameLabel;
};

/// Asks before the player leaves the guild.
class GuildLeaveConfirmPopupCtr : public GuildDialog {
public:
    void Open() override;

private:
    void OnConfirm() override;
    void OnAnswered(int code);
};
