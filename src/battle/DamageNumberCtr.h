#pragma once

#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// A number that pops up where a fighter was hit. It shows among the numbers of the background, which scroll
/// with the ground, and returns to its fighter to be used again.
class DamageNumberCtr : public Component {
public:
    /// `isCritical` tells how the hit was struck. Does nothing when the player doesn't want to see numbers.
    void Init(const std::string& strDamage, int isCritical);
    /// Makes room for the next number, once.
    void UpMove();
    bool isPlay() const { return isPlay_; }

private:
    void UISetting();
    void Pulse(float high);
    void ShowSkull();
    void Finish();

    Ref<Label> txtDamage;
    Ref<Object> originParent;
    Ref<Sprite> effectIcon;
    bool isPlay_ = false;
    bool isMove = false;
    std::vector<Tween> motion;
};
