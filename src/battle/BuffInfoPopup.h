#pragma once

#include "engine/ui/Label.h"
#include "shell/ScreenCtr.h"

/// Tells what the hours give at which everybody gets more.
class BuffInfoPopup : public ScreenCtr {
public:
    void Open() override;
    void ClickClose(Object* button);

private:
    Ref<Label> buffEndTime;
    Ref<Label> buffEffect;
};
