#pragma once

#include "shell/ScreenCtr.h"
#include "shell/widgets/TabRow.h"

/// The side for members: the lobby, food gathering and the missions, one at a time.
class GuildMainPanelCtr : public ScreenCtr {
public:
    enum GUILD_MAIN_STATE { LOBBY, FOOD_GATHERING, MISSION } state = LOBBY;

    void OnCreate() override;
    void Open() override;
    void OpenMainLobby() { SetMainPanel(LOBBY); }

private:
    void SetMainPanel(int tab);

    TabRow tabs;
    WeakRef<Object> goTabButtonRoot;
    WeakRef<ScreenCtr> guildMainLobbyCtr;
    WeakRef<ScreenCtr> guildMainMissionCtr;
};
