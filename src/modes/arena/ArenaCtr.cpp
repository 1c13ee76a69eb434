#include "modes/arena/ArenaCtr.h"

#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"

COMPONENT(ArenaCtr);

void ArenaCtr::OnCreate() {
    constexpr TabRow::Look look{Color::Hex(0xffffff), Color::Hex(0xe0e2e1), Color::Hex(0xe44b00),
                                Color::Hex(0x272b36)};
    ModeWindow::OnCreate();
    Bind(panels[Opponents], "ArenaBattle");
    Bind(panels[Records], "ArenaRecord");
    Bind(panels[Ranking], "ArenaRanking");
    tabs.Bind(*this, {"Button/ArenaBattle", "Button/ArenaRecord", "Button/ArenaRanking"}, look,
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
    ModeWindow::Open();
    panels[tab]->Open();
}
