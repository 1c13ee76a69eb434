#pragma once

#include "engine/Object.h"

/// Hides its object a second after it was shown.
class TouchEffectCtr : public Component {
public:
    void OnShow() override { Start(Hide()); }

private:
    Routine Hide() {
        co_await Seconds(1);
        object().SetActive(false);
    }
};
