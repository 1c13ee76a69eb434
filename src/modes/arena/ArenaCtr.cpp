#include "modes/arena/ArenaCtr.h"

#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"

COMPONENT(ArenaCtr);

void ArenaCtr::OnCreate() {
    ModeWindow::OnCreate();
    Bind(panels[Opponents], "ArenaBattle");
    Bind(panels[Records], "ArenaRecord");
    Bind(panels[Ranking], "ArenaRanking");
    tabs.Bind(*this, {"Button/ArenaBattle", "Button/ArenaRecord", "Button/ArenaRanking"}, TabRow::windowLook,
              {this, &ArenaCtr::TabClick});
    EventManager::Ins().AddListener(ARENA_BATTLE_JOIN, {this, &ArenaCtr::Close});
    EventManager::Ins().AddListener(ARENA_BATTLE_END, {this, &ArenaCtr::Open});
}

void ArenaCtr::TabClick(int tab) {
    tabs.Light(shown);
    Load(Tab(tab));
}

void ArenaCtr::Load(Tab tab) {
    constexpr std::array calls{&DataUpdateManager::GetArenaData, &DataUpdateManager::GetArenaRecordData,
                               &DataUpdateManager::GetArenaRankingData};
    SceneManager::Ins().SetClickPrevention(true); // a call that fails lifts it itself
    (DataUpdateManager::Ins().*calls[tab])({this, [this, tab] { Loaded(tab); }});
}

void ArenaCtr::Loaded(Tab tab) {
    SceneManager::Ins().SetClickPrevention(false);
    panels[std::exchange(shown, tab)]->Close();
    tabs.Light(tab);

    // The message about a failed duel is there before the window, and yet in front of it.
    BackButtons& backKey = SceneManager::Ins().BackButtonList;
    const BackButtons::Action inFront = backKey.Newest();
    ModeWindow::Open();
    if (inFront) backKey.Add(inFront);
    panels[tab]->Open();
}
