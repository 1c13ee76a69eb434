#pragma once

#include "core/state/EventManager.h"
#include "engine/DateTime.h"
#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "shell/widgets/TwoStateButton.h"

/// The memory stones that one piece of equipment gathers until its storage is full, and the button that
/// claims them. It shows only to players who own that piece.
class MemoryStoneCtr : public Component {
public:
    void Init();

    void OnCreate() override;
    void OnShow() override { ShowAtOnce(); }
    void OnFrame() override;

private:
    void OnOption(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    /// Reads from the stats how fast stones gather and for how long. Hides this while the player doesn't own
    /// the equipment that gathers them.
    void MemoryStoneGetInfoUpdate();
    void ShowAtOnce();
    /// Shows how much has gathered, by the server's clock. The bar gets there within a second.
    void MemoryStoneGetInfoUIUpdate();

    void GetMemoryStone(Object* button);
    void GetMemoryStoneResult(const BigInteger& amount);

    int rewardTime = 0; // seconds from empty to full
    float stonesPerSecond = 0;
    BigInteger gathered; // what a claim brings
    DateTime shownAt;
    Tween barTween;

    WeakRef<TwoStateButton> buttonGet;
    WeakRef<Label> labelTime;
    WeakRef<Label> labelGetAmount;
    WeakRef<Sprite> spriteTimeBar;
};
