#include "gear/relics/RelicsCtr.h"

#include "core/model/ItemIds.h"
#include "core/state/DataManager.h"
#include "gear/GearParts.h"

COMPONENT(RelicsCtr);

void RelicsCtr::OnCreate() {
    Bind(slide, "");
    Bind(screens[Jewel], "Jewel");
    Bind(screens[Artifact], "Artifact");
    Bind(screens[Ancient], "Ancient");
    Bind(goLockContentsObj, "LockContents");
    Bind(labelRelicElixir, "Jewel/Top/Yellow/Label");
    Bind(labelRelicHighElixir, "Jewel/Top/Pink/Label");
    tabs.Bind(*this, {"Button/Jewel", "Button/Artifact", "Button/Ancient"}, TabRow::gearLook,
              {this, &RelicsCtr::ClickTabButton});
    tabs.Light(Jewel);
}

void RelicsCtr::Init() {
    for (const Ref<ScreenCtr>& screen : screens) Guarded([&] { screen->Init(); });
    EventManager::Ins().AddListener(JEWEL_RESOURCE_REFRESH, {this, &RelicsCtr::Refresh});
}

void RelicsCtr::Open() {
    for (const Tab tab : {Jewel, Ancient})
        if (screens[tab]->object().Active()) screens[tab]->Open();
    Refresh();
    ScreenCtr::Open();
}

void RelicsCtr::Close() {
    slide->LetDown();
    ScreenCtr::Close();
}

void RelicsCtr::Refresh() {
    labelRelicElixir->SetText(BalanceText(Item::Elixir));
    labelRelicHighElixir->SetText(BalanceText(Item::HighElixir));
}

bool RelicsCtr::IsInService(int tab) {
    const Model::b_contents_open& open = *Data().contents_open_check;
    return tab == Jewel || (tab == Artifact ? open.artifact_open : open.ancient_equip_open) > 0;
}

void RelicsCtr::ClickTabButton(int tab) {
    for (const Ref<ScreenCtr>& screen : screens) screen->Close();
    goLockContentsObj->SetActive(!IsInService(tab));
    if (IsInService(tab)) screens[tab]->Open();
    Refresh(); // another tab may have spent high elixir, of which no event tells
}
