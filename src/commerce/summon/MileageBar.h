#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"

/// A bar that fills with the draws of one origin, and pays a reward when it is full.
class MileageBar : public Component {
public:
    /// `claimed` is called when a reward has been paid, before its popup opens.
    void Init(int gachaOrigin, Call<> claimed);
    void MileageInfoUpdate();

private:
    void ClickMileage(Object* bar);

    int origin = 0;
    Call<> onClaimed;

    Ref<Sprite> foreSprite;
    Ref<Sprite> rewardIcon;
    Ref<Label> label;
    Ref<Object> goHighlightEffect;
};
