#include "shell/bars/TopRightInfoCtr.h"

#include "core/state/DataManager.h"
#include "core/state/Message.h"
#include "core/state/Num.h"
#include "core/state/Products.h"
#include "engine/Preferences.h"
#include "engine/ui/TouchArea.h"
#include "shell/MainSceneState.h"
#include "shell/bars/MenuCtr.h"
#include "shell/bars/RedDots.h"
#include "shell/services/SoundManager.h"
#include "shell/widgets/Countdown.h"

COMPONENT(TopRightInfoCtr);

void TopRightInfoCtr::Init() {
    Bind(buttonRetreat, "ButtonRetreat");
    Bind(spriteRetreat, "ButtonRetreat/Icon");
    Bind(labelRetreat, "ButtonRetreat/Label");
    Bind(buttonMenu, "ButtonMenu");
    Bind(goMenuNew, "ButtonMenu/RedDot");
    Bind(buttonGacha, "ButtonGacha");
    Bind(goButtonGachaCheckIcon, "ButtonGacha/RedDot");
    Bind(buttonEventShop, "ButtonEventShop");
    Bind(goButtonEventShopCheckIcon, "ButtonEventShop/RedDot");
    Bind(goButtonEventShopNewIcon, "ButtonEventShop/NewImg");
    Bind(buttonWelcomPackage, "ButtonWelcomePackage");
    Bind(welcomeTime, "ButtonWelcomePackage/Label");
    Bind(go_inventory_btn, "ButtonInventory");
    Bind(goHotTime, "HotTime");
    Bind(goDungeon, "Dungeon");
    Bind(labelCristalGolemAppear, "Dungeon/LabelAppear");

    BindClickWithSound(this, "ButtonRetreat", &TopRightInfoCtr::ClickBossKillChange);
    BindClickWithSound(this, "ButtonMenu", &TopRightInfoCtr::ClickMenu);
    BindClick(this, "ButtonGacha", &TopRightInfoCtr::ClickGacha);
    BindClick(this, "ButtonEventShop", &TopRightInfoCtr::ClickEventShop);
    BindClickWithSound(this, "ButtonWelcomePackage", &TopRightInfoCtr::ClickWelcomePackage);
    BindClickWithSound(this, "HotTime", &TopRightInfoCtr::OpenBuffPopup);
    BindClickWithSound(this, "ButtonInventory", &TopRightInfoCtr::ClickInventoryBtn);

    for (EVENT_TYPE type :
         {BOSS_KILL_CHANGE, STAGE_REFRESH, GOLEMDUNGEON_JOIN, GOLEMDUNGEON_MAP_CHANGE, GOLEMDUNGEON_END,
          GOLEMDUNGEON_END_MAP_CHANGE, SHOP_BUY_END, ARENA_BATTLE_JOIN, EXPEDITION_JOIN, GUILDRAID_JOIN,
          ARENA_BATTLE_END, EXPEDITION_END_MAP_CHANGE, GUILDRAID_END})
        EventManager::Ins().AddListener(type, {this, &TopRightInfoCtr::OnEvent});
    BossKillChangeInfoUpdate();
    EventShopItemCheck();
    CheckWelcomePackage();
}

void TopRightInfoCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters& parameters) {
    switch (type) {
    case BOSS_KILL_CHANGE:
    case STAGE_REFRESH:
        if (!mainScene.IsBattleMode() || mainScene.mode == Mode::GuildRaid) BossKillChangeInfoUpdate();
        return;

    case GOLEMDUNGEON_JOIN:
        ShowButtons(false);
        SetHotTimeIcon(false);
        return labelCristalGolemAppear->SetText(Num::Fixed(parameters[2].Float(), 2) + "%");
    case GOLEMDUNGEON_MAP_CHANGE:
        return goDungeon->SetActive(true);
    case GOLEMDUNGEON_END:
        return goDungeon->SetActive(false);
    case GOLEMDUNGEON_END_MAP_CHANGE:
        ShowButtons(true);
        SetHotTimeIcon(Data().hotTime.isHotTime);
        [[fallthrough]];
    case SHOP_BUY_END:
        CheckWelcomePackage();
        return EventShopItemCheck();

    case ARENA_BATTLE_JOIN:
    case EXPEDITION_JOIN:
    case GUILDRAID_JOIN:
        return object().SetActive(false);
    case GUILDRAID_END:
        SetHotTimeIcon(Data().hotTime.isHotTime);
        [[fallthrough]];
    case ARENA_BATTLE_END:
    case EXPEDITION_END_MAP_CHANGE:
        return object().SetActive(true);
    default:
        return;
    }
}

void TopRightInfoCtr::ShowButtons(bool shown) {
    for (const WeakRef<Object>& button :
         {buttonMenu, buttonRetreat, buttonGacha, go_inventory_btn, buttonEventShop, buttonWelcomPackage})
        button->SetActive(shown);
}

// ---- fight the boss or stay and farm

void TopRightInfoCtr::BossKillChangeInfoUpdate() {
    const bool fightsBoss = Data().p_stage->boss_kill == 1;
    buttonRetreat->Get<Sprite>()->SetSprite(fightsBoss ? "square" : "square_gold");
    spriteRetreat->SetSprite(fightsBoss ? "icon_runAway" : "icon_getBoss");
    labelRetreat->SetText(Message::GetMessage(fightsBoss ? "COMMON_FALLBACK" : "COMMON_BOSS_BATTLE"));
}

void TopRightInfoCtr::ClickBossKillChange(Object*) {
    DataManager& data = Data();
    data.StageBossKillChage(data.p_stage->boss_kill == 0 ? 1 : 0);
    Post(BOSS_KILL_CHANGE, this);
}

// ---- marks

void TopRightInfoCtr::GachaCheck() { goButtonGachaCheckIcon->SetActive(IsFreeGachaReady()); }

void TopRightInfoCtr::EventShopItemCheck() {
    goButtonEventShopCheckIcon->SetActive(IsEventProductFree());
    goButtonEventShopNewIcon->SetActive(Preferences::GetInt("EVENT_SHOP_New") > 0);
}

/// While the icon shows, the button of the welcome package stands lower to make room for it.
void TopRightInfoCtr::SetHotTimeIcon(bool isActive) {
    const bool shown = isActive && buttonMenu->Active();
    goHotTime->SetActive(shown);
    buttonWelcomPackage->SetPosition({-215, shown ? -253.f : -153.f});
}

// ---- the packages for new players, on sale for a while after the account was made

void TopRightInfoCtr::CheckWelcomePackage() {
    const std::optional<DateTime> end = WelcomeSaleEnd();
    if (!end) return buttonWelcomPackage->SetActive(false);
    welcomeTime->RunBeyond(*end, {this, &TopRightInfoCtr::CheckWelcomePackage}, [](TimeSpan left) {
        return Message::GetMessage("NEW_WELCOME") + "\n" + HoursText(left);
    });
}

// ---- buttons

void TopRightInfoCtr::ClickMenu(Object*) { Ui().menuCtr->Open(); }

void TopRightInfoCtr::ClickGacha(Object*) { Ui().gachaPopupCtr->Open(); }

void TopRightInfoCtr::ClickEventShop(Object*) {
    Preferences::SetInt("EVENT_SHOP_New", 0);
    goButtonEventShopNewIcon->SetActive(false);
    Ui().EventShopPopupOpen();
}

void TopRightInfoCtr::ClickWelcomePackage(Object*) { Ui().WelcomePackagePopupOpen(); }

void TopRightInfoCtr::OpenBuffPopup(Object*) { Ui().buffInfoPopupCtr->Open(); }

void TopRightInfoCtr::ClickInventoryBtn(Object*) { Ui().inventoryCtr->Open(); }
