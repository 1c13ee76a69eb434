#pragma once

#include "engine/ui/Fades.h"
#include "engine/ui/Label.h"

#include <string>

/// The amount that has just come or gone: it pops up beside a balance and fades half a second later, unless
/// the next one has taken its place by then. While the bar is hidden, amounts are dropped.
struct GainText {
    WeakRef<Label> label;
    Tween on, on2, off;

    void Show(const std::string& amount, bool isPlus) {
        if (!label->Showing()) return;
        label->SetText((isPlus ? "[98FD60]+" : "[005AFF]-") + amount);
        label->SetAlpha(0);
        label->object().SetScale(0);
        for (Tween* tween : {&on, &on2, &off}) tween->Kill();
        on = ScaleTo(label->object(), {1, 1}, 0.05f).InRealTime();
        on2 = FadeTo(*label, 1, 0.06f).InRealTime();
        off = FadeTo(*label, 0, 0.1f).Delay(0.5f).InRealTime();
    }
};
