#pragma once

#include "engine/Tween.h"
#include "engine/motion/Skeleton.h"
#include "engine/ui/Sprite.h"

#include <vector>

/// Shows that a fighter is in its anima rise: light around it, sparks on its partners, and a darkened
/// background.
class AnimaRiseEffect : public Component {
public:
    void OnCreate() override;
    void Begin(const std::vector<Skeleton*>& partners);
    /// Lets the effect fade away.
    void End();
    void StopSparks();
    void HideAtOnce();

private:
    WeakRef<Sprite> blackBg;
    Tween backgroundFade;
};
