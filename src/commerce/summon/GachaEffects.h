#pragma once

#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"

/// What plays between a draw and its rewards, over the whole screen. Near its end it runs the draw's finish
/// step, and the reward popup which that opens can't be closed until it has gone.
class GachaEffect : public Component {
protected:
    void Unfold(int sound, float seconds);
    /// `lingering`: the seconds for which it holds the reward popup.
    Routine FadeAway(Call<> finish, double lingering);
    /// The moment at which it bursts open.
    void Flash();
};

/// An orb that gathers light, and bursts in the colour of the rarest unit.
class UnitGachaEffect : public GachaEffect {
public:
    void Play(int maxRare, Call<> finish);

private:
    Routine Steps(int maxRare, Call<> finish);
    void ShowPhase(const char* effect, const char* cell, float cellScale, const char* orb);
};

/// A chest that falls, rattles and opens.
class EquipGachaEffect : public GachaEffect {
public:
    void Play(Call<> finish);

private:
    Routine Steps(Call<> finish);
};
