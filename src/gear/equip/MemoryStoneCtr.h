#pragma once

#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The memory stones that one piece of equipment gathers until its storage is full, and the button that
/// claims them. Shows only to who owns that piece.
class MemoryStoneCtr : public Component {
public:
    void Init();

    void OnCreate() override;
    void OnShow() override { MemoryStoneGetInfoUIUpdate(); }

private:
    void OnOption(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    /// Takes the figures from the stats and the server's time, and counts on from there by itself.
    void MemoryStoneGetInfoUpdate();
    void Tick();
    void MemoryStoneGetInfoUIUpdate();
    int GatheredSeconds() const { return rewardTime - remainSeconds; }

    void GetMemoryStone(Object* button);
    void GetMemoryStoneResult(const BigInteger& amount);

    int rewardTime = 0;    // seconds from empty to full
    int remainSeconds = 0; // until it is full
    float stonesPerSecond = 0;
    BigInteger gathered; // what a claim brings
    Tween tweener;

    Ref<Sprite> buttonGet;
    Ref<Label> labelButtonGet;
    Ref<Label> labelTime;
    Ref<Label> labelGetAmount;
    Ref<Sprite> spriteTimeBar;
};
