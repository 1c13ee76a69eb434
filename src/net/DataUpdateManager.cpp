#include "net/DataUpdateManager.h"

#include "engine/App.h"
#include "engine/Scenes.h"
#include "engine/World.h"

COMPONENT(DataUpdateManager);

DataUpdateManager& DataUpdateManager::Ins() { return Single<DataUpdateManager>(); }

void DataUpdateManager::OnCreate() {
    World::MakePersistent(object());
    ServerCalls::Provide(this);
    App::OnQuit([] {
        const bool isPlaying = Scenes::Current() == "MainScene";
        return isPlaying ? Ins().Start(Ins().SaveAndStop(2)) : RoutineHandle();
    });
}

void DataUpdateManager::MoveStart() { Scenes::Load("StartScene"); }
void DataUpdateManager::GameQuit() { App::Quit(); }
