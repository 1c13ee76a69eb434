#pragma once

#include "engine/Tween.h"
#include "engine/motion/Particles.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Sprite.h"
#include "shell/ScreenCtr.h"

/// The raid boss's entrance: a banner warns of it, then it comes onto the field and roars.
class RaidBossStartCtr : public ScreenCtr {
public:
    void OnCreate() override;
    /// Hides everything, as before an entrance.
    void Init() override;
    /// Plays the entrance. The fight may begin when the routine has ended.
    Routine DungeonBossAppear();

private:
    Routine ShowBanner();
    Routine BossShout(int boss_id);
    Routine FollowAppear(int boss_id, float appearLength);
    void Shout(float seconds);

    WeakRef<Panel> panel;
    WeakRef<Sprite> dungeonBossImg;
    WeakRef<Sprite> dungeonBossImg_wave; // a copy that swells and fades
    WeakRef<Widget> dungeonAimDeco;
    WeakRef<Sprite> dungeonWarningMark;
    WeakRef<Object> dungeonBossText;
    WeakRef<Object> dungeonLineDeco;
    WeakRef<Particles> shoutEffect;
};
