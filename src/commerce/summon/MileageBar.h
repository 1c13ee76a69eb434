#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// A bar that fills with the draws of one origin, and pays a reward when it is full.
class MileageBar : public Component {
public:
    /// `claimed` is called when a reward has been paid, before its popup opens.
    void Init(int gachaOrigin, Callback<> claimed);
    void MileageInfoUpdate();

private:
    void ClickMileage(Object* bar);

    int origin = 0;
    Callback<> onClaimed;

    WeakRef<Sprite> foreSprite;
    WeakRef<Sprite> rewardIcon;
    WeakRef<Label> label;
    WeakRef<Object> goHighlightEffect;
};
