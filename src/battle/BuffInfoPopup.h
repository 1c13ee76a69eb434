#pragma once

#include "engine/ui/Label.h"
#include "shell/popups/PopupCtr.h"

/// Tells what the hours give at which everybody gets more.
class BuffInfoPopup : public PopupCtr {
public:
    void OnCreate() override;
    void Open() override;

private:
    Ref<Label> buffEndTime;
    Ref<Label> buffEffect;
};
