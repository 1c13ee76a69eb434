#pragma once

#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"

#include <string>

/// Puts effects where they belong: in front of their panel, aimed at what grows, or on a figure's bone.
class EffectManager : public Component {
public:
    static EffectManager& Ins();
    void OnCreate() override;

    /// Lets the sparks of an enhancement fly from `start`, in units of the effect's parent, to the effect.
    void SettingEnhanceEffect(Particles& effect, Vec2 start, int upOrder);
    void SettingEnhanceEffect(Object& effect, const Object& start, int upOrder);

    /// Draws all particles below the object `up` orders above its panel.
    void EffectLayerSettingInPanel(const Object& object, int up);
    /// Draws all particles below the object at this sorting order.
    void EffectLayerSetting(const Object& object, int orderNum);

    /// Lets an effect follow a bone of the figure that it belongs to, moved by `offset`; hides it at the end
    /// if `off`. Without such a bone it is put at `offset` and left there.
    void Tracking(Object& effect, const Skeleton& figure, const std::string& bone, float seconds, bool off,
                  Vec2 offset, bool ignoreTimeScale);

private:
    Routine Follow(WeakRef<Object> effect, WeakRef<const Skeleton> figure, std::string bone, float seconds,
                   bool off, Vec2 offset, bool ignoreTimeScale);
};
