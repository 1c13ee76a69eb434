#pragma once

#include "battle/raid/RaidShake.h"
#include "battle/raid/SkillInfoCtr.h"

/// The frame of the skills that strike the hero, one at a time: the boss winds up, and strikes unless the
/// fight has come to its end meanwhile.
class AttackSkill : public SkillInfoCtr {
protected:
    using Effects = std::vector<Ref<Object>>;

    /// Finds and copies its effects; once, before its first use.
    virtual void SetSkillEffect() = 0;
    virtual Routine WindUp() = 0;
    /// Calls Release near its end.
    virtual Routine Strike() = 0;

    /// The hero's last attack has begun, or the boss has fallen.
    bool IsFightOver() const;
    /// The next attacking skill may begin.
    void Release() { unitCtr->battle_unit->isSkill = false; }

    // ---- what it does to the hero
    /// The part of the boss's attack that all hits of one use deal together.
    float Power() const { return float(r_guild_raid_skill->skill_value1) * 0.01f; }
    void Hit(float power);
    /// They share its power. The first comes at once, and it ends with the last.
    Routine Hits(int count, float secondsBetween);
    /// By chance the hero gets the skill's debuff, which is as strong as r_buff says unless told otherwise.
    void RollDebuff(std::optional<int> strength = {});

    // ---- what is seen and heard
    void Sound(int id);
    /// The boss plays one animation, and then the other over and over; without another it holds its pose.
    void Animate(std::string_view once, std::string_view then = "Idle", float speed = 1);
    /// Shows an effect and keeps it at a bone of the boss.
    void ShowAtBone(Object& effect, const std::string& bone, float seconds, Vec2 offset = {});
    /// Makes so many sets of hit effects, each with one for the hero and one for each partner.
    void CreateCloneEffect(Object& effect, int multiply);
    /// Shows a set at their feet.
    void ShowHitEffects(int set = 0, Vec2 offset = {});
    /// The effect itself and copies beside it, `count` in all.
    static Effects Copies(Object& effect, int count);
    static void Hide(const Effects& effects);
    /// No more particles come from it.
    static void Quench(const Object& effect);

    Effects effectList;                // the hit effects
    std::vector<Object*> hitEffectPos; // the hero and its partners

private:
    Routine OnSkill() final;

    bool isEffectSettingEnd = false;
};
