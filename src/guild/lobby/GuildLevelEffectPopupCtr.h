#pragma once

#include "guild/GuildPopup.h"

/// Compares what the guild's level grants with what another level would.
class GuildLevelEffectPopupCtr : public GuildPopup {
public:
    void OnCreate() override;
    void Open() override;

private:
    void ClickLeftButton() { Browse(-1); }
    void ClickRightButton() { Browse(1); }
    void Browse(int step);
    void UpdateTargetEffect();

    WeakRef<Object> currentEffects; // five labels each
    WeakRef<Object> targetEffects;
    WeakRef<Label> levelLabel;
    WeakRef<Label> targetEffectTitleLabel;
    int skillLevel = 1; // the level to compare with
};
