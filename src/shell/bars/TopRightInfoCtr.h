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

    Ref<Object> buttonRetreat;
    Ref<Sprite> spriteRetreat;
    Ref<Label> labelRetreat;
    Ref<Object> buttonMenu;
    Ref<Object> goMenuNew;
    Ref<Object> buttonGacha;
    Ref<Object> goButtonGachaCheckIcon;
    Ref<Object> buttonEventShop;
    Ref<Object> goButtonEventShopCheckIcon;
    Ref<Object> goButtonEventShopNewIcon;
    Ref<Object> buttonWelcomPackage;
    Ref<Countdown> welcomeTime;
    Ref<Object> go_inventory_btn;
    Ref<Object> goHotTime;
    Ref<Object> goDungeon;
    Ref<Label> labelCristalGolemAppear;
};
