#pragma once

#include "engine/ui/Sprite.h"
#include "guild/GuildPopup.h"
#include "guild/GuildRows.h"

/// The members of the player's guild, and what the player's rank allows to do with them.
class GuildMemberPopupCtr : public GuildPopup {
public:
    /// What the player is choosing a member for.
    enum STATE { NORMAL, VICE_MASTER_SELECT, FIRE_MEMEBER_SELECT, MASTER_ABANDONMENT_SELECT };

    void OnCreate() override;
    using GuildPopup::Open;
    /// `isReflash`: whether to ask the server for the members first.
    void Open(bool isReflash);
    void Refresh() override {
        if (Showing()) Open(false);
    }

private:
    void BindMode(std::string_view path, STATE mode);
    void OnMasterChecked(int code);
    void UpdateGuildMemeberPopup(STATE mode);
    void UpdateButtons();
    void ClickSortButton();
    void ClickGuildLeave();

    STATE state = NORMAL;
    WeakRef<GuildRows> rows;
    WeakRef<Object> goEmpty;
    WeakRef<Label> memberCountLabel;
    WeakRef<Object> goGuildMasterButtonRoot;
    WeakRef<Object> goGuildViceMasterButtonRoot;
    WeakRef<Object> goGuildMemberButtonRoot;
    WeakRef<Sprite> viceMasterFireButtonSprite;
    std::vector<std::pair<WeakRef<Sprite>, STATE>> modeButtons;
};
