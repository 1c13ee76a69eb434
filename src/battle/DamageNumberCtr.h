#pragma once

#include "engine/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// A number that pops up where a fighter was hit. While it shows, it belongs to the background, to scroll
/// with the ground; then it returns to its fighter, to be used again.
class DamageNumberCtr : public Component {
public:
    /// Shows a damage; `isCritical` is the HitKind. Does nothing if the player has switched damage numbers
    /// off.
    void Init(const std::string& strDamage, int isCritical);
    /// Moves up to make room for the next number, but only once.
    void UpMove();
    bool isPlay() const { return isPlay_; }

private:
    void UISetting();
    void Pulse(float high);
    void ShowSkull();
    void Finish();

    WeakRef<Label> txtDamage;
    WeakRef<Object> originParent;
    WeakRef<Sprite> effectIcon;
    bool isPlay_ = false;
    bool isMove = false;
    std::vector<Tween> motion;
};
