#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// The name of the guild's boss and the hit points that it has left: main/guild/raid/BossBox.
class RaidBossBox : public Component {
public:
    void OnCreate() override;
    void SetBossInfo();

private:
    WeakRef<Sprite> bossIcon;
    WeakRef<Label> bossNameTxt;
    WeakRef<Label> bossHpTxt;
    WeakRef<Sprite> bossHpBar;
};

/// Shows the large picture of the guild's boss.
void ShowRaidBoss(Sprite& sprite);
/// Shows the place where the guild's boss lives.
void ShowRaidBackground(Sprite& sprite);
