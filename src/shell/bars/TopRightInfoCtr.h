#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/ScreenCtr.h"
#include "shell/widgets/Countdown.h"

/// The buttons at the right of the battle.
class TopRightInfoCtr : public ScreenCtr {
public:
    void Init() override;

    // Red dots and marks, updated from outside.
    void SetMenuNew(bool isNew) { goMenuNew->SetActive(isNew); }
    void GachaCheck();
    void EventShopItemCheck();
    void SetHotTimeIcon(bool isActive);

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void BossKillChangeInfoUpdate();
    void ShowButtons(bool shown);
    void CheckWelcomePackage();

    void ClickBossKillChange(Object* go);
    void ClickMenu(Object* go);
    void ClickGacha(Object* go);
    void ClickEventShop(Object* go);
    void ClickWelcomePackage(Object* go);
    void OpenBuffPopup(Object* go);
    void ClickInventoryBtn(Object* go);

    WeakRef<Object> buttonRetreat;
    WeakRef<Sprite> spriteRetreat;
    WeakRef<Label> labelRetreat;
    WeakRef<Object> buttonMenu;
    WeakRef<Object> goMenuNew;
    WeakRef<Object> buttonGacha;
    WeakRef<Object> goButtonGachaCheckIcon;
    WeakRef<Object> buttonEventShop;
    WeakRef<Object> goButtonEventShopCheckIcon;
    WeakRef<Object> goButtonEventShopNewIcon;
    WeakRef<Object> buttonWelcomPackage;
    WeakRef<Countdown> welcomeTime;
    WeakRef<Object> go_inventory_btn;
    WeakRef<Object> goHotTime;
    WeakRef<Object> goDungeon;
    WeakRef<Label> labelCristalGolemAppear;
};
