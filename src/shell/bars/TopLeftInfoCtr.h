#pragma once

#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "shell/ScreenCtr.h"
#include "shell/bars/BuffStrip.h"
#include "shell/widgets/Countdown.h"
#include "shell/widgets/Portrait.h"

/// The left side of the battle: the events and the timed gift. Battle modes replace them with a strip of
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
    void HideForMode();
    void ShowAfterMode();
    void ShowBuffs();
    void ShowModeBuffs();
    void ShowRaidBuffs();
    void ShowBoughtBuffs(bool shown);
    void BuffInfoUpdate();
    void HpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp);

    void SpecialGiftUpdate();
    void OnSpecialGiftDue();
    void AllowSpecialGift(bool allowed);
    void SpecialGiftOpen();

    void EventCheck();
    Routine CoEventCheck();
    void ClickEvent();

    WeakRef<Widget> widget;
    WeakRef<Object> goEvent;
    WeakRef<Object> goEventDot;
    WeakRef<Object> event_effect_obj;
    RoutineHandle eventCheck;

    WeakRef<Object> goSpecialGift;
    WeakRef<Sprite> spriteRewardIcon;
    WeakRef<Label> labelRewardAmount;
    WeakRef<Label> labelRewardTime;
    WeakRef<Countdown> countdown;
    WeakRef<Object> goTouch;
    Tween lastSecond;
    bool isGiftAllowed = true;

    WeakRef<Object> goOrvanHp;
    WeakRef<Label> labelOrvanHp;
    WeakRef<Sprite> spriteOrvanHp;
    WeakRef<Portrait> orvanIcon;
    WeakRef<BuffStrip> buff_info;
};
