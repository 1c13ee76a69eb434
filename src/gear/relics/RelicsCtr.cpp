/*
 * Switches between three relic screens that share one row of tabs. A tap closes all three, then
 * opens the chosen one if its content is in service; otherwise the lock panel appears in its
 * place. The tab number indexes `screens`, so the button paths must keep the order of `Tab`.
 */
#include "gear/relics/RelicsCtr.h"

#include "core/state/DataManager.h"

COMPONENT(RelicsCtr);

void RelicsCtr::OnCreate() {
    Bind(slide, "");
    Bind(screens[Jewel], "Jewel");
    Bind(screens[Artifact], "Artifact");
    Bind(screens[Ancient], "Ancient");
    Bind(goLockContentsObj, "LockContents");
    tabs.Bind(*this, {"Button/Jewel", "Button/Artifact", "Button/Ancient"}, TabRow::gearLook,
              {this, &RelicsCtr::ClickTabButton});
    tabs.Select(Jewel);
}

void RelicsCtr::Init() {
    for (const WeakRef<ScreenCtr>& screen : screens) RunGuarded([&] { screen->Init(); });
}

void RelicsCtr::Open() {
    for (const WeakRef<ScreenCtr>& screen : screens)
        if (screen->object().Active()) screen->Open();
    ScreenCtr::Open();
}

void RelicsCtr::Close() {
    slide->Lower();
    ScreenCtr::Close();
}

bool RelicsCtr::IsInService(int tab) {
    const Model::b_contents_open& open = *Data().contents_open_check;
    // Jewels need no flag; each of the others is locked until its own flag is above 0.
    return tab == Jewel || (tab == Artifact ? open.artifact_open : open.ancient_equip_open) > 0;
}

void RelicsCtr::ClickTabButton(int tab) {
    for (const WeakRef<ScreenCtr>& screen : screens) screen->Close();
    goLockContentsObj->SetActive(!IsInService(tab));
    if (IsInService(tab)) screens[tab]->Open();
}
