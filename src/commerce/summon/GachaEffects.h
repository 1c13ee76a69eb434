#pragma once

#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"

/// The effect between a draw and its rewards, over the whole screen. Near its end it calls `finish`, which
/// opens the reward popup. That can't be closed until the effect is gone.
class GachaEffect : public Component {
protected:
    void Unfold(int sound, float seconds);
    /// `lingering`: for how many seconds the reward popup can't be closed.
    Routine FadeOut(Callback<> finish, double lingering);
    /// Lights up the screen when the orb or the chest bursts open.
    void Flash();
};

/// An orb that gathers light, and bursts in the colour of the rarest unit.
class UnitGachaEffect : public GachaEffect {
public:
    void Play(int maxRare, Callback<> finish);

private:
    Routine Steps(int maxRare, Callback<> finish);
    void ShowPhase(const char* effect, const char* cell, float cellScale, const char* orb);
};

/// A chest that falls, rattles and opens.
class EquipGachaEffect : public GachaEffect {
public:
    void Play(Callback<> finish);

private:
    Routine Steps(Callback<> finish);
};
