#pragma once

#include "guild/GuildPanels.h"
#include "guild/GuildRules.h"
#include "shell/popups/PopupCtr.h"

/// The guild's screen. It shows the side for members or the one for players without a guild, and lets the
/// hero's bonuses and the chat follow the membership.
class GuildCtr : public PopupCtr {
public:
    void Init() override;
    /// Reloads the guild, then chooses the side.
    void Open() override;
    void Close() override { CloseGuildPanel(); }
    void CloseGuildPanel();
    /// Closes all panels and shows the side that fits the records.
    void OpenState();
    /// Reloads what changes with the day, if the guild's screen is open.
    void OnNewDay();
    /// Opens the selection of units for a raid battle, if the raid's lobby shows.
    void ClickTest2();

    /// Every handler of a reply that only members get calls this first, since any such reply may show that
    /// the player has been expelled. If so, this tells the player, closes the screen and returns true.
    /// `isExpelled`: whether the reply's code says so.
    [[nodiscard]] bool CloseIfExpelled(bool isExpelled = false);
    /// Called when the player has left or disbanded the guild.
    void EndMembership();
    /// Shows the guild that has accepted the player meanwhile, if one has.
    void OpenIfJoined();

    // None before the first opening
    WeakRef<GuildPanels> panels;
    WeakRef<ScreenCtr> guildRaidMainPopupCtr;
    WeakRef<ScreenCtr> guildRaidUnitSelectPopupCtr;

    /// Says that the result of a raid battle couldn't be reported. The news of an expulsion closes it.
    WeakRef<Object> raidErrorMessage;

private:
    void InitUI();
    void OnReloaded();
    void ClickCloseButton(Object* button);
    void FireFromGuild();
    void CloseForMembers();
    void PostChangedBonuses();

    Guilds::Bonuses bonuses; // as last announced to the hero and the quests
};

/// The guild's screen and its panels, in the main scene.
GuildCtr& GuildScreen();
inline GuildPanels& GuildUi() { return *GuildScreen().panels; }
