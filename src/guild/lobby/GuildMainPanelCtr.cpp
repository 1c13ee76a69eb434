/*
 * Switches between the lobby, food gathering and the missions. Taps and OpenMainLobby both end in
 * SetMainPanel, which records the state and marks the tab before it opens the chosen view. The
 * lobby and the missions belong to this panel, while food gathering is taken from GuildUi.
 */
#include "guild/lobby/GuildMainPanelCtr.h"

#include "guild/GuildCtr.h"
#include "guild/food/FoodGatheringPanelCtr.h"
#include "shell/services/SoundManager.h"

COMPONENT(GuildMainPanelCtr);

void GuildMainPanelCtr::OnCreate() {
    Bind(goTabButtonRoot, "TabButton");
    Bind(guildMainLobbyCtr, "Lobby");
    Bind(guildMainMissionCtr, "Mission");
    const auto tapped = [this](int tab) {
        if (tab != FOOD_GATHERING) SoundManager::Click(); // food gathering plays it when its list arrives
        SetMainPanel(tab);
    };
    // A button's position becomes its GUILD_MAIN_STATE, so the order must match the enum. The row
    // is silent because tapped plays the sound.
    tabs.Bind(*this, {"TabButton/LobbyButton", "TabButton/FoodGatheringButton", "TabButton/MissionButton"},
              TabRow::listLook, {this, tapped}, SoundManager::Silent);
}

void GuildMainPanelCtr::Open() {
    SoundManager::Click();
    ScreenCtr::Open();
    OpenMainLobby();
}

void GuildMainPanelCtr::SetMainPanel(int tab) {
    // Set before the view opens, since the lobby compares it when a late answer arrives.
    state = GUILD_MAIN_STATE(tab);
    tabs.Select(tab);
    goTabButtonRoot->SetActive(state != FOOD_GATHERING); // food gathering has tabs of its own
    guildMainLobbyCtr->Close();
    guildMainMissionCtr->Close();
    // Indexed by tab, so this too follows the enum: 2 is MISSION.
    const WeakRef<ScreenCtr> contents[] = {guildMainLobbyCtr, GuildUi().foodGatheringPanelCtr,
                                           guildMainMissionCtr};
    contents[tab]->Open();
}
