#include "growth/orvan/OrvanEquipCtr.h"

#include "core/state/EventManager.h"

COMPONENT(OrvanEquipCtr);

void OrvanEquipCtr::Init() { BindTabs({{"Equip", "Equip"}, {"Costume", "Costume"}}, TabRow::gearLook); }

void OrvanEquipCtr::Open() {
    ScreenCtr::Open();
    constexpr EVENT_TYPE balanceMayDiffer[] = {SET_EQUIP_RESOURCE, SET_RAID_COIN};
    for (size_t i = 0; i < screens.size(); ++i)
        if (screens[i]->Showing()) Post(balanceMayDiffer[i], this);
}

void OrvanEquipCtr::Refresh() {
    for (const auto& screen : screens) screen->Refresh();
}
