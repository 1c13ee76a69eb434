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
    /// Shows the side that fits the records, and nothing else.
    void OpenState();
    /// Loads again what a day changes, if it shows.
    void NewDay();
    /// From the raid's lobby on to the choice of units.
    void ClickTest2();

    /// Any reply to a member may bring the news that the player is none any more, so each handler begins with
    /// this. It then tells the player, closes the screen and returns true. `isToldOut`: the reply's code says
    /// so.
    [[nodiscard]] bool CloseIfExpelled(bool isToldOut = false);
    /// The player has left or disbanded the guild.
    void EndMembership();
    /// Shows the guild that has taken the player in meanwhile, if one has.
    void OpenIfJoined();

    // From the first opening on
    Ref<GuildPanels> panels;
    Ref<ScreenCtr> guildRaidMainPopupCtr;
    Ref<ScreenCtr> guildRaidUnitSelectPopupCtr;

    Ref<Object> raidRefusal; // the message that gives way to the one that tells why

private:
    void InitUI();
    void Reloaded();
    void ClickCloseButton(Object* button);
    void FireFromGuild();
    void CloseForMembers();
    void TellChangedBonuses();

    Guilds::Bonuses bonuses; // as the hero and the quests know them
};

/// Those of the main scene.
GuildCtr& GuildScreen();
inline GuildPanels& GuildUi() { return *GuildScreen().panels; }
