#pragma once

#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "shell/ScreenCtr.h"
#include "shell/bars/BuffStrip.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/Portrait.h"

/// The left side of the battle: the events and the timed gift. In battle modes they make way for a strip of
/// buffs and, on an expedition, the hero's hit points.
class TopLeftInfoCtr : public ScreenCtr {
public:
    void Init() override;
    /// Switches off the glow behind the event button for good, once every reward has been collected.
    void CheckEvent();

    void OnCreate() override;

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    void OnModeEvent(EVENT_TYPE type);
    void MakeWay();
    void ComeBack();
    void ShowBuffs();
    void ShowModeBuffs();
    void ShowRaidBuffs();
    void ShowBoughtBuffs(bool shown);
    void BuffInfoUpdate();
    void HpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp);

    void SpecialGiftUpdate();
    void SpecialGiftDue();
    void AllowSpecialGift(bool allowed);
    void SpecialGiftOpen();

    void EventCheck();
    Routine CoEventCheck();
    void ClickEvent();

    Ref<Widget> widget;
    Ref<Object> goEvent;
    Ref<Object> goEventDot;
    Ref<Object> event_effect_obj;
    RoutineHandle eventCheck;

    Ref<Object> goSpecialGift;
    Ref<Sprite> spriteRewardIcon;
    Ref<Label> labelRewardAmount;
    Ref<Label> labelRewardTime;
    Ref<Countdown> countdown;
    Ref<Object> goTouch;
    Tween lastSecond;
    bool isGiftAllowed = true;

    Ref<Object> goOrvanHp;
    Ref<Label> labelOrvanHp;
    Ref<Sprite> spriteOrvanHp;
    Ref<Portrait> orvanIcon;
    Ref<BuffStrip> buff_info;
};
