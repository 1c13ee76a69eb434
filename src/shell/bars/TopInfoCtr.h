#pragma once

#include "core/state/EventManager.h"
#include "engine/ui/Sprite.h"
#include "shell/ScreenCtr.h"
#include "shell/bars/BuffStrip.h"
#include "shell/bars/GainText.h"
#include "shell/widgets/Portrait.h"

namespace Model {
struct p_equip;
}

/// The bar at the top: who the player is, the buffs, today's gift boxes, clock and battery. It also begins
/// the new day, and posts an event when the collector may fetch the next gift box by itself.
class TopInfoCtr : public ScreenCtr {
public:
    void OnCreate() override;
    /// Also called after a change of the player's name or character.
    void Init() override;

private:
    void EventRegister();
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void ShowChildren(bool shown);
    void ModeEnded();
    void UpdateBuffs();

    void UpdateLevelExpInfo();
    void UpdateNickname();
    void ClickProfile(Object* go);

    void GiftTimeUpdate();
    void CoNextDayReset();
    void SyncNewDay();
    void OnNewDaySynced(int result);

    void GiftAmountUpdate();
    void FindCollector();
    void CheckGiftAuto();
    Routine GiftGetAuto(bool isCool);

    WeakRef<Label> labelAccountLevel;
    WeakRef<Label> labelNickname;
    WeakRef<Sprite> spriteAccountExp;
    GainText labelExpGet;
    WeakRef<Portrait> portrait;
    WeakRef<BuffStrip> buff_info;

    WeakRef<Object> air_gia_obj;
    WeakRef<Label> labelGiftAmount;
    WeakRef<Object> goGiftGetAuto;
    WeakRef<Sprite> spriteGiftGetAuto;
    WeakRef<Label> labelGiftGetAuto;
    std::shared_ptr<Model::p_equip> p_equip_gift; // the collector, if the player has it
    RoutineHandle cGiftGetAuto;
    bool isAutoFirst = true;
    bool initUI = false;

    WeakRef<Label> mobile_time_txt;
    WeakRef<Sprite> battery_spr;
    Tween tweener;
};
