#pragma once

#include "engine/ui/Sprite.h"
#include "guild/GuildPopup.h"
#include "net/DataUpdateManager.h"

/// The popup from which the master and the vice masters run the guild.
class GuildManagementPopupCtr : public GuildPopup {
public:
    void OnCreate() override;
    void Open() override;
    /// Redraws the popup and the lobby behind it, since the player may no longer lead the guild.
    void Refresh() override;

private:
    void BindOption(WeakRef<Sprite>& button, const std::string& option,
                    void (GuildManagementPopupCtr::*click)());
    void SetButtonStateByMemberState();
    void LoadApplicants();
    void OnApplicantsLoaded(std::optional<GuildApplicants> loaded);

    void ClickGuildJoinConditionSetButton();
    void ClickGuildCommentSetButton();
    void ClickMemberManagementSetButton();
    void ClickJoinManagingSetButton();
    void ClickDisbandButton();
    void ClickViceMasterAuthoritySetButton();

    std::optional<GuildApplicants> applicants; // none until they have arrived
    Pending loading;
    WeakRef<Sprite> guildJoinConditionSetButtonSprite;
    WeakRef<Sprite> guildCommentSetButtonSprite;
    WeakRef<Sprite> memberManagementSetButtonSprite;
    WeakRef<Sprite> joinManagingSetButtonSprite;
    WeakRef<Sprite> disbandButtonSprite;
    WeakRef<Sprite> viceMasterAuthoritySetButtonSprite;
    WeakRef<Label> guildJoinConditionLabel;
    WeakRef<Label> joinManagingConditionLabel;
};

/// Asks before the master disbands the guild.
class GuildDismantlingConfirmPopupCtr : public GuildDialog {
public:
    void Open() override;

private:
    void OnConfirm() override;
    void OnAnswered(int code);
};
