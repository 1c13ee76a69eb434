#include "growth/orvan/OrvanInfoCtr.h"

#include "shell/bars/RedDots.h"

COMPONENT(OrvanInfoCtr);

void OrvanInfoCtr::Init() {
    BindTabs({{"Level", "Level"}, {"Enhance", "Enhance"}, {"Skill", "Skill"}, {"Expedition", "HideOut"}},
             {0xffffff, 0xdedede, 0xef4d0d, 0x21252e});
    Bind(redDotExpedition, "Button/Expedition/RedDot");
    OpenScreen(0);
}

void OrvanInfoCtr::Open() {
    ScreenCtr::Open();
    for (const auto& screen : screens) screen->Refresh(); // balances may have changed while it was closed
}

void OrvanInfoCtr::Refresh() { redDotExpedition->SetActive(IsBuildReady()); }
