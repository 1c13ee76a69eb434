#include "shell/popups/SavingCtr.h"

#include "core/Lookup.h"
#include "core/state/DataManager.h"
#include "core/state/Stages.h"
#include "engine/Clock.h"
#include "engine/ui/TouchArea.h"
#include "net/Define.h"
#include "shell/MainSceneState.h"
#include "shell/SceneManager.h"
#include "shell/bars/RedDots.h"
#include "shell/services/SoundManager.h"

COMPONENT(SavingCtr);

static bool IsAdvertItemReady() {
    constexpr int domestic = 7811001, global = 7811011;
    const int shop_id = Define::Ins().CheckGlobal() ? global : domestic;
    const auto product = FindFirst(Data().r_shop_list, &Model::r_shop::shop_id, shop_id);
    return !product || IsReady(*product);
}

void SavingCtr::OnCreate() {
    Bind(time, "Time");
    Bind(stage, "Stage");
    Bind(table, "Ads/AdsBG/Table");
    BindClick(this, "Button", &SavingCtr::Close);
    object().SetLayer(SceneManager::Saving);
}

void SavingCtr::Init() {
    EventManager::Ins().AddListener({OPEN_SAVING, CLOSE_SAVING, REFRESH_SAVING}, {this, &SavingCtr::OnEvent});
}

void SavingCtr::OnEvent(EVENT_TYPE type, Component*, const Parameters&) {
    if (type == OPEN_SAVING) return Open();
    if (type == CLOSE_SAVING) return Close();
    Refresh();
}

void SavingCtr::Open() {
    SoundManager::Instance().StopBGM();
    Switch(true);
    SetField(curField, maxField);
    Refresh();
}

void SavingCtr::Close() {
    if (!Showing()) return;
    SoundManager::Click();
    Switch(false);
    SoundManager::Instance().PlayMapBGM(Data().p_stage->continent_id);
}

void SavingCtr::Switch(bool on) {
    mainScene.isSavingOn = on;
    const SceneManager& scene = SceneManager::Ins();
    for (const WeakRef<Camera>& camera : {scene.camera, scene.effectCamera, scene.popupCamera})
        camera->SetOn(!on);
    scene.savingCamera->SetOn(on);
    object().SetActive(on);
}

void SavingCtr::Refresh() {
    StopRoutines();
    table->Find("AncientDraw")->SetActive(Data().contents_open_check->ancient_equip_open > 0);
    table->Reposition();
    Start(ShowRewards());
    Start(ShowTime());
}

void SavingCtr::SetField(int cur, int max) {
    curField = cur;
    maxField = max;
    if (!Showing()) return;
    const Model::p_stage& now = *Data().p_stage;
    stage->SetText(ContinentName(now.continent_id) + " - " + std::to_string(now.chapter) + "\n" +
                   StageLine(now, cur, max));
}

Routine SavingCtr::ShowTime() {
    for (;;) {
        time->SetText(DateTime::Since1970(Clock::DeviceTime()).Text("HH:mm"));
        co_await RealSeconds(30);
    }
}

Routine SavingCtr::ShowRewards() {
    for (;;) {
        int row = 0;
        for (const bool isReady : {IsSpecialGiftReady(), IsAdvertItemReady(), IsReady(FreeGacha::Attacker),
                                   IsReady(FreeGacha::Defender), IsReady(FreeGacha::Ancient)})
            table->object().Child(row++)->Find("Check")->SetActive(isReady);
        co_await RealSeconds(1);
    }
}
