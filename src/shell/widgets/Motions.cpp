// Small movements that scene files give to an object by naming their class.

#include "engine/Object.h"
#include "engine/Tween.h"

/// Lets a popup's frame arrive with a little overshoot each time it is shown.
class PopIn : public Component {
public:
    void OnShow() override {
        object().SetScale(0.88f);
        scaling_ = ScaleTo(object(), {1, 1}, 0.18f).Easing(Ease::OutBack).InRealTime();
    }
    void OnHide() override { scaling_.Complete(); }

private:
    Tween scaling_;
};
COMPONENT(PopIn);

/// Rotates its object slowly for as long as it shows.
class Rotating : public Component {
public:
    void OnShow() override {
        rotation_ = RotateBy(object(), -360, 16).Easing(Ease::Linear).Loops(-1, Loop::Accumulate);
    }
    void OnHide() override { rotation_.Kill(); }

private:
    Tween rotation_;
};
COMPONENT(Rotating);

/// Lets its object swell and shrink for as long as it shows, to invite a tap.
class Pulse : public Component {
public:
    void OnShow() override {
        object().SetScale(1);
        scaling_ = ScaleTo(object(), {1.06f, 1.06f}, 0.8f).Easing(Ease::InOutSine).Loops(-1, Loop::PingPong);
    }
    void OnHide() override { scaling_.Kill(); }

private:
    Tween scaling_;
};
COMPONENT(Pulse);
