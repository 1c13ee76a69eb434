#pragma once

#include "battle/raid/RaidShake.h"
#include "battle/raid/SkillInfoCtr.h"

/// Base of the skills that strike the hero. Only one of them runs at a time: the boss winds up, and strikes
/// unless the fight has ended meanwhile.
class AttackSkill : public SkillInfoCtr {
protected:
    using Effects = std::vector<WeakRef<Object>>;

    /// Finds and copies the skill's effects. Called once, before the first use.
    virtual void SetSkillEffect() = 0;
    virtual Routine WindUp() = 0;
    /// Has to call Release near its end.
    virtual Routine Strike() = 0;

    /// Whether the hero's last attack has begun, the boss has fallen, or the raid has been left.
    bool IsFightOver() const;
    /// Lets the next attacking skill begin.
    void Release() { unitCtr->battle_unit->isSkill = false; }

    // ---- what it does to the hero
    /// What one use of the skill deals in all its hits together, as a multiple of the boss's attack.
    float Power() const { return float(r_guild_raid_skill->skill_value1) * 0.01f; }
    void Hit(float power);
    /// Divides the skill's power among `count` equal hits. The first comes at once, and the routine
    /// ends with the last.
    Routine DealHits(int count, float secondsBetween);
    /// Gives the hero the skill's debuff, by chance. Without a strength, the debuff is as strong as r_buff
    /// says.
    void RollDebuff(std::optional<int> strength = {});

    // ---- what is seen and heard
    void PlaySound(int id);
    /// The boss plays one animation, and then the other over and over; without another it holds its pose.
    void Animate(std::string_view once, std::string_view then = "Idle", float speed = 1);
    /// Shows an effect that follows a bone of the boss for `seconds`.
    void ShowAtBone(Object& effect, const std::string& bone, float seconds, Vec2 offset = {});
    /// Makes `multiply` sets of hit effects, each with one for the hero and one for each partner.
    void CreateCloneEffect(Object& effect, int multiply);
    /// Shows a set of hit effects at the feet of the hero and its partners.
    void ShowHitEffects(int set = 0, Vec2 offset = {});
    /// Makes copies beside an effect, hides them all and returns them, the effect itself first: `count` in
    /// all.
    static Effects MakeCopies(Object& effect, int count);
    static void Hide(const Effects& effects);
    /// Ends an effect's stream of particles; those under way fly on.
    static void StopParticles(const Object& effect);

    Effects effectList;                // the hit effects
    std::vector<Object*> hitEffectPos; // the hero and its partners

private:
    Routine OnSkill() final;

    bool isEffectSettingEnd = false;
};
