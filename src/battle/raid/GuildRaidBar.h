#pragma once

#include "core/model/Model.h"
#include "core/state/EventManager.h"
#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

#include <array>

/// What the stage bar shows in the guild raid: the boss's hit points, its skills and the time left.
class GuildRaidBar : public Component {
public:
    void OnCreate() override;
    void SetBoss(std::shared_ptr<Model::r_guild_raid_boss> boss);

private:
    void OnEvent(EVENT_TYPE type, Component* sender, const Parameters& parameters);
    Routine GuildRaidBossTime();
    void GuildRaidBossHpInfoUpdate(const BigInteger& hp, const BigInteger& maxHp);
    void CoolDown(Sprite& icon, Tween& tween, float share);

    WeakRef<Label> labelTime;
    WeakRef<Sprite> spriteBossIcon;
    std::array<WeakRef<Sprite>, 6> spriteGuildBossSkillIcon;
    WeakRef<Label> labelSkillStack;
    WeakRef<Label> labelHp;
    WeakRef<Sprite> spriteHp;
    std::shared_ptr<Model::r_guild_raid_boss> r_guild_raid_boss;
    RoutineHandle cGuildRaidBossTime;
    Tween tweener3; // cool-downs of the boss's skills
    Tween tweener4;
};
