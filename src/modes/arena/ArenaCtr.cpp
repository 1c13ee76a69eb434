#include "modes/arena/ArenaCtr.h"

#include "net/DataUpdateManager.h"
#include "shell/SceneManager.h"
#include "shell/UIManager.h"
#include "shell/bars/ResourceInfoCtr.h"

COMPONENT(ArenaCtr);

void ArenaCtr::OnCreate() {
    ModeWindow::OnCreate();
    Bind(panels[Opponents], "ArenaBattle");
    Bind(panels[Records], "ArenaRecord");
    Bind(panels[Ranking], "ArenaRanking");
    tabs.Bind(*this, {"Button/ArenaBattle", "Button/ArenaRecord", "Button/ArenaRanking"}, TabRow::windowLook,
              {this, &ArenaCtr::TabClick});
    EventManager::Ins().AddListener(ARENA_BATTLE_JOIN, {this, &ArenaCtr::HideForMode});
    EventManager::Ins().AddListener(ARENA_BATTLE_END, {this, &ArenaCtr::ShowAfterMode});
}

void ArenaCtr::TabClick(int tab) {
    tabs.Select(shown);
    Load(Tab(tab));
}

void ArenaCtr::Load(Tab tab) {
    constexpr std::array calls{&DataUpdateManager::GetArenaData, &DataUpdateManager::GetArenaRecordData,
                               &DataUpdateManager::GetArenaRankingData};
    (DataUpdateManager::Ins().*calls[tab])({this, [this, tab] { OnLoaded(tab); }});
}

void ArenaCtr::OnLoaded(Tab tab) {
    panels[std::exchange(shown, tab)]->Close();
    tabs.Select(tab);
    ModeWindow::Open();
    panels[tab]->Open();
}

/// Hides the window for a duel. It still counts as open: the resource bar stays hidden, and what waits for
/// all screens to be closed goes on waiting.
void ArenaCtr::HideForMode() {
    Close();
    Ui().resInfo->SetObject(false);
    SceneManager::Ins().BackButtonList.Add({this, &PopupCtr::ClickClose});
}

/// Opens the arena again after a duel. The request for its data may take long or be lost, and until the
/// data is there the arena counts as closed.
void ArenaCtr::ShowAfterMode() {
    SceneManager::Ins().BackButtonList.Remove({this, &PopupCtr::ClickClose});
    Ui().resInfo->SetObject(true);
    Open();
}
