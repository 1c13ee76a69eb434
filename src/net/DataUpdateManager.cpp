#include "net/DataUpdateManager.h"

#include "engine/World.h"

COMPONENT(DataUpdateManager);

DataUpdateManager& DataUpdateManager::Ins() { return Single<DataUpdateManager>(); }

void DataUpdateManager::OnCreate() {
    World::Keep(object());
    ServerCalls::Provide(this);
}
